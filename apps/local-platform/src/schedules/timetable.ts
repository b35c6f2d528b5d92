import { create } from '@bufbuild/protobuf';
import { toDateTime } from '#domain/date';
import { BellScheduleSchema } from '#generated/bell_schedule';
import { type Period, PeriodSchema } from '#generated/period';
import { TermSchema } from '#generated/term';
import { schoolData } from '../school.ts';
import { schoolYearOf } from '../seed/school-year-of.ts';

const REGULAR_DAY = [
  ['1', '08:10', '09:00'],
  ['2', '09:05', '09:55'],
  ['3', '10:00', '10:50'],
  ['4', '10:55', '11:45'],
  ['L', '11:45', '12:25'],
  ['5', '12:30', '13:20'],
  ['6', '13:25', '14:15'],
  ['7', '14:20', '15:10'],
] as const;

const EARLY_DISMISSAL = [
  ['1', '08:10', '08:45'],
  ['2', '08:50', '09:25'],
  ['3', '09:30', '10:05'],
  ['4', '10:10', '10:45'],
  ['5', '10:50', '11:25'],
  ['L', '11:25', '11:55'],
  ['6', '12:00', '12:35'],
  ['7', '12:40', '13:15'],
] as const;

const WEEKDAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'];

const toPeriods = (times: typeof REGULAR_DAY | typeof EARLY_DISMISSAL, firstId: number): Period[] =>
  times.map(([shortCode, startTime, endTime], index) =>
    create(PeriodSchema, {
      id: firstId + index,
      shortCode,
      periodName: shortCode === 'L' ? 'Lunch' : `Period ${shortCode}`,
      startTime,
      endTime,
    }),
  );

/** The terms of the running school year, and how its days are divided. */
export const timetable = schoolData(({ seededAt: now }) => {
  const year = schoolYearOf(now);
  const term = (id: number, title: string, from: Date, until: Date) =>
    create(TermSchema, {
      id,
      title,
      sourcedId: `${title.slice(0, 2).toUpperCase()}${from.getFullYear()}`,
      status: 'active',
      type: 'term',
      schoolYear: year + 1,
      startDate: toDateTime(from),
      endDate: toDateTime(until),
      bellSchedules: [
        { id: 1, name: 'Regular day' },
        { id: 2, name: 'Early dismissal' },
      ],
    });
  const terms = [
    term(1, `Fall ${year}`, new Date(year, 7, 1), new Date(year, 11, 31)),
    term(2, `Spring ${year + 1}`, new Date(year + 1, 0, 1), new Date(year + 1, 6, 31)),
  ];
  const currentTerm = terms[now.getMonth() < 7 ? 1 : 0]!;
  const nextWednesday = new Date(now.getFullYear(), now.getMonth(), now.getDate());
  nextWednesday.setDate(nextWednesday.getDate() + ((10 - nextWednesday.getDay()) % 7));

  const periods = toPeriods(REGULAR_DAY, 1);
  const ofAllTerms = {
    terms: terms.map(({ id, title }) => ({ id, title })),
    termIds: terms.map(({ id }) => id),
  };
  const bellSchedules = [
    create(BellScheduleSchema, {
      id: 1,
      name: 'Regular day',
      days: WEEKDAYS,
      periods,
      ...ofAllTerms,
    }),
    create(BellScheduleSchema, {
      id: 2,
      name: 'Early dismissal',
      periods: toPeriods(EARLY_DISMISSAL, 11),
      overrideDates: [{ termId: currentTerm.id, dates: [toDateTime(nextWednesday)] }],
      ...ofAllTerms,
    }),
  ];
  return { terms, currentTerm, periods, bellSchedules };
});
