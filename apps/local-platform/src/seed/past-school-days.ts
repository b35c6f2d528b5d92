import { isWeekend } from 'date-fns/isWeekend';
import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import type { Period } from '#generated/period';
import { atTime, timetable } from '../schedules/timetable.ts';
import { schoolData } from '../school.ts';

const DAYS = 60;

export interface PastSchoolDay {
  /** The start of the day. */
  readonly date: Date;
  readonly periods: readonly {
    readonly period: Period;
    readonly start: Date;
    readonly end: Date;
  }[];
}

/**
 * The 60 weekdays before the school was seeded, the oldest first. Topics create their past records
 * on these days.
 */
export const pastSchoolDays = schoolData((school): readonly PastSchoolDay[] => {
  const days: PastSchoolDay[] = [];
  for (let back = 1; days.length < DAYS; back++) {
    const date = subDays(startOfDay(school.seededAt), back);
    if (isWeekend(date)) continue;
    const periods = timetable(school).periods.map(period => ({
      period,
      start: atTime(date, period.startTime),
      end: atTime(date, period.endTime),
    }));
    days.unshift({ date, periods });
  }
  return days;
});
