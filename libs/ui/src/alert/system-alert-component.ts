import {
  Component,
  Injector,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { NO_CONNECTION } from './no-connection.ts';

export type SystemAlertType = 'success' | 'error' | 'warning' | 'default';

const SystemAlertMessages = { BUTTON_LABEL_ACKNOWLEDGE: 'Okay' } as const;

const icons = {
  success: 'resolved-o',
  warning: 'sl-warning',
  error: 'warning-o',
  default: undefined,
} as const;

/** A one-line notice, in a page or on a snackbar. For a failed load use `sl-load-status`. */
@Component({
  selector: 'sl-system-alert',
  imports: [SlBtnComponent, SlIconComponent],
  templateUrl: './system-alert-component.html',
  styleUrl: './system-alert-component.css',
  host: {
    '[class]': 'type()',
    '[class.alert]': 'isAlert()',
    '[class.system-alert-snackbar-container]': 'isAlert()',
    '[hidden]': 'dismissAlert()',
    '(window:online)': 'connectionReturned()',
  },
})
export class SystemAlertComponent {
  private readonly injector = inject(Injector);

  readonly type = input.required<SystemAlertType>();
  readonly message = input.required<string>();
  /** True in a page, false on a snackbar. */
  readonly isAlert = input(true, { transform: booleanAttribute });
  /** The button's label. Without it the button dismisses the alert. */
  readonly buttonText = input<string>();
  readonly dismissable = input(false, { transform: booleanAttribute });
  /** Names the button for tests. */
  readonly id = input<string>();

  readonly dismissSnackbar = output();

  protected readonly text = linkedSignal(() => this.message());
  protected readonly dismissAlert = linkedSignal({
    source: this.message,
    computation: () => false,
  });
  protected readonly icon = computed(
    () => icons[this.type()] ?? (this.isAlert() ? 'aboutsorla-o' : undefined),
  );
  protected readonly messages = SystemAlertMessages;

  /** The event may come before the first rendering, when the inputs have no values yet. */
  protected connectionReturned(): void {
    afterNextRender(() => this.removeReason(), { injector: this.injector });
  }

  /** What failed stays true, but no longer the reason. */
  private removeReason(): void {
    if (!this.message().includes(NO_CONNECTION)) return;
    const text = this.message().replace(NO_CONNECTION, '').trim();
    // Nothing is left of "Error: There is no connection".
    if (text && !text.endsWith(':')) this.text.set(text);
    // Dismissing counts as pressing the button, and "Try again" may save something.
    else if (!this.buttonText()) this.dismiss();
  }

  protected dismiss(): void {
    this.dismissAlert.set(!this.buttonText());
    this.dismissSnackbar.emit();
  }
}
