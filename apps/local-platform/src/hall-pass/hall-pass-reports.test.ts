/*
 * Calls the hall pass reports as a signed-in person and checks that lists, export and statistics
 * agree about the same passes. Each test gets its clients and its school from signInAs, then
 * compares what the clients return. Several tests also change the school's data directly, such as
 * its settings, its people or its stored passes, and expect the next call to reflect that. The
 * order therefore matters: sign in first, change the data next, and read the report last.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { applyOverride } from '#domain/schedule/schedule-of-day.ts';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { SorlaReportType } from '#generated/sorla_report';
import type { HallPassReportFilters, HallPassReportFiltersSchema } from '#generated/stats_report';
import { SCHOOL_MORNING } from '../clock.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { statsReportManager } from '../reports/stats-report-manager.ts';
import { mayReadPastReport, pastReports } from '../scheduled-reports/past-reports.ts';
import { timetable } from '../schedules/timetable.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { statsCalls } from '../stats/stats-calls.ts';
import { testPlatform } from '../test-platform.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { archiveCalls } from './archive-calls.ts';
import { hallPassManager } from './hall-pass-manager.ts';
import './hall-pass-reports.ts';
import { pastPasses } from './past-passes.ts';
import { setUpCalls } from './set-up-calls.ts';

/**
 * The init shape accepts either a finished message or a plain object. Without the message type,
 * filters can be spread and combined, as the filter and paging tests do.
 */
type Filters = Exclude<MessageInitShape<typeof HallPassReportFiltersSchema>, HallPassReportFilters>;

/**
 * Months count from 0 in a Date, so these are Monday 4 May and Friday 8 May 2026. The end date is
 * the midnight at which the Friday begins, yet the first test expects passes from that Friday, so
 * the end date includes its whole day.
 */
const lastWeek = {
  startDate: toDateTime(new Date(2026, 4, 4)),
  endDate: toDateTime(new Date(2026, 4, 8)),
};

/**
 * The clients share one transport and so one platform: what one of them creates, renames or
 * archives shows up in what the others read. The school is returned for tests that must reach
 * behind the services.
 */
function signInAs(caller: string) {
  const services = [statsReportManager, statsCalls, archiveCalls, hallPassManager, setUpCalls];
  const { school, transport } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  const client = createClient(StatsReportManager, transport);
  // Last week applies only if the filters are undefined. Filters that are given replace it
  // completely, so an empty object asks for passes without any limit of dates. The sort field is
  // left out of the request unless a test passes one.
  const get = (reportType: string, hallPassFilters: Filters = lastWeek, sortBy?: object) =>
    client.getReport({ reportType, hallPassFilters, ...(sortBy && { sortBy }) });
  return {
    school,
    get,
    passes: createClient(HallPassManager, transport),
    stats: createClient(SorlaManager, transport),
    // Rows of another kind are dropped here, which also narrows the type to hall passes.
    history: async (filters?: Filters, sortBy?: object) =>
      (await get('hall_pass_history', filters, sortBy)).info.flatMap(({ info }) =>
        info.case === 'editableHallPass' ? info.value.hallPass! : [],
      ),
    // Joins the streamed chunks into one text. A message that carries no chunk adds nothing, so an
    // export that delivers no file yields an empty text.
    exportHistory: async (hallPassFilters: Filters) => {
      let text = '';
      const decoder = new TextDecoder();
      const chunks = client.exportReport({ reportType: 'hall_pass_history', hallPassFilters });
      for await (const { info } of chunks) {
        // A character of several bytes may be split between two chunks. In stream mode the decoder
        // keeps the incomplete bytes until the next call instead of replacing them.
        if (info.case === 'chunk') text += decoder.decode(info.value, { stream: true });
      }
      return text;
    },
  };
}

it('gives the same figures in every report, the export and the statistics', async () => {
  const { get, history, exportHistory, stats } = signInAs('helen-marchetti');
  const passes = await history();
  const granted = passes.filter(({ approvalDate }) => approvalDate).length;
  expect(new Set(passes.map(pass => pass.startDateTime!.day))).toEqual(new Set([4, 5, 6, 7, 8]));
  // Some passes must lack an approval. Otherwise the checks below could not tell a count of
  // granted passes from a count of all rows.
  expect(granted).toBeLessThan(passes.length);

  for (const type of ['summary', 'types', 'student', 'staff']) {
    const counts = (await get(`hall_pass_${type}`)).info.map(({ info }) => {
      // An unexpected kind of row gives NaN, which spoils the sum and so fails the test instead of
      // being skipped.
      if (info.case === 'hpSummary') return info.value.totalPasses;
      return info.case === 'hpPerson' ? info.value.stats!.totalPasses : NaN;
    });
    // The report type stands on both sides so that a failure shows which report is wrong.
    expect([type, counts.reduce((sum, count) => sum + count)]).toEqual([type, granted]);
  }
  const lines = (await exportHistory(lastWeek)).trim().split('\r\n');
  // The additional line is the header.
  expect(lines).toHaveLength(passes.length + 1);

  // This message counts months from 1, so May is 5 here but 4 in the Date above.
  const days = {
    startDate: { year: 2026, month: 5, day: 4 },
    endDate: { year: 2026, month: 5, day: 8 },
  };
  expect((await stats.getSorlaStatsForPerson(days)).hallPassCount).toBe(granted);
  const { data } = await stats.getSorlaReport({ ...lastWeek, type: SorlaReportType.HALL_PASS });
  // The chart has one point for each of the five days, and their values add up to the granted
  // passes.
  expect([data.length, data.reduce((sum, { value }) => sum + value, 0)]).toEqual([5, granted]);
  expect((await stats.getSorlaReportSummary(lastWeek)).hallPassCount).toBe(granted);
});

