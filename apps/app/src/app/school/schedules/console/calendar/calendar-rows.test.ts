import { create } from '@bufbuild/protobuf';
import { expect, test } from 'vitest';
import { NO_SCHEDULE_ID, applyOverride } from '#domain/schedule/schedule-of-day.ts';
import { BellScheduleSchema } from '#generated/bell_schedule';
import { TermSchema } from '#generated/term';
import { calendarRows, hasConflicts } from './calendar-rows.ts';

const year = create(TermSchema, {
  id: 1,
  startDate: { year: 2026, month: 1, day: 1 },
  endDate: { year: 2026, month: 12, day: 31 },
});
const regular = create(BellScheduleSchema, { id: 1, days: ['Thursday', 'Friday'], termIds: [1] });
const short = create(BellScheduleSchema, { id: 2, days: ['Friday'] });

test('every date of the term has one row, with the state of its schedule', () => {
  let schedules = [create(BellScheduleSchema, { id: NO_SCHEDULE_ID }), regular, short];
  for (const [id, day] of [
    [NO_SCHEDULE_ID, 1],
    [short.id, 3],
  ] as const) {
    const date = new Date(2026, 0, day);
    schedules = applyOverride(schedules, { id, date, termId: 1, isOverride: true });
  }
  const rows = calendarRows(year, schedules);
  expect(new Set(rows.map(({ id }) => id)).size).toBe(365);
  expect(rows.slice(0, 4).map(({ state }) => state)).toEqual(['none', 'default', 'custom', 'none']);
});

test.each([
  ['a weekday shared outside the term', [year], [regular, short], false],
  ['a weekday shared in the term', [year], [regular, { ...short, termIds: [1] }], true],
  ['overlapping terms', [year, { ...year, id: 2 }], [regular], true],
])('conflicts: %s', (_, terms, schedules, expected) => {
  expect(hasConflicts(terms, schedules)).toBe(expected);
});
