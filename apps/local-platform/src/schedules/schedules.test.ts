/*
 * Tests the schedule, term and student schedule services through real clients on a test platform.
 * Each test signs in as one caller, makes changes through one service and often reads the effect
 * through another, such as the start of a student's first class after an override. The expected
 * times and IDs come from the seeded timetable, so a change to the seed can break them.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, test } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { NO_SCHEDULE_ID } from '#domain/schedule/schedule-of-day.ts';
import { BellScheduleManager } from '#generated/services/bell_schedule_manager';
import { StudentScheduleManager } from '#generated/services/student_schedule_manager';
import { TermManager } from '#generated/services/term_manager';
import { SCHOOL_MORNING } from '../clock.ts';
import { sis } from '../rostering/sis.ts';
import { testPlatform } from '../test-platform.ts';
import { bellScheduleManager } from './bell-schedule-manager.ts';
import { currentClass } from './sections.ts';
import { studentScheduleManager } from './student-schedule-manager.ts';
import { termManager } from './term-manager.ts';

const [REGULAR, EARLY, LATE] = [1, 2, 3];
/**
 * Term 2 counts as synced from the SIS and can't be deleted. Term 3 can.
 */
const [SPRING, UNSYNCED] = [2, 3];
const THEO = 'theo-lindqvist';
const MANAGER = 'ravi-menon';
/**
 * Months count from 0, so 4 is May. Larger days roll over: `may(200)` is 16 November 2026, well
 * after the spring term ends on 31 July.
 */
const may = (day: number) => toDateTime(new Date(2026, 4, day));
const period = { shortCode: '1', periodName: 'First', startTime: '09:00', endTime: '10:00' };
/**
 * No seeded schedule uses Saturday, so this one saves without a clash unless a test changes its
 * days.
 */
const saturday = { name: 'Saturday school', days: ['Saturday'], periods: [period] };

function signIn(caller: string) {
  const services = [bellScheduleManager, termManager, studentScheduleManager];
  const { school, transport } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  const schedules = createClient(BellScheduleManager, transport);
  const sections = async (recipientPersonHash: string, from: number, until = from) => {
    const request = { recipientPersonHash, startDate: may(from), endDate: may(until) };
    const client = createClient(StudentScheduleManager, transport);
    return (await client.getStudentScheduleForRecipient(request)).studentSchedule;
  };
  return {
    school,
    schedules,
    sections,
    terms: createClient(TermManager, transport),
    // Undefined when the student has no classes that day. The sections arrive sorted by time, so
    // the first one shows which schedule applied: 08:10 on a regular day, 10:00 on a late start.
    firstBell: async (day: number) => (await sections(THEO, day))[0]?.startTime,
    override: (id: number, day: number, isOverride = true) =>
      schedules.overrideBellScheduleForDate({ id, date: may(day), termId: SPRING, isOverride }),
  };
}

test('a school that has not connected its SIS is offered no terms', async () => {
  const { school, terms } = signIn('helen-marchetti');
  expect((await terms.getTermsFromSis({})).terms).not.toEqual([]);
  // Empties the connection settings on the same school object that the services read, so the next
  // call sees the change.
  sis(school).methods.clear();
  expect((await terms.getTermsFromSis({})).terms).toEqual([]);
});

test('a date has one override, which changes that day only and goes with its schedule', async () => {
  const { schedules, override, firstBell } = signIn(MANAGER);
  // 14 May 2026 is a Thursday, which would otherwise be a regular day.
  await override(NO_SCHEDULE_ID, 14);
  expect(await firstBell(14)).toBeUndefined();
  await override(LATE, 14);
  expect([await firstBell(14), await firstBell(15)]).toEqual(['10:00', '08:10']);
  // The late start holds the date, but the request names the regular schedule. The day still
  // returns to regular times.
  await override(REGULAR, 14, false);
  expect(await firstBell(14)).toBe('08:10');

  await override(LATE, 14);
  await schedules.deleteBellSchedule({ id: LATE });
  expect(await firstBell(14)).toBe('08:10');
});

test('saving a stale schedule keeps newer dates, and a copy gets none', async () => {
  const { schedules, override, firstBell } = signIn(MANAGER);
  // Read before the override, so this copy lacks 14 May. Saving it must not remove that date.
  const stale = (await schedules.getBellSchedule({ id: LATE })).bellSchedule!;
  await override(LATE, 14);
  await schedules.upsertBellSchedule({ bellSchedule: stale });
  expect(await firstBell(14)).toBe('10:00');
  // ID 0 creates a new schedule. It passes the clash check although it repeats the late start's
  // weekday, because neither is linked to a term.
  const copy = await schedules.upsertBellSchedule({ bellSchedule: { ...stale, id: 0 } });
  expect(copy.bellSchedule!.overrideDates).toEqual([]);
});

