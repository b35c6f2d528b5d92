/*
 * Runs the points calls, reward calls, boards and reports against an in-process test platform,
 * through the same generated clients a real caller would use. Each test signs in as one person
 * with `signInAs`, acts through the clients, and then compares balances or rows taken before and
 * after the action. The clock stands at `SCHOOL_MORNING`, so whatever a test adds falls into
 * today's reports and this month's boards. Some tests also change `school` directly, such as its
 * settings or people, and rely on the next call reading the change.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { PointsManager } from '#generated/services/points_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { SCHOOL_MORNING } from '../clock.ts';
import { statsReportManager } from '../reports/stats-report-manager.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { statsCalls } from '../stats/stats-calls.ts';
import { testPlatform } from '../test-platform.ts';
import { leaderboardCalls, resetPointsCall } from './leaderboard-calls.ts';
import { ledger, recordPoints } from './ledger.ts';
import { pointsCalls } from './points-calls.ts';
import './points-reports.ts';
import { redeemablePoints } from './redemptions.ts';
import { rewardCalls } from './reward-calls.ts';
import { activeTeams, allTeams } from './teams.ts';

const [OWNER, TEACHER, THEO, AMARA] = [
  'helen-marchetti',
  'clara-whitlock',
  'theo-lindqvist',
  'amara-okonkwo',
];
/**
 * IDs of seeded rewards are their positions in the seeded list, starting at 1. The last of the
 * eight is the one that is seeded as inactive.
 */
const [PENCIL, HOODIE, INACTIVE_REWARD] = [1, 7, 8];
const month = { filter: { case: 'month', value: true } } as const;
/**
 * Both ends are the moment at which the test clock stands, so reports cover just what a test adds
 * itself and none of the seeded points, which are at least a day older.
 */
const today = { startDate: toDateTime(SCHOOL_MORNING), endDate: toDateTime(SCHOOL_MORNING) };
/**
 * The angle brackets in the reason show where text is escaped: the history returns them as
 * entities, the report as they were typed.
 */
const gift = { personHash: [THEO], pointValue: 25, reason: 'Tidy <desk>', category: 'Other' };

/**
 * All clients share one transport and therefore one caller. To act as somebody else, a test needs
 * another session.
 */
function signInAs(caller: string) {
  const services = [
    pointsCalls,
    rewardCalls,
    leaderboardCalls,
    resetPointsCall,
    statsCalls,
    statsReportManager,
  ];
  const { school, transport } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  const reports = createClient(StatsReportManager, transport);
  return {
    school,
    reports,
    points: createClient(PointsManager, transport),
    sorla: createClient(SorlaManager, transport),
    // Unwraps the rows, so that tests can compare plain values. Filters given here override those
    // for today.
    report: async (reportType: string, filters: object = {}) =>
      (await reports.getReport({ reportType, pointsFilters: { ...today, ...filters } })).info.map(
        ({ info }) => info.value,
      ),
  };
}
type Session = ReturnType<typeof signInAs>;

it('shows given points in total, history, boards and reports until they are archived', async () => {
  const { school, points, report, sorla } = signInAs(OWNER);
  // The person is a member of this team, so points given to the person also count for the team.
  const team = activeTeams(school)[0]!;
  const personHash = team.members[0]!;
  // Asks the server anew each time, so the same function serves for the state before and after a
  // change.
  const standing = async () => ({
    total: (await points.getProfilePointsSummary({ personHash })).totalPoints,
    team: (await points.teamLeaderboard(month)).items.find(({ id }) => id === team.id)!.points,
    school: (await points.personLeaderboard(month)).totalPoints,
  });
  const before = await standing();

  // Naming a person twice in one call gives the points once: the total below rises by 25, not by
  // 50.
  await points.addPoints({ ...gift, personHash: [personHash, personHash] });
  // Points taken from a team belong to no person. They lower the team and the school to 25 - 5 =
  // 20, but leave the member's total at 25.
  await points.removePoints({ teamId: team.id, pointValue: 5, reason: 'Noise' });
  expect(await standing()).toEqual({
    total: before.total + 25,
    team: before.team + 20,
    school: before.school + 20,
  });
  const { history } = await points.getProfilePointsHistory({ personHash, limit: 1 });
  expect(history).toMatchObject([{ points: 25, reason: 'Tidy &lt;desk&gt;' }]);
  // The newest entry comes first, so the removal precedes the gift although it was made second.
  expect(await report('points_history')).toMatchObject([
    { points: -5, teamName: team.name },
    { points: 25, reason: 'Tidy <desk>' },
  ]);
  // Filtering by person drops the team's removal, which has no person.
  expect(await report('points_history', { issuedTo: [personHash] })).toHaveLength(1);
  // The summary by person ignores the team's -5, while the summary by team below combines both
  // entries.
  expect(await report('points_summary')).toMatchObject([{ totalPoints: 25 }]);
  expect(await report('points_team_summary', { teams: [team.id] })).toMatchObject([
    { totalPoints: 20 },
  ]);

  // The statistics count entries with and without a person, which again makes 25 - 5 = 20.
  const day = toDateTime(SCHOOL_MORNING);
  const { pointCount } = await sorla.getSorlaStatsForPerson({ startDate: day, endDate: day });
  expect(pointCount).toBe(20);

  // Archiving takes the entry out of the sums, so the total returns exactly to where it started.
  await points.archivePointAction({ ids: [history[0]!.id] });
  expect((await standing()).total).toBe(before.total);
});

