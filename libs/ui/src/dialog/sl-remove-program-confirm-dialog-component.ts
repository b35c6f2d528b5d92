/*
 * Asks for confirmation of a deletion and, if the caller passes a `matchString`, makes the user
 * type that text first. The input writes to `typed`, from which `disableButton` is derived. That
 * signal drives the Delete button, the invalid mark and the check in `delete`. The result true can
 * come from the frame's Delete action or from Return in the input, which closes the layer
 * directly.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
import { DialogMessages } from './dialog-messages.ts';

export interface RemoveProgramConfirmDialogData {
  /** The kind of thing to delete, such as "Person". */
  readonly titleLocaleValue?: string;
  /** A text that the user has to type before deleting. */
  readonly matchString?: string;
  readonly placeholderValue?: string;
  readonly showSubTitle?: boolean;
  /** Further effects of the deletion. */
  readonly warning?: string;
}

/**
 * Asks for confirmation before deleting something that can't be restored, such as a person, a
 * banner or a file.
 */
@Component({
  selector: 'sl-remove-program-confirm-dialog',
  imports: [DialogFrameComponent, FormTextInputComponent],
  template: `
    <sl-dialog-frame [heading]="title" [actions]="actions()" [closeIconResult]="false">
      @if (data.warning) {
        <p class="warning">{{ data.warning }}</p>
      }
      @if (data.showSubTitle !== false) {
        <p>{{ messages.DELETE_SUBTITLE }}</p>
      }
      @if (matchString) {
        <sl-form-text-input
          name="input"
          autoComplete="off"
          [label]="messages.DELETE_PLACEHOLDER(matchString)"
          [class.invalid]="disableButton()"
          [(value)]="typed"
          (returnPressed)="delete()"
        />
      }
    </sl-dialog-frame>
  `,
  styles: `
    p {
      color: var(--sl-text-muted);
    }
    .warning {
      margin-bottom: 1rem;
      color: var(--sl-text);
    }
    sl-form-text-input {
      margin-top: 0.5rem;
    }
  `,
})
export class SlRemoveProgramConfirmDialogComponent {
  private readonly layer = inject<DialogRef<boolean>>(DialogRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly data = inject<RemoveProgramConfirmDialogData | null>(DIALOG_DATA) ?? {};
  /**
   * Without a text to match, the template leaves out the input and `typed` equals this value from
   * the start, so Delete is enabled at once.
   */
  protected readonly matchString = this.data.matchString ?? '';
  protected readonly title = DialogMessages.DELETE_TITLE(
    this.data.titleLocaleValue || this.matchString,
  );
  protected readonly messages = DialogMessages;
  protected readonly typed = signal('');
  /**
   * The comparison is exact. If "Anna" is required, "anna" keeps the button disabled.
   */
  protected readonly disableButton = computed(() => this.typed() !== this.matchString);
  protected readonly actions = computed<DialogAction<boolean>[]>(() => [
    { label: DialogMessages.CANCEL, variant: 'text', result: false },
    {
      label: DialogMessages.DELETE,
      variant: 'destructive',
      result: true,
      disabled: this.disableButton(),
    },
  ]);

  /**
   * Return in the input gets here without passing the button, so its disabled state has to be
   * checked again. A mismatch shows an error and leaves the dialog open.
   */
  protected delete(): void {
    if (this.disableButton()) {
      const { placeholderValue = '' } = this.data;
      this.snackBar.error(DialogMessages.DELETE_MISMATCH(placeholderValue));
    } else {
      this.layer.close(true);
    }
  }
}
