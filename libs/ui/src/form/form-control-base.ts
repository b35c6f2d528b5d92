import {
  Directive,
  type ModelSignal,
  type Signal,
  booleanAttribute,
  computed,
  input,
  output,
} from '@angular/core';
import type { FormValueControl, ValidationError } from '@angular/forms/signals';
import { makeInputErrorMessage, toErrorRecord } from './make-input-error-message.ts';

/** The kind of the error that exists while a check is running. */
export const CHECK_RUNNING = 'checkRunning';

let controls = 0;

/**
 * The base of all fields. Signal forms (`[formField]`) and reactive forms (`[formControl]`,
 * `formControlName`, `ngModel`) both write the value and the state directly into these inputs.
 */
@Directive()
export abstract class FormControlBase<T> implements FormValueControl<T> {
  abstract readonly value: ModelSignal<T>;
  abstract readonly label: Signal<string>;

  readonly hint = input('');
  /** The background behind the field, if it doesn't stand on a card. */
  readonly labelBackground = input('white');
  /** The strength of the outline. Toolbars use fields with a weaker outline or none. */
  readonly appearance = input<'primary' | 'secondary' | 'tertiary'>('primary');
  readonly condensed = input(false, { transform: booleanAttribute });
  readonly suppressErrorMessage = input(false, { transform: booleanAttribute });
  /** An error that the caller has found, such as one that concerns two fields. */
  readonly externalError = input<string>();

  readonly disabled = input(false, { transform: booleanAttribute });
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly touched = input(false);
  readonly errors = input<readonly ValidationError.WithOptionalFieldTree[]>([]);
  readonly touch = output();

  /** Whether the text can't be edited at the moment. */
  readonly isLocked: Signal<boolean> = this.readonly;

  /** Connects the label, the control and the line below with each other. */
  readonly controlId = `sl-control-${controls++}`;
  readonly noteId = `${this.controlId}-note`;

  readonly hasValue = computed(() => {
    const value: unknown = this.value();
    return Array.isArray(value) ? value.length > 0 : value != null && value !== '';
  });
  /** Whether the field shows any content, so that the label has to stand on the border. */
  readonly isFilled = this.hasValue;

  /** The field's own texts for errors, by their kind. */
  protected readonly errorTexts: Readonly<Record<string, string>> = {};
  /**
   * More typing doesn't correct a text that is too long, so this error is shown at once. It may
   * come from the field or from the form's rules.
   */
  private readonly ownError = computed(() =>
    this.errors().find(({ kind }) =>
      this.touched() ? kind !== CHECK_RUNNING : kind.toLowerCase() === 'maxlength',
    ),
  );
  protected readonly callerError: Signal<string | undefined> = this.externalError;
  readonly hasError = computed(() => !!this.ownError() || !!this.callerError());
  readonly errorMessage = computed(() => {
    if (this.suppressErrorMessage()) return undefined;
    const error = this.ownError();
    if (!error) return this.callerError();
    return this.errorTexts[error.kind] ?? makeInputErrorMessage(toErrorRecord(error, this.value()));
  });

  /** Applies a value that the user has entered. */
  enter(value: T): void {
    this.value.set(value);
  }
}