it('exports the class of a later pass as the history shows it', async () => {
  const { school, passes, history, exportHistory } = signInAs('helen-marchetti');
  const start = new Date(2026, 4, 12, 13);
  const [issuedTo, startDateTime] = [['mei-tanaka'], toDateTime(start)];
  await passes.createHallPass({ hallPassTypeId: 1, personHashIssuedTo: issuedTo, startDateTime });
  const data = timetable(school);
  const earlyDismissal = { id: 2, date: start, termId: 2, isOverride: true };
  // The day's schedule changes only after the pass exists, so the history and the export must
  // still agree on its period after the change.
  data.bellSchedules = applyOverride(data.bellSchedules, earlyDismissal);
  const filters = { issuedTo, startDate: startDateTime };
  const [later] = await history(filters);
  // The first line is the header, so the pass is in the second.
  const [, row] = (await exportHistory(filters)).split('\r\n');
  // Column 10, counted from 0, is the period. The row is merely split at commas, so its quotes
  // remain, and a comma within an earlier field would shift the index.
  expect([later!.currentClass!.period, row!.split(',')[10]]).toEqual(['7', '"7"']);
});

it('returns exactly the passes that each filter asks for', async () => {
  const { school, history } = signInAs('helen-marchetti');
  const since = { startDate: toDateTime(new Date(2026, 3, 27)) };
  const all = await history(since);
  const [list] = userLists(school);
  // Each case pairs a filter with a condition that picks the same passes from the unfiltered
  // history, so the expected result does not depend on the filter's own code.
  const cases: [Filters, (pass: (typeof all)[number]) => unknown][] = [
    [{ passType: [2, 3] }, ({ typeId }) => typeId === 2 || typeId === 3],
    [{ studentCreated: 'student' }, pass => pass.studentCreated],
    [{ studentCreated: 'staff' }, pass => !pass.studentCreated],
    [{ issuedTo: ['zuri-kamau'] }, pass => pass.recipientPersonView!.personHash === 'zuri-kamau'],
    [{ issuedBy: ['dele-adeyemi'] }, pass => pass.authorPersonView!.personHash === 'dele-adeyemi'],
    [{ grade: ['7'] }, pass => pass.recipientPersonView!.grade === '7'],
    [
      { user: [list!.id] },
      pass => list!.memberHashes.includes(pass.recipientPersonView!.personHash),
    ],
    [{ status: ['Denied'] }, pass => pass.deniedByPerson],
    [{ deniedBy: [2] }, pass => pass.deniedByError === 2],
  ];
  for (const [filters, isWanted] of cases) {
    const wanted = all.filter(isWanted).map(({ id }) => id);
    // A filter for which the data has no match would pass by returning nothing, so each case must
    // have at least one.
    expect(wanted).not.toEqual([]);
    // Comparing arrays also checks that filtering keeps the order of the rows.
    expect((await history({ ...since, ...filters })).map(({ id }) => id)).toEqual(wanted);
  }
});

// Pass 3 is the seeded library pass of this student. It has no end of its own and so lasts 480
// minutes from seeding. An archived pass counts as taken back only once it is over, which is why
// the dashboard keeps it.
it('archives a pass from the reports, and leaves it on the dashboard', async () => {
  const { history, passes } = signInAs('helen-marchetti');
  const isReported = async () =>
    (await history({ issuedTo: ['zuri-kamau'] })).some(({ id }) => id === 3);
  expect(await isReported()).toBe(true);
  await passes.archiveHallPass({ ids: [3] });
  expect(await isReported()).toBe(false);
  const { items } = await passes.getHallPasses({ includeActive: true });
  expect(items.map(({ item }) => item!.hallPass!.id)).toContain(3);
});

it('sorts all rows before it pages them, and counts all pages', async () => {
  const { get, history } = signInAs('helen-marchetti');
  const sortBy = { column: 'name', direction: 'desc' };
  const all = await history(lastWeek, sortBy);
  const names = all.map(pass => pass.recipientPersonView!.displayName);
  // Swapping the arguments makes the order descending, and toSorted leaves the received names as
  // they were for the comparison.
  expect(names).toEqual(names.toSorted((a, b) => b.localeCompare(a, 'en')));

  const page = { ...lastWeek, offset: 100, limit: 100 };
  // Offset 100 with limit 100 means rows 100 to 199 of the whole sorted list. Sorting within a
  // page would give other rows.
  expect(await history(page, sortBy)).toEqual(all.slice(100, 200));
  // The page token carries the number of rows on all pages, not a position.
  expect((await get('hall_pass_history', page)).pageToken).toBe(all.length);
});

