/*
 * Tests scheduled reports from the outside: a manager saves a schedule, the shared clock moves
 * past its due time, and the resulting runs, mails and files are read back through the same
 * services that clients call. Each test that needs a school starts a new platform, so schedules
 * and edited people don't leak between tests. The school's morning is the starting point, and the
 * common schedules are due at 11:00, so one hour is enough to trigger a run. Other tests cover
 * visibility by school, ownership, refused input and the seeded history.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import { Code, ConnectError, createClient } from '@connectrpc/connect';
import { read, utils } from '@e965/xlsx';
import { expect, it, vi } from 'vitest';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { PastReportStatus } from '#domain/report/past-report-status.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ScheduledReport, ScheduledReportSchema } from '#generated/scheduled_report';
import { BellScheduleManager } from '#generated/services/bell_schedule_manager';
import { CheckinManager } from '#generated/services/checkin_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { checkIn } from '../checkin/check-in.ts';
import { findReason } from '../checkin/reasons.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { loadServices } from '../load-services.ts';
import { serveFiles } from '../hosted/serve-files.ts';
import { outbox } from '../outbox.ts';
import { storePerson } from '../people/people-events.ts';
import type { Person } from '../school.ts';
import { testPlatform } from '../test-platform.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { keepRunning, runDueReports } from './run-due-reports.ts';
import { scheduledReports } from './scheduled-reports.ts';

/**
 * The init shape also admits a finished message. Without that half, the samples are plain fields
 * that tests can spread and override.
 */
type ReportInit = Exclude<MessageInitShape<typeof ScheduledReportSchema>, ScheduledReport>;

const CLARA = 'clara.whitlock@mapleridge.example';
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/**
 * Loaded once and shared, while the data of the school is created anew by each call of open.
 */
const services = await loadServices();

/**
 * A valid schedule on which the other samples build, so a test states just the fields that matter
 * to it.
 */
const daily: ReportInit = {
  name: 'Restroom passes',
  reportType: 'hall_pass_history',
  filters: { case: 'hallPassFilters', value: { passType: [1] } },
  frequency: ScheduledReportFrequency.Daily,
  time: '11:00',
  deliveryType: ['email'],
  email: [CLARA],
  active: true,
};
/**
 * Runs by bell schedule instead of by the clock, so the time is blank and the list of bell
 * schedules takes its place.
 */
const tardies: ReportInit = {
  ...daily,
  reportType: 'checkin_tardy',
  filters: { case: 'checkInFilters', value: { checkinReasonIds: [1] } },
  frequency: ScheduledReportFrequency.Periodic,
  time: '',
  bellSchedules: [1],
  sisTemplate: 'AERIES',
};
/**
 * Tuesday is the weekday of the test morning. With another day, the tests that advance one hour
 * would find no run.
 */
const weekly = { frequency: ScheduledReportFrequency.Weekly, day: 'Tuesday', time: '11:00' };
const sftp: ReportInit = {
  ...daily,
  deliveryType: ['sftp'],
  sftpHost: 'files.example',
  sftpUserName: 'office',
  sftpPassword: 'secret',
};

/**
 * The caller becomes the manager who saves and reads by default. Use as for a second person in the
 * same school, so both work on the same data.
 */
function open(caller = 'helen-marchetti') {
  const { school, transportFor } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  const as = (hash: string) => createClient(StatsReportManager, transportFor(hash));
  const manager = as(caller);
  return {
    school,
    transportFor,
    as,
    manager,
    // Rejects with the service's error if the schedule is refused, which the tests of invalid
    // input rely on.
    save: async (scheduledReport: ReportInit) =>
      (await manager.upsertScheduledReport({ scheduledReport })).scheduledReport!,
    runsOf: async (id: number) => {
      const { pastReports } = await manager.listPastReports({});
      return pastReports.filter(({ scheduledReportId }) => scheduledReportId === id);
    },
    // Goes the whole way of a download: gets the signed link, has the file server answer it, and
    // parses the first sheet into rows keyed by column title. The base address just completes a
    // relative link. Pass a reader to download as somebody else.
    rowsOf: async (id: number, reader = manager) => {
      const { signedUrl } = await reader.downloadPastReport({ id });
      const address = new URL(signedUrl, 'http://localhost');
      const answer = await serveFiles([school.region], new Request(address));
      const { Sheets } = read(await answer.bytes());
      return utils.sheet_to_json<Record<string, string>>(Object.values(Sheets)[0]!);
    },
  };
}

