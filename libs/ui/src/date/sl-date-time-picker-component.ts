import { Component, booleanAttribute, input, model } from '@angular/core';
import { FormControlBase } from '../form/form-control-base.ts';
import { FormDateComponent } from './form-date-component.ts';

/** The date field with the input names that the editors of posts and events use. */
@Component({
  selector: 'sl-date-time-picker',
  imports: [FormDateComponent],
  template: `
    <sl-form-date
      [id]="name()"
      [class.stacked]="stackInputs()"
      [label]="label()"
      [timeLabel]="timePlaceholder()"
      [labelBackground]="labelBackground()"
      [hint]="hint()"
      [showTime]="!dateOnly()"
      [minDate]="minDate()"
      [maxDate]="maxDate()"
      [isClearable]="canReset()"
      [canReset]="hasCustomHeader()"
      [disabled]="disabled()"
      [required]="required()"
      [touched]="touched()"
      [errors]="errors()"
      [externalError]="dateError()"
      [(value)]="value"
      (touch)="touch.emit()"
    />
  `,
})
export class SlDateTimePickerComponent extends FormControlBase<Date | null> {
  override readonly value = model<Date | null>(null);
  readonly name = input<string>();
  readonly datePlaceholder = input('');
  override readonly label = this.datePlaceholder;
  readonly timePlaceholder = input('');
  readonly dateOnly = input(false, { transform: booleanAttribute });
  readonly stackInputs = input(false, { transform: booleanAttribute });
  /** An error that concerns this date and other dates of the form. */
  readonly dateError = input<string>();
  readonly minDate = input<Date | null>();
  readonly maxDate = input<Date | null>();
  readonly canReset = input(false, { transform: booleanAttribute });
  /** Adds "Reset" and "Close" to the calendar. */
  readonly hasCustomHeader = input(false, { transform: booleanAttribute });
}
