/*
 * Draws one snackbar message and tells its opener when to remove it. The main button closes it and
 * then runs the action, if there is one. Errors and warnings with an action also get a close icon,
 * which dismisses them without running it.
 */
import { Component, computed, input, output } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SystemAlertComponent, type SystemAlertType } from './system-alert-component.ts';

const SnackbarLabels = { DISMISS: 'Dismiss' } as const;

export interface SystemAlertSnackbarConfig {
  readonly type: SystemAlertType;
  readonly message: string;
  /** An optional button. `onClick` runs after the snackbar has closed. */
  readonly action?: { readonly label: string; readonly onClick: () => void };
}

/** Opened by `SystemAlertSnackBarService`. */
@Component({
  selector: 'sl-system-alert-snackbar',
  imports: [SlBtnComponent, SystemAlertComponent],
  template: `
    <sl-system-alert
      [type]="data().type"
      [message]="data().message"
      [isAlert]="false"
      [buttonText]="data().action?.label"
      [dismissable]="isDismissable()"
      (dismissSnackbar)="close()"
    />
    @if (isDismissable() && data().action) {
      <sl-btn variant="icon" size="small" icon="close" (pressed)="dismissed.emit()">{{
        dismissLabel
      }}</sl-btn>
    }
  `,
  styleUrl: './system-alert-snackbar-component.css',
  host: { class: 'system-alert-snackbar-container', '[class]': 'data().type' },
})
export class SystemAlertSnackbarComponent {
  readonly data = input.required<SystemAlertSnackbarConfig>();
  readonly dismissed = output();

  protected readonly dismissLabel = SnackbarLabels.DISMISS;
  protected readonly isDismissable = computed(() => staysUntilAnswered(this.data().type));

  /**
   * The order matters: `emit` calls its listeners synchronously, so the service has already
   * destroyed this snackbar when `onClick` starts, and the action may open another message without
   * having it dismissed.
   */
  protected close(): void {
    this.dismissed.emit();
    this.data().action?.onClick();
  }
}

/**
 * The service uses this, too, to decide whether a message gets a timer.
 */
export function staysUntilAnswered(type: SystemAlertType): boolean {
  return type === 'error' || type === 'warning';
}