it('mails one link to a workbook with the rows of the day so far', async () => {
  const { school, as, save, runsOf, rowsOf } = open();
  // The same address in two spellings must lead to one mail, although the list has two entries.
  const { id, createdBy } = await save({ ...daily, email: [CLARA, CLARA.toUpperCase()] });
  expect(createdBy).toBe('Helen Marchetti');
  clock.advance(HOUR);

  const [run, ...others] = await runsOf(id);
  expect([others, run!.status]).toEqual([[], PastReportStatus.Success]);
  expect(fromDateTime(run!.date!)).toEqual(new Date(2026, 4, 12, 11));
  const mails = outbox(school.region).filter(({ to }) => to.toLowerCase() === CLARA);
  expect(mails.map(({ link }) => link)).toEqual([`/?downloadPastReport=${run!.id}`]);

  // The recipient downloads the file herself, which also shows that the mailed run is open to her.
  const rows = await rowsOf(run!.id, as('clara-whitlock'));
  expect(rows).not.toEqual([]);
  expect(new Set(rows.map(row => row['Hall pass type']))).toEqual(new Set(['Restroom']));
  // Hours 00 to 10 pass, so a row that starts at 11:00 or later would mean that the window reaches
  // past the run.
  for (const row of rows) expect(row['Start time']).toMatch(/^2026-05-12 (0\d|10):/);
});

it('keeps the SFTP password when a report is renamed, and never returns it', async () => {
  const { school, manager, save, runsOf } = open();
  const created = await save(sftp);
  // The created report came back with a blank password, so this save sends a blank one for an
  // unchanged host, and the stored one has to survive. The cast is needed because the spread is
  // built from a finished message.
  const renamed = await save({ ...created, name: 'Renamed' } as ReportInit);
  const answers = [
    created,
    renamed,
    await manager.getScheduledReport({ id: created.id }),
    await manager.listScheduledReports({}),
  ];
  expect(answers.map(answer => JSON.stringify(answer)).join()).not.toContain('secret');
  expect(renamed).toMatchObject({ id: created.id, name: 'Renamed', active: true });
  expect(scheduledReports(school).schedules.get(created.id)!.sftpPassword).toBe('secret');
  // With a new host the stored password isn't reused, which leaves the schedule without one, and
  // it is refused.
  await expect(
    save({ ...sftp, id: created.id, sftpHost: 'other.example', sftpPassword: '' }),
  ).rejects.toThrow();

  clock.advance(HOUR);
  expect(await runsOf(created.id)).toMatchObject([
    { name: 'Renamed', status: PastReportStatus.Success },
  ]);
  // Activation is a toggle, so this call switches the report off. A day later there must still be
  // the single run from before.
  await manager.activateScheduledReport({ id: created.id });
  clock.advance(24 * HOUR);
  expect(await runsOf(created.id)).toHaveLength(1);
});

// The changes are laid over the daily sample. An address or host ending in .invalid decides the
// status, without a connection.
it.each([
  [{ email: ['office@nowhere.invalid'] }, PastReportStatus.EmailError],
  [{ ...sftp, sftpHost: 'files.invalid' }, PastReportStatus.SftpError],
])('keeps the file of a run that could not be delivered', async (changes, status) => {
  const { save, runsOf, rowsOf } = open();
  const { id } = await save({ ...daily, ...changes });
  clock.advance(HOUR);
  const [run] = await runsOf(id);
  expect(run!.status).toBe(status);
  // The file is created before the delivery status matters, so a failed delivery still leaves
  // something to download.
  expect(await rowsOf(run!.id)).not.toEqual([]);
});

