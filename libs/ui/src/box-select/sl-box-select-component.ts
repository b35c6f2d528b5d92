import { Component, booleanAttribute, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';

let groups = 0;

/** A choice between pictures, each an `sl-box-select-option`. */
@Component({
  selector: 'sl-box-select',
  template: '<ng-content />',
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
    }
  `,
  host: { role: 'radiogroup', '[attr.aria-label]': 'label()' },
})
export class SlBoxSelectComponent<T> implements FormValueControl<T | null> {
  readonly value = model<T | null>(null);
  readonly label = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Lets the user remove the selection by pressing the selected box again. */
  readonly allowDeselect = input(false, { transform: booleanAttribute });
  readonly boxWidth = input(120);
  readonly boxHeight = input(120);
  readonly touch = output();

  readonly name = input(`sl-box-select-${groups++}`);
}