test('terms and schedules agree on their link, whichever side changes it', async () => {
  const { schedules, terms } = signIn(MANAGER);
  const created = await schedules.upsertBellSchedule({
    bellSchedule: { ...saturday, termIds: [SPRING, UNSYNCED] },
  });
  const { id } = created.bellSchedule!;
  const { term } = await terms.getTerm({ id: SPRING });
  // The order is that of the stored schedules, where a new one goes last.
  expect(term!.bellSchedules.map(one => one.id)).toEqual([REGULAR, id]);

  // Listing only the new schedule also unlinks the regular day from spring. The request has no
  // dates, yet the synced term must keep its own, as the last check shows.
  await terms.updateTerm({ term: { id: SPRING, title: 'Semester 2', bellScheduleIds: [id] } });
  await terms.deleteTerm({ id: UNSYNCED });
  const { bellSchedule } = await schedules.getBellSchedules({});
  const titles = bellSchedule.map(one => one.terms.map(({ title }) => title));
  // In stored order: the regular day keeps only fall, early dismissal and late start never had
  // terms, and the Saturday schedule lost the deleted term but shows the new title of the other.
  expect(titles).toEqual([['Fall 2025'], [], [], ['Semester 2']]);
  expect((await terms.getTerm({ id: SPRING })).term!.startDateString).toBe('2026-01-01');
});

type Calls = ReturnType<typeof signIn>;
/**
 * Returns a function, because the table below is built before any caller has signed in.
 */
const upsert = (changes: object) => (calls: Calls) =>
  calls.schedules.upsertBellSchedule({ bellSchedule: { ...saturday, ...changes } });
const { FailedPrecondition, InvalidArgument, NotFound, PermissionDenied } = Code;

// prettier-ignore
test.each<[string, string, (calls: Calls) => Promise<unknown>, Code]>([
  ['a taken weekday', MANAGER, upsert({ days: ['Monday'], termIds: [SPRING] }), FailedPrecondition],
  ['a period that ends too early', MANAGER, upsert({ periods: [{ ...period, endTime: '08:00' }] }), InvalidArgument],
  ['editing "No schedule"', MANAGER, upsert({ id: NO_SCHEDULE_ID }), NotFound],
  ['two schedules on a weekday', MANAGER, c => c.terms.updateTerm({ term: { id: SPRING, title: 'S', bellScheduleIds: [REGULAR, EARLY] } }), FailedPrecondition],
  ['overlapping terms', MANAGER, c => c.terms.createTerm({ term: { title: 'May', startDate: may(1), endDate: may(2) } }), FailedPrecondition],
  ['deleting a synced term', MANAGER, c => c.terms.deleteTerm({ id: SPRING }), FailedPrecondition],
  ['a date outside the term', MANAGER, c => c.override(LATE, 200), InvalidArgument],
  ['a teacher’s schedule change', 'clara-whitlock', upsert({}), PermissionDenied],
  ['a teacher’s date change', 'clara-whitlock', c => c.override(LATE, 14), PermissionDenied],
  ['a teacher’s term change', 'clara-whitlock', c => c.terms.deleteTerm({ id: UNSYNCED }), PermissionDenied],
  ['another student’s classes', THEO, c => c.sections('amara-okonkwo', 12), PermissionDenied],
  ['the classes of another school', MANAGER, c => c.sections('grace-thornbury', 12), PermissionDenied],
  ['an endless range', THEO, c => c.sections(THEO, 1, 5000), InvalidArgument],
])('refuses %s', async (_, caller, call, code) => {
  // Signs in anew for each case, so that every call runs as the caller in its row.
  await expect(call(signIn(caller))).rejects.toMatchObject({ code });
});

test('a teacher’s schedule has the classes that they teach', async () => {
  const sections = await signIn('clara-whitlock').sections('clara-whitlock', 12);
  // Without this check, an empty list would pass the loop below without testing anything.
  expect(sections).not.toEqual([]);
  for (const { teachers } of sections) expect(teachers).toContain('Clara Whitlock');
});

test.each([
  ['a regular day', '2026-05-12T11:00', '4'],
  ['an early dismissal', '2026-05-13T12:10', '6'],
  ['a FlexTime registration', '2026-05-13T11:00', 'Flex time'],
  ['lunch, when there is none', '2026-05-12T12:00', undefined],
  ['the evening', '2026-05-12T19:00', '3'],
  ['the weekend', '2026-05-16T11:00', '3'],
])('the current class follows %s', (_, time, expected) => {
  expect(currentClass(signIn(THEO).school, THEO, new Date(time))?.period).toBe(expected);
});
