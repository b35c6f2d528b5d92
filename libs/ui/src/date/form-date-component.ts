import {
  Component,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  model,
  output,
} from '@angular/core';
import { endOfDay, format, set } from 'date-fns';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { DateFieldBase } from './date-field-base.ts';
import { DateMessages } from './date-messages.ts';
import { DateTriggerDirective } from './date-trigger-directive.ts';
import { DayPickerComponent, type DayPickerData } from './day-picker-component.ts';

const DEFAULT_TIME = '12:00';

/** A field for a day and, with `showTime`, a time. */
@Component({
  selector: 'sl-form-date',
  imports: [DateTriggerDirective, FormFieldComponent, FormTextInputComponent, SlIconComponent],
  templateUrl: './form-date-component.html',
  styleUrls: ['./date-trigger.css', './form-date-component.css'],
})
export class FormDateComponent extends DateFieldBase<Date | null> {
  override readonly value = model<Date | null>(null);
  override readonly label = input<string>(DateMessages.LABEL_DATE);
  readonly timeLabel = input<string>(DateMessages.LABEL_TIME);
  readonly format = input('MMM d, yyyy');
  readonly minDate = input<Date | null>();
  readonly maxDate = input<Date | null>();
  readonly isClearable = input(false, { transform: booleanAttribute });
  /** Adds a button to the calendar that clears the date. */
  readonly canReset = input(false, { transform: booleanAttribute });
  readonly showTime = input(false, { transform: booleanAttribute });
  /** Sets the time of a chosen day to its end. */
  readonly makeEndOfDay = input(false, { transform: booleanAttribute });

  /** Emits the new date after a day was chosen or the time has changed, but not after clearing. */
  readonly dateChanged = output<Date>();

  protected readonly text = computed(() => {
    const date = this.value();
    return date && format(date, this.format());
  });
  /** The text of the time field. It follows the date, except while the user is typing. */
  protected readonly time = linkedSignal(() => {
    const date = this.value();
    return date ? format(date, 'HH:mm') : '';
  });

  async openPicker(): Promise<void> {
    const data: DayPickerData = {
      label: this.label(),
      value: this.value(),
      minDate: this.minDate(),
      maxDate: this.maxDate(),
      canReset: this.canReset(),
    };
    const picked = await this.pick<{ day: Date | null }>(DayPickerComponent, data);
    if (picked?.day) this.change(this.makeEndOfDay() ? endOfDay(picked.day) : picked.day);
    else if (picked) this.value.set(null);
  }

  protected clearValue(): void {
    this.value.set(null);
    this.focus();
  }

  protected changeTime(time: string): void {
    this.time.set(time);
    const date = this.value();
    // The field is empty at times while the user types. The date keeps its time then.
    if (date && time) this.change(date);
  }

  protected leaveTime(): void {
    this.touch.emit();
    const date = this.value();
    if (date && !this.time()) this.change(date);
  }

  private change(date: Date): void {
    const [hours = 0, minutes = 0] = (this.time() || DEFAULT_TIME).split(':').map(Number);
    const changed = this.showTime() ? set(date, { hours, minutes }) : date;
    this.value.set(changed);
    this.dateChanged.emit(changed);
  }
}