// Consecutive windows must join without a gap or an overlap: a gap would lose an arrival, and an
// overlap would report it twice. The second value shifts the runs away from the starts of the
// periods, which must not change this.
it.each([0, 10])(
  'puts each late arrival into one file, %i minutes after the start of a period',
  async periodWaitToSend => {
    const { school, save, runsOf, rowsOf } = open();
    const { id } = await save({ ...tardies, periodWaitToSend });
    // Each arrival gets its own student by index, so the student ID in a row tells which arrival
    // was reported.
    const students = [...school.people.values()].filter(({ grade }) => grade === '8');
    const arrivals = [
      [12, 10, 52],
      [12, 11, 0],
      [12, 11, 20],
      [12, 16, 30],
      // The report doesn't follow the bell schedule of this day.
      [13, 9, 0],
      [14, 7, 50],
      [14, 8, 30],
    ] as const;
    for (const [index, [day, hours, minutes]] of arrivals.entries()) {
      // The clock moves by a distance, not to a time, so the distance is the arrival minus the
      // present. The arrivals must therefore stay in ascending order.
      clock.advance(+new Date(2026, 4, day, hours, minutes) - +clock.now());
      const person = students[index]!;
      checkIn(school, { reason: findReason(school, 1), person, by: person });
    }
    // The last arrival is at 8:30, so this reaches 14:30, late enough for the report that covers
    // it.
    clock.advance(6 * HOUR);

    const runs = await runsOf(id);
    const files = await Promise.all(runs.map(run => rowsOf(run.id)));
    const reported = files.flatMap(rows => rows.map(row => row['ID']));
    // Counts over the files of all runs together, because it doesn't matter which file has the
    // arrival, just that one does.
    const counts = arrivals.map(
      (_, index) => reported.filter(id => id === students[index]!.studentId).length,
    );
    // The zero belongs to the fifth arrival, on the day with the other bell schedule.
    expect(counts).toEqual([1, 1, 1, 1, 0, 1, 1]);
    // The list starts with the latest run, so the last entry is the first one. With a wait of 10,
    // minute 65 rolls over to 11:05.
    expect(fromDateTime(runs.at(-1)!.date!)).toEqual(
      new Date(2026, 4, 12, 10, 55 + periodWaitToSend),
    );
  },
);

it('goes on reporting late arrivals when their reason gets another icon', async () => {
  const { school, transportFor, save, runsOf, rowsOf } = open();
  const late = findReason(school, 1);
  // Keeps the ID and the name and changes just the icon, so the report's filter by reason ID must
  // still match.
  const checkinReason = { ...late, icon: 'office' };
  await createClient(CheckinManager, transportFor('helen-marchetti')).upsertCheckinReason({
    checkinReason,
  });
  // The weekly fields come last and replace the frequency and the blank time, so this report runs
  // once at 11:00.
  const { id } = await save({ ...tardies, ...weekly });
  clock.advance(HOUR);
  const [run] = await runsOf(id);
  const reasons = (await rowsOf(run!.id)).map(row => row['Reason']);
  expect(new Set(reasons)).toEqual(new Set([late.name]));
});

it('switches off a report whose only bell schedule is deleted, until it has another', async () => {
  const { school, manager, transportFor, save } = open();
  // Follows just the bell schedule that is about to be deleted, while the next one has a second to
  // fall back on.
  const only = await save(tardies);
  const several = await save({ ...tardies, bellSchedules: [1, 2] });
  const bells = createClient(BellScheduleManager, transportFor('helen-marchetti'));
  await bells.deleteBellSchedule({ id: 1 });

  const { schedules } = scheduledReports(school);
  expect(schedules.get(only.id)!.report).toMatchObject({ active: false, bellSchedules: [] });
  expect(schedules.get(several.id)!.report).toMatchObject({ active: true, bellSchedules: [2] });
  // Without a bell schedule there would be no runs, so switching it on again is refused instead of
  // succeeding without effect.
  await expect(manager.activateScheduledReport({ id: only.id })).rejects.toMatchObject({
    code: Code.FailedPrecondition,
  });
});

it('runs once what became due while nobody looked, and nothing from before it was created', async () => {
  const { school, save, runsOf } = open();
  // 09:00 has already passed on the test morning, so the first run is due the next day.
  const { id } = await save({ ...daily, time: '09:00' });
  runDueReports(school, new Date(2026, 4, 12, 23));
  expect(await runsOf(id)).toEqual([]);
  // Two mornings at 09:00 have passed since the save, which makes two runs. The repeated call for
  // the same time must add none.
  runDueReports(school, new Date(2026, 4, 14, 12));
  runDueReports(school, new Date(2026, 4, 14, 12));
  expect(await runsOf(id)).toHaveLength(2);
});

