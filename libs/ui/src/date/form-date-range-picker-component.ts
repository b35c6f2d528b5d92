/*
 * Lets the user edit a date range with a calendar or presets before confirming it. The range lives
 * in a signal that belongs to the field and arrives through `DIALOG_DATA`, so each edit is visible
 * in the field at once. The value of the field stays the same until `done` closes the dialog with
 * the range.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, type WritableSignal, computed, inject, signal } from '@angular/core';
import { DateRange as CalendarRange } from '@angular/material/datepicker';
import { endOfDay } from 'date-fns';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import type { DateRange } from '../date-range/date-range.ts';
import type { DateRangePresetRecord } from '../date-range/date-preset-utils.ts';
import { BottomSheetEvent } from '../sheet/bottom-sheet-event.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { DateMessages } from './date-messages.ts';
import { FormDateRangeCalendarComponent } from './form-date-range-calendar-component.ts';
import { FormDateRangePresetsComponent } from './form-date-range-presets-component.ts';

export interface DateRangePickerData {
  readonly label: string;
  /** The range being edited. The field shows it meanwhile. */
  readonly range: WritableSignal<DateRange>;
  readonly minDate: Date | null | undefined;
  readonly maxDate: Date | null | undefined;
  readonly hidePresets: boolean;
  readonly customPresets: readonly DateRangePresetRecord['id'][] | undefined;
}

/**
 * The calendar and the presets, in a popover or a sheet. They edit a draft, which "Done" confirms.
 */
@Component({
  selector: 'sl-form-date-range-picker',
  imports: [
    FormDateRangeCalendarComponent,
    FormDateRangePresetsComponent,
    SlBottomSheetComponent,
    SlBtnComponent,
  ],
  templateUrl: './form-date-range-picker-component.html',
  styleUrl: './form-date-range-picker-component.css',
})
export class FormDateRangePickerComponent {
  protected readonly MESSAGE = DateMessages;
  protected readonly data = inject<DateRangePickerData>(DIALOG_DATA);
  private readonly layer = inject(DialogRef);

  /**
   * This is the field's own signal and not a copy. After the dialog has closed, the field sets it
   * back to its value, so nothing has to be undone here.
   */
  protected readonly range = this.data.range;
  protected readonly activePreset = signal<DateRangePresetRecord | null>(null);
  /**
   * `mat-calendar` recognizes a range by its class, so the plain object with a start and an end
   * has to be wrapped.
   */
  protected readonly selectedRange = computed(
    () => new CalendarRange(this.range().start, this.range().end),
  );

  /**
   * A bound that the preset lacks becomes null. The dialog stays open, so the range can still be
   * changed.
   */
  protected selectPreset(preset: DateRangePresetRecord): void {
    this.range.set({ start: preset.startDate ?? null, end: preset.endDate ?? null });
    this.activePreset.set(preset);
  }

  /**
   * After the first press the end can be null, and stays so. An end of March 19, 00:00 becomes
   * March 19, 23:59:59.999.
   */
  protected dateSelected({ start, end }: DateRange): void {
    // The range includes the whole last day.
    this.range.set({ start, end: end && endOfDay(end) });
    // A range chosen by hand no longer comes from a preset, so none may stay marked.
    this.activePreset.set(null);
  }

  /**
   * Closes without a range and leaves the draft as it is.
   */
  protected clear(): void {
    this.layer.close({ type: BottomSheetEvent.CANCEL, data: {} });
  }

  protected done(): void {
    this.layer.close({ type: BottomSheetEvent.SUBMIT, data: { range: this.range() } });
  }
}
