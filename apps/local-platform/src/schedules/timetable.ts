import { Code, ConnectError } from '@connectrpc/connect';
import { set } from 'date-fns/set';
import { NO_SCHEDULE_ID, scheduleOfDay } from '#domain/schedule/schedule-of-day.ts';
import { termContains } from '#domain/schedule/term-dates.ts';
import type { BellSchedule } from '#generated/bell_schedule';
import type { Period } from '#generated/period';
import type { Term } from '#generated/term';
import { type School, schoolData } from '../school.ts';
import { schoolEvent } from '../school-event.ts';
import { seedTimetable } from './seed-timetable.ts';

interface Timetable {
  terms: Term[];
  /** The periods from the SIS, with their times on a regular day. */
  readonly periods: Period[];
  /** Includes "No schedule". Only a schedule's `termIds` say which terms use it. */
  bellSchedules: BellSchedule[];
  lastId: number;
}

/** The terms, schedules and periods of a school. */
export const timetable = schoolData((school): Timetable => ({
  ...seedTimetable(school),
  lastId: 100,
}));

/** Emitted when a bell schedule was deleted. */
export const bellScheduleDeleted = schoolEvent<BellSchedule>();

export const storedSchedules = (school: School): BellSchedule[] =>
  timetable(school).bellSchedules.filter(({ id }) => id !== NO_SCHEDULE_ID);

export const termOn = (school: School, date: Date): Term | undefined =>
  timetable(school).terms.find(term => termContains(term, date));

/** Returns the schedule of a date. Undefined on weekends and holidays, and outside the terms. */
export function bellScheduleOn(school: School, date: Date): BellSchedule | undefined {
  const term = termOn(school, date);
  return term && scheduleOfDay(timetable(school).bellSchedules, term.id, date).effective;
}

/** Returns the periods of a date, sorted by start time. */
export const periodsOn = (school: School, date: Date): Period[] =>
  (bellScheduleOn(school, date)?.periods ?? []).toSorted((a, b) =>
    a.startTime.localeCompare(b.startTime),
  );

/** `time` has the form "HH:mm". */
export function atTime(day: Date, time: string): Date {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return set(day, { hours, minutes, seconds: 0, milliseconds: 0 });
}

export function findById<T extends { id: number }>(records: readonly T[], id: number): T {
  const record = records.find(one => one.id === id);
  if (!record) throw new ConnectError(`There is no record with the ID ${id}`, Code.NotFound);
  return record;
}

export function refuseIf(condition: boolean, reason: string, code = Code.InvalidArgument): void {
  if (condition) throw new ConnectError(reason, code);
}