it('covers only people whom the creator may see', async () => {
  // This creator manages one school, so the report must be narrower than the platform's data.
  const { school, save, runsOf, rowsOf } = open('bettina-krause');
  const { id } = await save({ ...daily, ...weekly });
  clock.advance(HOUR);
  const [run] = await runsOf(id);
  const rows = await rowsOf(run!.id);
  const own = school.people.get('bettina-krause')!.parentGroup!;
  const seen = new Set(rows.map(row => row['ID']));
  const students = [...school.people.values()].filter(({ studentId }) => seen.has(studentId));
  // Without this, an empty file would pass, because the loop below would check nothing.
  expect(students.length).toBeGreaterThan(0);
  for (const { parentGroup = [] } of students) {
    expect(parentGroup.some(group => own.includes(group))).toBe(true);
  }
});

it('schedules no report about a private list for somebody who may not see it', async () => {
  const { school, save } = open('bettina-krause');
  const list = userLists(school).find(one => !one.public)!;
  const byList: ReportInit = {
    ...daily,
    filters: { case: 'hallPassFilters', value: { user: [list.id] } },
  };
  // The list is new to the schedule, so the creator's right to see it is checked.
  await expect(save(byList)).rejects.toMatchObject({ code: Code.PermissionDenied });
  list.public = true;
  const { id } = await save(byList);
  list.public = false;
  // The list is private again but was already in the stored filter. Just added lists are checked,
  // so renaming still works.
  expect(await save({ ...byList, id, name: 'Renamed' })).toMatchObject({ name: 'Renamed' });
});

// The columns are the creator, whether the manager sees the schedule, and changes to the creator's
// record. Groups alone don't decide: the creator in the last row has a single school and stays
// hidden.
it.each<[string, boolean, Partial<Person>?]>([
  ['bettina-krause', true],
  ['soraya-nielsen', true],
  ['soraya-nielsen', false, { parentGroup: ['ridgeline-high', 'ridgeline-middle'] }],
  ['soraya-nielsen', false, { parentGroup: [] }],
  ['vincent-amari', false, { parentGroup: ['ridgeline-high'] }],
])('shows the manager of one school what %s schedules: %s', async (creator, isShown, change) => {
  const { school, as, save } = open(creator);
  // Must come before the save, because the schedule takes its schools from the creator at that
  // moment.
  school.people.set(creator, { ...school.people.get(creator)!, ...change });
  const { id } = await save(daily);
  clock.advance(HOUR);

  const manager = as('bettina-krause');
  const [{ scheduledReports: schedules }, { pastReports: files }] = await Promise.all([
    manager.listScheduledReports({}),
    manager.listPastReports({}),
  ]);
  expect(schedules.some(one => one.id === id)).toBe(isShown);
  expect(files.some(one => one.scheduledReportId === id)).toBe(isShown);
  // Activation comes first, because after a deletion it would find nothing. A hidden schedule
  // answers both calls as if it didn't exist.
  for (const change of [manager.activateScheduledReport, manager.deleteScheduledReport]) {
    const outcome = await change({ id }).catch((error: unknown) => ConnectError.from(error).code);
    expect(outcome === Code.NotFound).toBe(!isShown);
  }
});

it('shows the manager of one school the files that the district sent to her', async () => {
  const { as, save } = open('vincent-amari');
  // The recipient's address is what opens the file to her, though the schedule comes from somebody
  // above her school.
  const { id } = await save({ ...daily, email: ['bettina.krause@ridgeline.example'] });
  clock.advance(HOUR);
  const { pastReports } = await as('bettina-krause').listPastReports({});
  expect(pastReports.some(one => one.scheduledReportId === id)).toBe(true);
});

it.each([
  ['left the school', 'bettina-krause', ['ridgeline-middle'], false],
  ['left the school', 'vincent-amari', ['ridgeline-middle'], false],
  ['joined another school as well', 'bettina-krause', ['ridgeline-high', 'ridgeline-middle'], true],
])('after a teacher has %s, sends them reports of %s: %s', async (_, creator, schools, isSent) => {
  const { school, as, save } = open(creator);
  // The joined groups equal one name just for a teacher with exactly that school, so the new
  // groups in the table make a real difference.
  const teacher = [...school.people.values()].find(
    ({ role, parentGroup = [] }) => role === 'TEACHER' && parentGroup.join() === 'ridgeline-high',
  )!;
  const { id } = await save({ ...daily, email: [teacher.email] });
  // The teacher moves after the save, so the stored address stays the same. Whether it may receive
  // the report is decided when the report runs.
  storePerson(school, { ...teacher, parentGroup: schools });
  clock.advance(HOUR);
  const { pastReports } = await as(teacher.hash).listPastReports({});
  expect(pastReports.some(one => one.scheduledReportId === id)).toBe(isSent);
});

