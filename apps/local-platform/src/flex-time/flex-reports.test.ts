/*
 * Checks the flex time reports against other views of the same data: the counts shown for a
 * period, the history of single registrations, and the rights of different callers. Each test
 * builds its own platform with a fixed time and calls it through real clients. The imports without
 * names are there for their effects, as flex-reports.ts registers its reports when it is loaded.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { ReportType } from '#domain/report/report-type.ts';
import type { FlexActivityStats, FlexReportFilters, FlexStaffStats } from '#generated/stats_report';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { SCHOOL_MORNING } from '../clock.ts';
import { archivePerson } from '../people/archive-person.ts';
import { statsReportManager } from '../reports/stats-report-manager.ts';
import { testPlatform } from '../test-platform.ts';
import { flexStore } from './flex-store.ts';
import { periodCalls } from './period-calls.ts';
import './flex-reports.ts';
import './follow-students.ts';

const { FLEX_ACTIVITIES, FLEX_PERIOD_REGISTERED, FLEX_PERIOD_UNREGISTERED, FLEX_STAFF } =
  ReportType;
/**
 * IDs of periods in the test data. Their state follows from the fixed time in setUp, so the two
 * have to change together.
 */
const [ENDED, RUNNING, COMING] = [501, 502, 503];

function setUp() {
  const { school, transportFor } = testPlatform([periodCalls, statsReportManager], {
    now: SCHOOL_MORNING,
  });
  // Reads a report as the given caller and unwraps the rows, so that tests see only the case and
  // the value of each.
  const report = async (
    reportType: ReportType,
    flexFilters: Omit<Partial<FlexReportFilters>, '$typeName'> = {},
    caller = 'helen-marchetti',
  ) => {
    const client = createClient(StatsReportManager, transportFor(caller));
    const { info } = await client.getReport({ reportType, flexFilters });
    return info.map(one => one.info);
  };
  return {
    school,
    report,
    manager: createClient(FlexTimeManager, transportFor('helen-marchetti')),
  };
}

it.each([ENDED, RUNNING, COMING])('agrees with the counts of period %i', async id => {
  const { report, manager, school } = setUp();
  // Takes the first three registered students of the period, who are archived next. Both the
  // period and the report must then treat archived people alike for the counts to match.
  const registered = [...flexStore(school).registrations.get(id)!.keys()].slice(0, 3);
  for (const hash of registered) archivePerson(school, school.people.get(hash)!);
  const period = await manager.getFlexTimePeriod({ id });
  const sum = (key: 'registered' | 'absentees' | 'checkinCount') =>
    period.activityInstances.reduce((total, one) => total + one[key], 0);
  const count = async (type: ReportType, checkinStatuses: string[] = []) =>
    (await report(type, { periodId: [id], checkinStatuses })).length;

  // Each sum over the activities must equal the number of report rows. Absent, In and Tardy are
  // separate statuses, so the last two together make up the check-ins.
  expect(await count(FLEX_PERIOD_REGISTERED)).toBe(sum('registered'));
  expect(await count(FLEX_PERIOD_REGISTERED, ['Absent'])).toBe(sum('absentees'));
  expect(await count(FLEX_PERIOD_REGISTERED, ['In', 'Tardy'])).toBe(sum('checkinCount'));
  // Takes totalSpaces as the number of students to be placed: with 20 of them and 15 registered, 5
  // rows are expected.
  expect(await count(FLEX_PERIOD_UNREGISTERED)).toBe(period.totalSpaces - sum('registered'));
});

it.each([
  [FLEX_ACTIVITIES, 'activityId'],
  [FLEX_STAFF, 'registererHash'],
] as const)('counts in %s what the history behind it lists', async (type, filter) => {
  const { report } = setUp();
  const periodId = [ENDED];
  const [row] = await report(type, { periodId });
  // The first row is the one with the most check-ins, as both reports sort by them. Only staff
  // rows have the staff field, hence the partial type.
  const { activityId, staff, assigned, registered } = row!.value as Pick<
    FlexActivityStats,
    'activityId' | 'assigned' | 'registered'
  > &
    Partial<Pick<FlexStaffStats, 'staff'>>;
  // The history is filtered by the person for the staff report and by the activity for the other
  // one.
  const key = staff?.personHash ?? activityId;
  const history = await report(FLEX_PERIOD_REGISTERED, { periodId, [filter]: [key] });
  // The history holds both kinds of registration, those made for students and those they made
  // themselves, so the two counts are added.
  expect(history).toHaveLength(assigned + registered);
});

it('lets teachers of own activities read only who still needs a place', async () => {
  const { report } = setUp();
  const as = (type: ReportType, caller: string) => report(type, { periodId: [COMING] }, caller);
  expect((await as(FLEX_PERIOD_UNREGISTERED, 'clara-whitlock')).length).toBeGreaterThan(0);
  // Each pair changes one thing against the allowed call above: first the report, then the caller.
  for (const [type, caller] of [
    [FLEX_PERIOD_REGISTERED, 'clara-whitlock'],
    [FLEX_PERIOD_UNREGISTERED, 'mei-tanaka'],
  ] as const) {
    await expect(as(type, caller)).rejects.toMatchObject({ code: Code.PermissionDenied });
  }
});
