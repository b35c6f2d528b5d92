/*
 * Shows a warning whose title and message come from the caller, and closes with one of three
 * strings. Two of them belong to buttons, the third, `DONT_CHECK_IN`, to the close icon. The
 * dialog only reports the choice, and acting on it is left to the caller.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import type { ValueOf } from '#domain/type/value-of.ts';
import { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
import { DialogMessages } from './dialog-messages.ts';

export const ValidationErrorDialogResult = {
  DONT_CHECK_IN: 'dontCheckIn',
  /** Continue without the people who are blocked. */
  SKIP_BLOCKED: 'skipBlocked',
  /** Continue with the people who are blocked. */
  ALLOW_BLOCKED: 'allowBlocked',
} as const;
/**
 * Has the same name as the constant, so one import provides both the values and their type.
 */
export type ValidationErrorDialogResult = ValueOf<typeof ValidationErrorDialogResult>;

export interface ValidationErrorDialogData {
  readonly title: string;
  readonly message: string;
}

/** Says that some of the chosen people are blocked. Opened by `ValidationErrorDialogService`. */
@Component({
  selector: 'sl-validation-error-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame
      centered
      icon="warning-o"
      iconColor="var(--sl-error)"
      [heading]="data.title"
      [message]="data.message"
      [actions]="actions"
      [closeIconResult]="results.DONT_CHECK_IN"
    />
  `,
})
export class ValidationErrorDialogComponent {
  /**
   * The type does not allow null, and the template reads `data.title` unguarded, so the dialog has
   * to be opened with data.
   */
  protected readonly data = inject<ValidationErrorDialogData>(DIALOG_DATA);
  protected readonly results = ValidationErrorDialogResult;
  protected readonly actions: DialogAction<ValidationErrorDialogResult>[] = [
    {
      label: DialogMessages.CONTINUE_ANYWAY,
      variant: 'text',
      isApart: true,
      result: ValidationErrorDialogResult.ALLOW_BLOCKED,
    },
    { label: DialogMessages.SKIP, result: ValidationErrorDialogResult.SKIP_BLOCKED },
  ];
}