it('belongs to whoever saves it next, once its creator was deleted', async () => {
  const { school, as, save } = open();
  const created = await save(daily);
  // The schedule stays and still names the deleted creator, until the next save puts the caller in
  // that place.
  school.people.delete('helen-marchetti');
  const manager = as('ravi-menon');
  const { scheduledReport } = await manager.upsertScheduledReport({ scheduledReport: created });
  expect(scheduledReport!.createdBy).toBe('Ravi Menon');

  // The list shows the creator's present name, not the one stored at the save.
  school.people.set('ravi-menon', { ...school.people.get('ravi-menon')!, lastName: 'Quist' });
  const { scheduledReports } = await manager.listScheduledReports({});
  expect(scheduledReports.find(({ id }) => id === created.id)!.createdBy).toBe('Ravi Quist');
});

it('returns a file only to managers, its recipients and the person who requested it', async () => {
  const { as, save, runsOf } = open();
  const { id } = await save(daily);
  clock.advance(HOUR);
  const [run] = await runsOf(id);
  // False means "not found" and nothing else. Another error counts as readable, so such a failure
  // can't pass for a hidden file.
  const mayRead = (hash: string) =>
    as(hash)
      .downloadPastReport({ id: run!.id })
      .then(
        () => true,
        (error: unknown) => ConnectError.from(error).code !== Code.NotFound,
      );
  for (const [hash, isReader] of [
    ['judith-sandoval', true],
    ['clara-whitlock', true],
    ['dele-adeyemi', false],
    ['leila-haddad', false],
  ] as const) {
    // Comparing pairs puts the person into the message of a failure.
    expect([hash, await mayRead(hash)]).toEqual([hash, isReader]);
  }
  const { pastReports } = await as('clara-whitlock').listPastReports({});
  expect(pastReports.map(one => one.id)).toEqual([run!.id]);
  // Being a recipient opens the file, but not the schedule behind it.
  await expect(as('clara-whitlock').getScheduledReport({ id })).rejects.toThrow('permission');
});

// Each row spoils an otherwise valid daily schedule. The first column has to appear in the error
// message, so a refusal for another reason fails the test.
it.each<[string, ReportInit]>([
  ['name', { name: ' ' }],
  ['cannot be scheduled', { reportType: 'event_people' }],
  ['another report', { reportType: 'pbis_history' }],
  ['time', { time: '24:00' }],
  ['day', { frequency: ScheduledReportFrequency.Weekly }],
  ['each period', { frequency: ScheduledReportFrequency.Periodic, bellSchedules: [1] }],
  ['method', { deliveryType: [] }],
  ['e-mail', { email: ['nobody'] }],
  ['SFTP', { ...sftp, sftpPassword: '' }],
])('refuses a schedule because of its %s', async (reason, changes) => {
  const { save } = open();
  await expect(save({ ...daily, ...changes })).rejects.toThrow(reason);
});

it('has seeded a lively history', async () => {
  const { manager } = open();
  const { scheduledReports: schedules } = await manager.listScheduledReports({});
  const { pastReports } = await manager.listPastReports({});
  // The 40 are 39 runs of schedules and one export. The five statuses are success and the four
  // kinds of seeded failure.
  expect([schedules.length, pastReports.length]).toEqual([6, 40]);
  expect(new Set(pastReports.map(({ status }) => status)).size).toBe(5);
  // An export that somebody requested has 0 instead of the ID of a schedule.
  const exports = pastReports.filter(({ scheduledReportId }) => !scheduledReportId);
  const { filename } = await manager.downloadPastReport({
    id: exports[0]!.id,
    isLongJobReport: true,
  });
  expect(filename).toMatch(/\.xlsx$/);
});

it('checks for due reports once a minute while the clocks repeat an hour', () => {
  vi.stubEnv('TZ', 'America/New_York');
  // 06:30:10 UTC is 01:30:10 in New York after the clocks went back, so this local time occurs for
  // the second time. Finding the next minute by local time could land in the first pass, an hour
  // earlier.
  const { school } = testPlatform([], { now: new Date('2026-11-01T06:30:10Z') });
  keepRunning(school);
  clock.advance(HOUR);
  // The last check falls on the whole minute, so the 10 seconds at the start don't carry over.
  expect(scheduledReports(school).checkedUntil).toEqual(new Date('2026-11-01T07:30:00Z'));
});