it('sells each unit, keeps the record of a deleted reward, and refunds on archiving', async () => {
  const { school, points, report } = signInAs(OWNER);
  const balance = redeemablePoints(school, THEO);
  // Without an ID this counts as a new reward, and without a unique ID the server picks a free
  // one.
  const sent = { name: 'Badge', pointCost: 3, active: true };
  const { id, uuid } = (await points.upsertPointReward({ pointReward: sent })).pointReward!;
  expect(uuid).toMatch(/^.{1,10}$/);
  // Sending the unique ID but no ID asks for a second reward with the same unique ID, which is
  // refused. It isn't taken as an edit of the first.
  await expect(points.upsertPointReward({ pointReward: { ...sent, uuid } })).rejects.toMatchObject({
    code: Code.AlreadyExists,
  });

  // The same ID twice buys two units, 2 × 3 = 6 points, and creates two redemptions.
  await points.redeemPoints({ personHash: THEO, points: 6, pointRewardIds: [id, id] });
  await points.deletePointReward({ id });
  expect(redeemablePoints(school, THEO)).toBe(balance - 6);
  // The name is still known after the deletion because each redemption holds the reward itself,
  // not just its ID.
  expect(await report('points_rewards')).toMatchObject([{ name: 'Badge', count: 2 }]);

  const [sale] = (await report('points_redeemed')) as { id: number }[];
  // Archives one of the two sales, so 3 of the 6 points come back.
  await points.archivePointRedemption({ ids: [sale!.id] });
  expect(redeemablePoints(school, THEO)).toBe(balance - 3);
});

// Each row breaks one condition of a sale and keeps the others plausible. The unknown reward comes
// with the price of the pencil alone, 10, so only the number of items found gives it away. Three
// hoodies at 400 do cost 1200, so the sum is right and the balance decides.
it.each([
  ['another sum', 1, [PENCIL], true],
  ['an inactive reward', 150, [INACTIVE_REWARD], true],
  ['an unknown reward', 10, [PENCIL, 999], true],
  ['an empty cart', 0, [], true],
  ['too small a balance', 1200, [HOODIE, HOODIE, HOODIE], true],
  ['a closed store', 10, [PENCIL], false],
])('sells nothing for %s', async (_, price, pointRewardIds, isOpen) => {
  const { school, points } = signInAs(OWNER);
  // Adds more than the 10 or 150 points that the cheaper carts cost, so that a small balance isn't
  // what those rows test.
  await points.addPoints({ ...gift, pointValue: 200 });
  Object.assign(sorlaSettings(school).settings, { PM_REWARDS_STORE: isOpen });
  const balance = redeemablePoints(school, THEO);
  const { success } = await points.redeemPoints({
    personHash: THEO,
    points: price,
    pointRewardIds,
  });
  // A refused sale is a normal answer with `success` false, not an error, and it leaves the
  // balance alone.
  expect([success, redeemablePoints(school, THEO)]).toEqual([false, balance]);
});

const { InvalidArgument, NotFound, PermissionDenied } = Code;

// Each row has a title, the caller, the expected error code and the attempt. The attempt is a
// function because the session it needs exists only once the test runs.
it.each<[string, string, Code, (session: Session) => Promise<unknown>]>([
  [
    'removing a negative amount',
    TEACHER,
    InvalidArgument,
    s => s.points.removePoints({ ...gift, pointValue: -5 }),
  ],
  [
    'an amount that would overflow totals',
    TEACHER,
    InvalidArgument,
    s => s.points.addPoints({ ...gift, pointValue: 2e9 }),
  ],
  [
    'an inactive team',
    TEACHER,
    NotFound,
    s => s.points.addPoints({ ...gift, personHash: [], teamId: allTeams(s.school).at(-1)!.id }),
  ],
  [
    'a teacher who archives',
    TEACHER,
    PermissionDenied,
    s => s.points.archivePointAction({ ids: [1] }),
  ],
  ['a teacher who resets', TEACHER, PermissionDenied, s => s.points.resetSorlaPointsHistory({})],
  ['a teacher who reads reports', TEACHER, PermissionDenied, s => s.report('points_history')],
  ['a student who gives points', THEO, PermissionDenied, s => s.points.addPoints(gift)],
  [
    'a student who redeems',
    THEO,
    PermissionDenied,
    s => s.points.redeemPoints({ personHash: THEO }),
  ],
  [
    "a student who reads another's history",
    THEO,
    PermissionDenied,
    s => s.points.getProfilePointsHistory({ personHash: AMARA }),
  ],
  [
    'a teacher once the setting is off',
    TEACHER,
    PermissionDenied,
    s => {
      // The setting changes after signing in, so the call has to look it up when it is made.
      Object.assign(sorlaSettings(s.school).settings, { FEATURE_TRACKING_TEACHER_POINTS: false });
      return s.points.addPoints(gift);
    },
  ],
])('refuses %s', async (_, caller, code, attempt) => {
  const session = signInAs(caller);
  // Takes the number now. Keeping the map instead would compare it with itself later.
  const { size } = ledger(session.school).entries;
  await expect(attempt(session)).rejects.toMatchObject({ code });
  expect(ledger(session.school).entries.size).toBe(size);
});

