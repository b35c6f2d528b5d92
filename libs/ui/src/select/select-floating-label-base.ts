import { Directive, booleanAttribute, computed, input } from '@angular/core';
import { FormControlBase } from '../form/form-control-base.ts';

/** What all selects have: the placeholder floats above the field once it is open or filled. */
@Directive()
export abstract class SelectFloatingLabelBase<T> extends FormControlBase<T> {
  readonly placeholder = input('');
  readonly floatingLabel = input(true, { transform: booleanAttribute });
  /** The accessible name, where the placeholder doesn't tell this select from others. */
  readonly ariaLabel = input<string>();
  /** Names the select for analytics and tests. */
  readonly id = input<string>();

  readonly listId = `${this.controlId}-list`;
  readonly label = computed(() => (this.floatingLabel() ? this.placeholder() : ''));
}
