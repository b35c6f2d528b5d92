import type { BellSchedule } from '#generated/bell_schedule';
import { toDate, toDateTime } from '../date/proto-date-converters.ts';
import { isEnumValue } from '../type/enum-value.ts';
import { dayNumber } from './term-dates.ts';
import { WEEKDAYS, Weekday } from './weekday.ts';

/** The calendar's entry for days without school. It has no periods. */
export const NO_SCHEDULE_ID = -1;

export const isWeekdayName = (name: string): boolean => isEnumValue(Weekday, name);

/** Gives one date of a term the schedule `id`, or returns it to its weekday's schedule. */
export interface ScheduleOverride {
  readonly id: number;
  readonly date: Date;
  readonly termId: number;
  readonly isOverride: boolean;
}

/** The schedule of the date's weekday, and the one that replaces it on this date. */
export function scheduleOfDay(schedules: readonly BellSchedule[], termId: number, date: Date) {
  const day = dayNumber(toDate(date));
  const weekday = WEEKDAYS[date.getDay()]!;
  const byWeekday = schedules.find(
    ({ termIds, days }) => termIds.includes(termId) && days.includes(weekday),
  );
  const override = schedules.find(({ overrideDates }) =>
    overrideDates.some(
      entry => entry.termId === termId && entry.dates.some(one => dayNumber(one) === day),
    ),
  );
  const effective = override ?? byWeekday;
  return {
    byWeekday,
    override,
    effective: effective?.id === NO_SCHEDULE_ID ? undefined : effective,
  };
}

/** The schedules after the override. At most one of them has the date afterwards. */
export function applyOverride(
  schedules: readonly BellSchedule[],
  { id, date, termId, isOverride }: ScheduleOverride,
): BellSchedule[] {
  const changed = { $typeName: 'common.DateTime', ...toDateTime(date) } as const;
  return schedules.map(schedule => {
    const otherTerms = schedule.overrideDates.filter(entry => entry.termId !== termId);
    const dates = schedule.overrideDates
      .flatMap(entry => (entry.termId === termId ? entry.dates : []))
      .filter(one => dayNumber(one) !== dayNumber(changed));
    if (isOverride && schedule.id === id) dates.push(changed);
    const entry = { $typeName: 'sorla.bell_schedule.OverrideDates', termId, dates } as const;
    return { ...schedule, overrideDates: dates.length ? [...otherTerms, entry] : otherTerms };
  });
}
