import { format } from 'date-fns';
import type { DatePresetValue, DefaultDatePreset } from './default-date-presets.ts';

/** A preset date range: a built-in one or one of the school's own. */
export interface DateRangePresetRecord {
  /** A number for the school's own presets. */
  readonly id: number | DatePresetValue;
  readonly name: string;
  readonly active: boolean;
  /** The dates may be missing only from presets that were created elsewhere. */
  readonly startDate: Date | undefined;
  readonly endDate: Date | undefined;
  readonly endDateIsCurrentDay: boolean;
  readonly isDefaultPreset: boolean;
}

/** Computes the dates for the current day. They don't change while the record is kept. */
export function toDefaultPresetRecord(
  { value, label, start, end }: DefaultDatePreset,
  inactive: readonly string[] = [],
): DateRangePresetRecord {
  return {
    id: value,
    name: label,
    active: !inactive.includes(value),
    startDate: start(),
    endDate: end(),
    endDateIsCurrentDay: false,
    isDefaultPreset: true,
  };
}

export function getPresetNameLabel({
  name,
  startDate,
  endDate,
  endDateIsCurrentDay,
}: DateRangePresetRecord): string {
  const day = (date: Date | undefined) => (date ? format(date, 'MMM d, yyyy') : '');
  return name || `${day(startDate)} - ${endDateIsCurrentDay ? 'today' : day(endDate)}`;
}
