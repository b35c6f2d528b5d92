import { Directive, booleanAttribute, computed, input } from '@angular/core';
import { FormControlBase } from '../form/form-control-base.ts';

/**
 * The base of all selects. The placeholder moves to the border when the field is open or filled.
 */
@Directive()
export abstract class SelectFloatingLabelBase<T> extends FormControlBase<T> {
  readonly placeholder = input('');
  readonly floatingLabel = input(true, { transform: booleanAttribute });
  /** The accessible name, if the placeholder doesn't identify the select. */
  readonly ariaLabel = input<string>();
  /** Names the select for analytics and tests. */
  readonly id = input<string>();

  readonly listId = `${this.controlId}-list`;
  readonly label = computed(() => (this.floatingLabel() ? this.placeholder() : ''));
}
