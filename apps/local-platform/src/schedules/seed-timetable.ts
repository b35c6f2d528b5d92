/*
 * Builds the timetable that a school starts with, relative to the moment it was seeded. Terms come
 * first, because schedules refer to them by ID and an override needs the term that contains its
 * date. Seeded IDs stay below 100, where the timetable's counter for later records starts.
 */
import { create } from '@bufbuild/protobuf';
import { addDays } from 'date-fns/addDays';
import { nextFriday } from 'date-fns/nextFriday';
import { nextMonday } from 'date-fns/nextMonday';
import { nextWednesday } from 'date-fns/nextWednesday';
import { startOfDay } from 'date-fns/startOfDay';
import { schoolYearOf } from '#domain/date/school-year-of.ts';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { NO_SCHEDULE_ID, applyOverride } from '#domain/schedule/schedule-of-day.ts';
import { termContains } from '#domain/schedule/term-dates.ts';
import { BellScheduleSchema } from '#generated/bell_schedule';
import { type Period, PeriodSchema } from '#generated/period';
import { TermSchema } from '#generated/term';
import type { School } from '../school.ts';

type Times = readonly (readonly [shortCode: string, startTime: string, endTime: string])[];

/**
 * Lunch starts the minute period 4 ends. That is no overlap, because the lookup of the running
 * class excludes the end time: 11:45 belongs to lunch.
 */
const REGULAR_DAY: Times = [
  ['1', '08:10', '09:00'],
  ['2', '09:05', '09:55'],
  ['3', '10:00', '10:50'],
  ['4', '10:55', '11:45'],
  ['L', '11:45', '12:25'],
  ['5', '12:30', '13:20'],
  ['6', '13:25', '14:15'],
  ['7', '14:20', '15:10'],
];

/**
 * Lunch follows period 5 here, but period 4 on a regular day. Classes are matched by short code,
 * so the position in the list does not matter to them.
 */
const EARLY_DISMISSAL: Times = [
  ['1', '08:10', '08:45'],
  ['2', '08:50', '09:25'],
  ['3', '09:30', '10:05'],
  ['4', '10:10', '10:45'],
  ['5', '10:50', '11:25'],
  ['L', '11:25', '11:55'],
  ['6', '12:00', '12:35'],
  ['7', '12:40', '13:15'],
];

const LATE_START: Times = [
  ['1', '10:00', '10:35'],
  ['2', '10:40', '11:15'],
  ['3', '11:20', '11:55'],
  ['L', '11:55', '12:30'],
  ['4', '12:35', '13:10'],
  ['5', '13:15', '13:50'],
  ['6', '13:55', '14:30'],
  ['7', '14:35', '15:10'],
];

const SCHOOL_WEEK = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'];

/** Returns the next day with an early dismissal in the seeded calendar, which may be today. */
export const nextEarlyDismissal = (now: Date): Date => nextWednesday(addDays(startOfDay(now), -1));

/**
 * Creates the current school year, a planned term after it, and three days with other schedules. A
 * new school gets no bell schedules, because it creates its own.
 */
export function seedTimetable({ seededName, isNew, seededAt }: School) {
  // Has no periods, so a date that is set to it has no classes.
  const noSchedule = create(BellScheduleSchema, { id: NO_SCHEDULE_ID, name: 'No schedule' });
  // A conference has no school year.
  if (seededName === 'Fairhollow Teaching Days') {
    return { terms: [], periods: [], bellSchedules: [noSchedule] };
  }

  const year = schoolYearOf(seededAt);
  // Months count from 0. For 2025, fall runs from 1 August to 31 December 2025, spring from 1
  // January to 31 July 2026, and the orientation from 1 to 14 August 2026. The terms must not
  // overlap, because a date is resolved to the first term that contains it.
  const terms = [
    term(1, `Fall ${year}`, new Date(year, 7, 1), new Date(year, 11, 31), 'active'),
    term(2, `Spring ${year + 1}`, new Date(year + 1, 0, 1), new Date(year + 1, 6, 31), 'active'),
    term(3, `Orientation ${year + 1}`, new Date(year + 1, 7, 1), new Date(year + 1, 7, 14), ''),
  ];
  // These periods get the IDs 1 to 8. Those of the schedules start at ten times the schedule's ID,
  // so schedule 2 has 20 to 27 and none collide.
  const periods = toPeriods(REGULAR_DAY, 1);
  if (isNew) return { terms, periods, bellSchedules: [noSchedule] };

  const schedule = (id: number, name: string, times: Times, days: string[], termIds: number[]) =>
    create(BellScheduleSchema, { id, name, days, termIds, periods: toPeriods(times, id * 10) });
  // The last two have no terms, so their weekdays do not compete with the regular day.
  let bellSchedules = [
    noSchedule,
    schedule(1, 'Regular day', REGULAR_DAY, SCHOOL_WEEK, [1, 2]),
    schedule(2, 'Early dismissal', EARLY_DISMISSAL, ['Wednesday'], []),
    schedule(3, 'Late start', LATE_START, ['Monday'], []),
  ];

  // Seeded on Tuesday 12 May 2026, the dates below are Wednesday 13 May, Monday 18 May and Friday
  // 22 May. The Friday search starts a week ahead, so that day is 8 to 14 days away.
  const today = startOfDay(seededAt);
  for (const [id, date] of [
    [2, nextEarlyDismissal(seededAt)],
    [3, nextMonday(today)],
    [NO_SCHEDULE_ID, nextFriday(addDays(today, 7))],
  ] as const) {
    // A date outside the terms gets no override. Each call returns a new list, which the next one
    // must build on.
    const termId = terms.find(one => termContains(one, date))?.id;
    if (termId)
      bellSchedules = applyOverride(bellSchedules, { id, date, termId, isOverride: true });
  }
  return { terms, periods, bellSchedules };
}

/**
 * The code joins two letters of the title and the start year: "Fall 2025" becomes "FA2025".
 */
const term = (id: number, title: string, from: Date, until: Date, status: string) =>
  create(TermSchema, {
    id,
    title,
    sourcedId: `${title.slice(0, 2).toUpperCase()}${from.getFullYear()}`,
    status,
    type: 'term',
    schoolYear: schoolYearOf(from) + 1,
    startDate: toDateTime(from),
    endDate: toDateTime(until),
  });

const toPeriods = (times: Times, firstId: number): Period[] =>
  times.map(([shortCode, startTime, endTime], index) =>
    create(PeriodSchema, {
      id: firstId + index,
      shortCode,
      periodName: shortCode === 'L' ? 'Lunch' : `Period ${shortCode}`,
      startTime,
      endTime,
    }),
  );
