import {
  Component,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  model,
  signal,
} from '@angular/core';
import { format } from 'date-fns';
import type { DateRange } from '../date-range/date-range.ts';
import type { DateRangePresetRecord } from '../date-range/date-preset-utils.ts';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { DateFieldBase } from './date-field-base.ts';
import { DateMessages } from './date-messages.ts';
import { DateTriggerDirective } from './date-trigger-directive.ts';
import { DayPickerComponent, type DayPickerData } from './day-picker-component.ts';
import {
  type DateRangePickerData,
  FormDateRangePickerComponent,
} from './form-date-range-picker-component.ts';

const NO_RANGE: DateRange = { start: null, end: null };

/** A field for a date range. Its value changes once, when the user presses "Done". */
@Component({
  selector: 'sl-form-date-range',
  imports: [DateTriggerDirective, FormFieldComponent, SlIconComponent],
  templateUrl: './form-date-range-component.html',
  styleUrls: ['./date-trigger.css', './form-date-range-component.css'],
})
export class FormDateRangeComponent extends DateFieldBase<DateRange | null> {
  override readonly value = model<DateRange | null>(null);
  override readonly label = input('');
  readonly format = input('MMM d, yyyy');
  readonly startPlaceholder = input<string>();
  readonly endPlaceholder = input<string>();
  readonly minDate = input<Date | null>();
  readonly maxDate = input<Date | null>();
  /**
   * For ranges with a fixed end, which `endPlaceholder` describes. The value contains only the
   * start.
   */
  readonly startOnly = input(false, { transform: booleanAttribute });
  readonly hidePresets = input(false, { transform: booleanAttribute });
  /** The IDs of the presets to offer. An empty list offers all. */
  readonly customPresets = input<readonly DateRangePresetRecord['id'][]>();

  /** The range in the open picker, or the value while it is closed. */
  protected readonly draft = linkedSignal(() => this.value() ?? NO_RANGE);
  /** Always true, because "Start date – End date" is shown if there is no range. */
  override readonly isFilled = signal(true);
  /** The end of the range that the next press on a day sets. */
  protected readonly next = computed(() => {
    const { start, end } = this.draft();
    return this.isOpen() && (start && !end && !this.startOnly() ? 'end' : 'start');
  });
  protected readonly testId = computed(() => (this.id() ? `-${this.id()!}` : ''));

  protected text(day: Date | null): string {
    return day ? format(day, this.format()) : '';
  }

  async openPicker(): Promise<void> {
    if (this.startOnly()) return this.pickStart();
    const data: DateRangePickerData = {
      label: DateMessages.TITLE_RANGE_PICKER,
      range: this.draft,
      minDate: this.minDate(),
      maxDate: this.maxDate(),
      hidePresets: this.hidePresets(),
      customPresets: this.customPresets(),
    };
    const picked = await this.pick<{ range: DateRange }>(FormDateRangePickerComponent, data);
    this.draft.set(this.value() ?? NO_RANGE);
    if (picked) this.value.set(picked.range);
  }

  private async pickStart(): Promise<void> {
    const data: DayPickerData = {
      label: DateMessages.LABEL_START_DATE,
      value: this.draft().start,
      minDate: this.minDate(),
      maxDate: this.maxDate(),
    };
    const picked = await this.pick<{ day: Date }>(DayPickerComponent, data);
    if (picked) this.value.set({ start: picked.day, end: null });
  }
}
