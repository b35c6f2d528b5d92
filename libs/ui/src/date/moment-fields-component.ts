/*
 * Binds the date and the time of a `MomentDraft` to two separate fields. Edits go straight into
 * the form that owns the draft, and `joinMoment` can later combine both parts into one `Date`.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { FormDateComponent } from './form-date-component.ts';
import type { MomentDraft } from './moment-draft.ts';

/** A date field and a time field. The form lays them out. */
@Component({
  selector: 'sl-moment-fields',
  imports: [FormDateComponent, FormField, FormTextInputComponent],
  template: `
    <sl-form-date
      [label]="dateLabel()"
      [isClearable]="isClearable()"
      [formField]="moment().date"
    /><sl-form-text-input
      inputType="time"
      step="60"
      [label]="timeLabel()"
      [isClearable]="isClearable()"
      [formField]="moment().time"
    />
  `,
})
export class MomentFieldsComponent {
  /**
   * `stored` gets no field here, since `joinMoment` needs the initial value to decide whether to
   * keep the seconds.
   */
  readonly moment = input.required<FieldTree<MomentDraft>>();
  readonly dateLabel = input.required<string>();
  readonly timeLabel = input.required<string>();
  /**
   * Applies to both fields. If either one is empty, `joinMoment` returns undefined.
   */
  readonly isClearable = input(false, { transform: booleanAttribute });
}
