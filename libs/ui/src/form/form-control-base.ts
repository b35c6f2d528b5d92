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

/** The kind of an error that only says that a check still runs. */
export const CHECK_RUNNING = 'checkRunning';

let controls = 0;

/**
 * What every field has. Signal forms (`[formField]`) and reactive forms (`[formControl]`,
 * `formControlName`, `ngModel`) both write the value and the state straight into these inputs.
 */
@Directive()
export abstract class FormControlBase<T> implements FormValueControl<T> {
  abstract readonly value: ModelSignal<T>;
  abstract readonly label: Signal<string>;

  readonly hint = input('');
  /** The ground that the field stands on, where it is no card. */
  readonly labelBackground = input('white');
  /** Toolbars have fields of a fainter outline, or of none. */
  readonly appearance = input<'primary' | 'secondary' | 'tertiary'>('primary');
  readonly condensed = input(false, { transform: booleanAttribute });
  readonly suppressErrorMessage = input(false, { transform: booleanAttribute });
  /** An error that the caller knows of, such as that of a pair of fields. */
  readonly externalError = input<string>();

  readonly disabled = input(false, { transform: booleanAttribute });
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly touched = input(false);
  readonly errors = input<readonly ValidationError.WithOptionalFieldTree[]>([]);
  readonly touch = output();

  /** Whether the text can't be edited now. */
  readonly isLocked: Signal<boolean> = this.readonly;

  /** Ties the label, the control and the lines under it together. */
  readonly controlId = `sl-control-${controls++}`;
  readonly noteId = `${this.controlId}-note`;

  readonly hasValue = computed(() => {
    const value: unknown = this.value();
    return Array.isArray(value) ? value.length > 0 : value != null && value !== '';
  });
  /** Whether something shows in the field, so that the label has to stand on the border. */
  readonly isFilled = this.hasValue;

  /** What the field says about errors, by their kind, where it says it in its own words. */
  protected readonly errorTexts: Readonly<Record<string, string>> = {};
  /**
   * Typing on can't mend a text that is too long, so that error shows at once, whether the field reports it
   * or a rule of the form.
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

  /** Takes over what the user has entered. */
  enter(value: T): void {
    this.value.set(value);
  }
}
