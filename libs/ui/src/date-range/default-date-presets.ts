import {
  endOfToday,
  endOfYesterday,
  startOfMonth,
  startOfToday,
  startOfWeek,
  startOfYesterday,
  subMonths,
  subWeeks,
} from 'date-fns';
import { startOfSchoolYear } from '#domain/date/school-year-of.ts';
import type { ValueOf } from '#domain/type/value-of.ts';

/** The IDs of the built-in presets. Stored settings contain them, so never change them. */
export const DatePresetValue = {
  TODAY: 'today',
  YESTERDAY: 'yesterday',
  LAST_WEEK: 'last_week',
  THIS_WEEK: 'next_week',
  LAST_MONTH: 'last_month',
  THIS_MONTH: 'next_month',
  CURRENT_SCHOOL_YEAR: 'current_school_year',
} as const;
export type DatePresetValue = ValueOf<typeof DatePresetValue>;

/** @public */
export const DatePresetLabel = {
  LABEL_TODAY: 'Today',
  LABEL_YESTERDAY: 'Yesterday',
  LABEL_LAST_WEEK: 'Last 7 Days',
  LABEL_THIS_WEEK: 'This week',
  LABEL_LAST_MONTH: 'Last 30 Days',
  LABEL_THIS_MONTH: 'This month',
  LABEL_CURRENT_SCHOOL_YEAR: 'Aug 1 to today',
} as const;

export interface DefaultDatePreset {
  readonly value: DatePresetValue;
  readonly label: string;
  /** Both compute the date relative to the time of the call. */
  readonly start: () => Date;
  readonly end: () => Date;
}

/** In the order in which the pickers show them. */
export const DEFAULT_DATE_PRESETS: readonly DefaultDatePreset[] = [
  preset('TODAY', startOfToday),
  preset('YESTERDAY', startOfYesterday, endOfYesterday),
  preset('THIS_WEEK', () => startOfWeek(new Date())),
  preset('THIS_MONTH', () => startOfMonth(new Date())),
  preset('LAST_WEEK', () => subWeeks(startOfToday(), 1)),
  preset('LAST_MONTH', () => subMonths(startOfToday(), 1)),
  preset('CURRENT_SCHOOL_YEAR', () => startOfSchoolYear(new Date())),
];

function preset(
  key: keyof typeof DatePresetValue,
  start: () => Date,
  end: () => Date = endOfToday,
): DefaultDatePreset {
  return { value: DatePresetValue[key], label: DatePresetLabel[`LABEL_${key}`], start, end };
}