type Session = ReturnType<typeof signInAs>;
// The first two entries of each case fill the test's title, and the third makes the call that must
// be refused.
it.each<[string, string, (session: Session) => Promise<unknown>]>([
  ['theo-lindqvist', 'reads a report', ({ history }) => history()],
  ['clara-whitlock', 'reads a report', ({ history }) => history()],
  ['clara-whitlock', 'exports a report', ({ exportHistory }) => exportHistory({})],
  ['clara-whitlock', 'archives a pass', ({ passes }) => passes.archiveHallPass({ ids: [1] })],
  [
    'theo-lindqvist',
    "reads a classmate's figures",
    ({ stats }) => stats.getStatsForStudent({ studentHash: 'zuri-kamau' }),
  ],
  [
    'helen-marchetti',
    "reads another Sorla's figures",
    ({ stats, school }) =>
      stats.getSorlaReportSummary({ sorlaHash: school.region.schools[1]!.hash }),
  ],
])('refuses %s, who %s', async (caller, _, call) => {
  const session = signInAs(caller);
  // This setting is what shuts the teacher out: the next test turns it on, and the same teacher
  // can read the history.
  sorlaSettings(session.school).settings.PASS_STAFF_VIEW_REPORTS = false;
  await expect(call(session)).rejects.toMatchObject({ code: Code.PermissionDenied });
});

it('narrows the reports to the passes and people that the caller may see', async () => {
  const teacher = signInAs('clara-whitlock');
  sorlaSettings(teacher.school).settings.PASS_STAFF_VIEW_REPORTS = true;
  const authors = (await teacher.history()).map(pass => pass.authorPersonView!.personHash);
  expect(new Set(authors)).toEqual(new Set(['clara-whitlock']));

  const { school, history } = signInAs('bettina-krause');
  const permissionOverrides = { [Permission.HALL_PASS_VIEW_REPORTS]: true };
  // The person is replaced by a copy after signing in, and the permission must still count for the
  // next call.
  school.people.set('bettina-krause', {
    ...school.people.get('bettina-krause')!,
    permissionOverrides,
  });
  const groupsOf = (hash: string) => school.people.get(hash)!.parentGroup!;
  const seen = (await history()).flatMap(pass => groupsOf(pass.recipientPersonView!.personHash));
  // The groups of all recipients together must be exactly the caller's own, neither more nor
  // fewer.
  expect(new Set(seen)).toEqual(new Set(groupsOf('bettina-krause')));

  expect(await signInAs('robin-vale').history()).not.toEqual([]);
});

it('answers an export of more than 20,000 rows with a notification instead of a file', async () => {
  const { school, exportHistory } = signInAs('helen-marchetti');
  const passes = pastPasses(school);
  // Copies up to 5000 passes per round into the stored list itself until it exceeds 20,000; 3000
  // passes would grow to 6000, 11,000, 16,000 and 21,000. The slice limits how many arguments one
  // push receives. The list must not start empty, or the loop would never end.
  while (passes.length <= 20_000) passes.push(...passes.slice(0, 5000));

  expect(await exportHistory({})).toBe('');
  const stored = pastReports(school).all.at(-1)!;
  const [notification] = notificationsOf(school, 'helen-marchetti');
  expect(JSON.parse(notification!.metadata)).toMatchObject({ id: stored.id, status: 1 });
  // The stored report holds the complete table, not one cut off at the limit.
  expect(stored.file!().table.length).toBeGreaterThan(20_001);

  const owner = school.people.get('helen-marchetti')!;
  expect(mayReadPastReport(school, owner, stored)).toBe(true);
  // The same person is refused in another role, so having requested the report is not enough.
  expect(mayReadPastReport(school, { ...owner, role: 'PARENT' }, stored)).toBe(false);
});

it('names a type as it is now, and a deleted one as it was', async () => {
  const { get, passes } = signInAs('helen-marchetti');
  // The report puts the types with the longest time first, so the names are sorted by ID to
  // compare them by position.
  const names = async () =>
    (await get('hall_pass_types')).info
      .flatMap(({ info }) => (info.case === 'hpSummary' ? info.value : []))
      .sort((a, b) => a.typeId - b.typeId)
      .map(({ typeName }) => typeName);
  const before = await names();
  expect(before.slice(0, 2)).toEqual(['Restroom', 'Health office']);
  const { hallPassType: types } = await passes.getSorlaHallPassTypes({});
  // Sends the whole type with only its name changed, so that its other fields keep their values.
  const rename = (typeId: number, name: string) =>
    passes.updateHallPassType({
      hallPassType: { ...types.find(({ id }) => id === typeId)!, name },
    });
  await rename(1, 'Bathroom');
  await rename(2, 'Nurse');
  // Deleted after its renaming, so the report must show the last name and not the first.
  await passes.deleteHallPassType({ typeId: 2 });
  expect(await names()).toEqual(['Bathroom', 'Nurse', ...before.slice(2)]);
});