it('gives points to the others when somebody has left', async () => {
  const { school, points } = signInAs(TEACHER);
  // Stores a changed copy of the person instead of altering the object.
  school.people.set(AMARA, { ...school.people.get(AMARA)!, isArchived: true });
  const before = [THEO, AMARA].map(hash => redeemablePoints(school, hash));
  const answer = await points.addPoints({ ...gift, personHash: [AMARA, THEO, 'x'] });
  // The archived person and the unknown hash are reported in the order in which they were sent,
  // and don't stop the gift to the third.
  expect(answer.gonePeopleHashes).toEqual([AMARA, 'x']);
  const after = [THEO, AMARA].map(hash => redeemablePoints(school, hash));
  expect(after).toEqual([before[0]! + gift.pointValue, before[1]]);
});

it('gives students no ID numbers, and only the total of a board that is off', async () => {
  const { school, points } = signInAs(THEO);
  const { items, totalPoints } = await points.personLeaderboard(month);
  expect(items.length).toBeGreaterThan(100);
  // Expects an empty list, so that a failure shows the offending rows.
  expect(items.filter(({ person }) => person!.studentId || person!.archived)).toEqual([]);

  Object.assign(sorlaSettings(school).settings, { PBIS_INDIVIDUAL_POINTS: false });
  // The total must equal the one from before the setting changed, although the rows are gone.
  expect(await points.personLeaderboard(month)).toMatchObject({ totalPoints, items: [] });
  let exported = '';
  // The export arrives as a stream, in which only the `chunk` messages carry text of the file.
  for await (const { info } of points.exportLeaderboard(month)) {
    if (info.case === 'chunk') exported += new TextDecoder().decode(info.value);
  }
  // With the board off, the header row is all that is left.
  expect(exported.trim()).toBe('"Name","Teams","Points"');
});

it('takes archived people off the leaderboard', async () => {
  const { school, points } = signInAs(OWNER);
  const theirRow = async () =>
    (await points.personLeaderboard(month)).items.filter(one => one.person!.personHash === THEO);
  expect(await theirRow()).toHaveLength(1);
  school.people.set(THEO, { ...school.people.get(THEO)!, isArchived: true });
  expect(await theirRow()).toEqual([]);
});

it('keeps balances when the boards are reset, and clears them with the history', async () => {
  const { school, points, sorla } = signInAs(OWNER);
  await points.addPoints(gift);
  const balance = redeemablePoints(school, THEO);
  // This reset restarts the boards but keeps the entries. The first gift therefore stays in the
  // balance while the board shows only the second, 25.
  await sorla.resetPoints({});
  await points.addPoints(gift);
  expect(await points.personLeaderboard(month)).toMatchObject({
    totalPoints: 25,
    items: [{ points: 25 }],
  });
  expect(redeemablePoints(school, THEO)).toBe(balance + 25);

  await points.resetSorlaPointsHistory({});
  // Lists everyone whose balance isn't zero. Negative balances count too, so redemptions mustn't
  // outlive the earned points.
  expect([...school.people.keys()].filter(hash => redeemablePoints(school, hash))).toEqual([]);
});

it('answers a sorted page out of 50,000 entries within 300 ms', async () => {
  const { school, reports } = signInAs(OWNER);
  const hashes = [...school.people.keys()];
  // Starts from the number of seeded entries and fills up to 50,000, giving the points to everyone
  // in turn.
  for (let count = ledger(school).entries.size; count < 50_000; count++) {
    recordPoints(school, {
      personHash: hashes[count % hashes.length]!,
      type: 'PRAISE',
      points: 1,
      reason: 'Kind',
    });
  }
  // Measures processor time, so that a busy machine doesn't make the test fail.
  const start = process.threadCpuUsage();
  const { info, pageToken } = await reports.getReport({
    reportType: 'points_history',
    pointsFilters: { limit: 100 },
    sortBy: { column: 'name', direction: 'asc' },
  });
  // The usage is in microseconds, so dividing by 1000 gives milliseconds.
  expect(process.threadCpuUsage(start).user / 1000).toBeLessThan(300);
  expect([info.length, pageToken]).toEqual([100, 50_000]);
});
