/*
 * Draws a group of checkboxes with one on top that selects or clears them all. The component holds
 * no selection of its own: each click goes through the helper's toggles, which write a new list to
 * the model, and the boxes and the count follow from it.
 */
import { DecimalPipe } from '@angular/common';
import { Component, booleanAttribute, input, model } from '@angular/core';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { ClassRostersMessages } from './class-rosters-messages.ts';
import { createCheckAll } from './create-check-all.ts';

/** Selects some or all of a few options. */
@Component({
  selector: 'sl-check-all',
  imports: [DecimalPipe, FormCheckboxComponent],
  template: `
    <fieldset [disabled]="disabled()">
      <legend>{{ heading() }}</legend>
      <sl-form-checkbox
        [checked]="choice.isAll()"
        [indeterminate]="choice.isSome()"
        [disabled]="disabled()"
        (checkedChange)="choice.toggleAll()"
      >
        {{ texts.SELECT_ALL }}
        <small aria-live="polite">{{ texts.SELECTED }} {{ chosen().length | number }}</small>
      </sl-form-checkbox>
      <div>
        @for (option of options(); track option) {
          <sl-form-checkbox
            [checked]="chosen().includes(option)"
            [disabled]="disabled()"
            (checkedChange)="choice.toggle(option)"
          >
            {{ option }}
          </sl-form-checkbox>
        }
      </div>
    </fieldset>
  `,
  styleUrl: './check-all-component.css',
})
export class CheckAllComponent {
  readonly heading = input.required<string>();
  /**
   * The options must be distinct. They serve as keys of the list, and "all" is decided by
   * comparing counts: 3 chosen of 3 options is all, 2 of 3 is some.
   */
  readonly options = input.required<readonly string[]>();
  readonly chosen = model.required<readonly string[]>();
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly texts = ClassRostersMessages;
  /**
   * Receives the signals themselves, not their values, so it follows later changes. It must come
   * after both fields, because initializers run in order.
   */
  protected readonly choice = createCheckAll(this.options, this.chosen);
}
