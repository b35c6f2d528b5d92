/*
 * Defines the reports on points and rewards: summaries by person and by team, the history of
 * entries, and two views of redemptions. Each definition is registered when this module is loaded.
 * Its rows function applies the filters and reads the ledger or the redemptions, and the resulting
 * rows then feed both toInfo, which builds the message for the client, and the columns. The
 * people, teams and date range come from one shared filter, so a selection means the same wherever
 * it is used.
 */
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { PointsReportColumn as Column } from '#domain/points/points-report-column.ts';
import { pointsHistoryLabel } from '#domain/points/points-history-type.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { PointsReportFilters } from '#generated/points';
import { groupBy } from '../lists/group-by.ts';
import { displayNameOf } from '../people/person-view.ts';
import { type ReportContext, defineReport } from '../reports/define-report.ts';
import { personColumns } from '../reports/report-columns.ts';
import { isSelected, reportFilter } from '../reports/report-filter.ts';
import type { Person } from '../school.ts';
import { historyItem, historyPerson } from './history-item.ts';
import { rankTeams } from './leaderboards.ts';
import { allEntries } from './ledger.ts';
import { newestFirst, sumPoints } from './points-entry.ts';
import { allRedemptions } from './redemptions.ts';
import { rewards } from './rewards.ts';
import { allTeams } from './teams.ts';

type Context = ReportContext<PointsReportFilters>;

/**
 * Spread into each definition, so all reports here read the same field of filters and need the
 * same permission.
 */
const common = {
  filtersField: 'pointsFilters',
  permissions: [Permission.POINTS_VIEW_REPORTS],
} as const;

/**
 * Records without a person, such as entries for a team, end up together under the key undefined,
 * which no lookup by hash reaches.
 */
const byPerson = <T extends { readonly personHash?: string | undefined }>(records: readonly T[]) =>
  groupBy(records, ({ personHash }) => personHash);

/** The shared filter, with the people limited to the members of the selected teams. */
function pointsFilter(context: Context) {
  const { school, filters } = context;
  const filter = reportFilter(context);
  const teams = allTeams(school).filter(({ id }) => isSelected(filters.teams, id));
  const members = new Set(teams.flatMap(team => team.members));
  // Without selected teams, nobody is removed. A Map allows deleting the current key during
  // iteration, so no copy of the keys is needed.
  for (const hash of filter.people.keys()) {
    if (filters.teams.length && !members.has(hash)) filter.people.delete(hash);
  }
  return { ...filter, teams };
}

/**
 * Supplies the rows for both redemption reports. A reward is shown as it is now, and the one
 * stored with the redemption is used only if it can't be found any more.
 */
function redeemed(context: Context) {
  const { school, filters } = context;
  const { people, isInRange } = pointsFilter(context);
  // The filter on people has to come before the map, which relies on finding a person for every
  // redemption.
  return allRedemptions(school)
    .filter(one => people.has(one.personHash) && isInRange(one.date))
    .filter(({ reward }) => isSelected(filters.reward, reward.id))
    .sort(newestFirst)
    .map(one => ({
      ...one,
      person: people.get(one.personHash)!,
      reward: rewards(school).byId.get(one.reward.id) ?? one.reward,
    }));
}

// The totals are for the selected dates, while the balance is the current one.
defineReport({
  ...common,
  type: ReportType.POINTS_SUMMARY,
  // Groups all records once, so that each person needs only a lookup and not a search through the
  // whole ledger.
  rows(context) {
    const { people, isInRange } = pointsFilter(context);
    const earnedBy = byPerson(allEntries(context.school));
    const spentBy = byPerson(allRedemptions(context.school));
    return [...people.values()]
      .flatMap(person => {
        // Somebody may have earned without spending, or the reverse, so a missing group counts as
        // an empty one.
        const [earned = [], spent = []] = [earnedBy.get(person.hash), spentBy.get(person.hash)];
        // Example: 20 points earned before the range, 10 earned within it and 12 spent within it
        // give a total of 10, 12 redeemed and a balance of 20 + 10 - 12 = 18.
        const earnedThen = earned.filter(({ date }) => isInRange(date));
        const spentThen = spent.filter(({ date }) => isInRange(date));
        // The empty array makes flatMap drop a person without activity in the range, even one who
        // has a balance.
        if (!earnedThen.length && !spentThen.length) return [];
        return {
          person,
          totalPoints: sumPoints(earnedThen),
          redeemedPoints: sumPoints(spentThen),
          redeemablePoints: sumPoints(earned) - sumPoints(spent),
        };
      })
      .sort((a, b) => b.totalPoints - a.totalPoints);
  },
  // The names of the totals in a row are also the field names of the message, so renaming one
  // changes what is sent.
  toInfo: ({ person, ...totals }, school) => ({
    case: 'pointSummary',
    value: { ...totals, issuedTo: historyPerson(school, person) },
  }),
  columns: [
    ...personColumns(({ person }: { person: Person }) => person),
    { key: Column.TOTAL_POINTS, header: 'Total points', value: row => row.totalPoints },
    { key: Column.REDEEMED_POINTS, header: 'Redeemed', value: row => row.redeemedPoints },
    { key: Column.REDEEMABLE_POINTS, header: 'Redeemable', value: row => row.redeemablePoints },
  ],
});

defineReport({
  ...common,
  type: ReportType.POINTS_TEAM_SUMMARY,
  // Entries are limited by date only, because rankTeams picks those of each team and its members.
  // A team with 5 points of its own and members with 3 and 4 gets 12. A person in two teams counts
  // for both, and a team without points still has a row.
  rows(context) {
    const { teams, isInRange } = pointsFilter(context);
    const entries = allEntries(context.school).filter(({ date }) => isInRange(date));
    return rankTeams(teams, entries);
  },
  toInfo: ({ team: { id, name }, points }) => ({
    case: 'pointTeamSummary',
    value: { team: { id, name }, totalPoints: points },
  }),
  columns: [
    { key: ReportColumn.NAME, header: 'Team', value: ({ team }) => team.name },
    { key: Column.TOTAL_POINTS, header: 'Total points', value: ({ points }) => points },
  ],
});

defineReport({
  ...common,
  type: ReportType.POINTS_HISTORY,
  rows(context) {
    const { school, filters } = context;
    const { people, teams, isInRange } = pointsFilter(context);
    // An entry for a team has no recipient, grade or role of a person that could match. Once such
    // a filter is set, the map of team names stays empty and all team entries drop out.
    const asksForPeople = [filters.issuedTo, filters.grade, filters.user].some(one => one.length);
    const teamNames = new Map(asksForPeople ? [] : teams.map(({ id, name }) => [id, name]));
    // An entry has either a team or a person. That is why the hash can be taken as present when
    // there is no teamId.
    return allEntries(school)
      .filter(one => isInRange(one.date) && isSelected(filters.issuedBy, one.issuedBy))
      .filter(one => (one.teamId ? teamNames.has(one.teamId) : people.has(one.personHash!)))
      .sort(newestFirst)
      .map(entry => ({
        entry,
        person: people.get(entry.personHash ?? ''),
        teamName: teamNames.get(entry.teamId ?? 0),
        issuer: school.people.get(entry.issuedBy ?? ''),
      }));
  },
  toInfo: ({ entry }, school) => ({ case: 'pointHistory', value: historyItem(school, entry) }),
  columns: [
    {
      key: ReportColumn.NAME,
      header: 'Name',
      // Entries for people passed the filter only if the person was found, so a row without a
      // person belongs to a team.
      value: ({ person, teamName }) => (person ? displayNameOf(person) : teamName),
    },
    { key: ReportColumn.STUDENT_ID, header: 'ID', value: ({ person }) => person?.studentId },
    {
      key: ReportColumn.ROLE,
      header: 'Role',
      value: ({ person }) => (person ? roleFromType(person.role).name : 'Team'),
    },
    { key: ReportColumn.GRADE, header: 'Grade', value: ({ person }) => person?.grade },
    { key: Column.POINTS, header: 'Points', value: ({ entry }) => entry.points },
    { key: ReportColumn.TYPE, header: 'Type', value: row => pointsHistoryLabel(row.entry.type) },
    { key: Column.REASON, header: 'Reason', value: ({ entry }) => entry.reason },
    { key: ReportDateColumn.DATE, header: 'Date', value: ({ entry }) => entry.date },
    {
      key: ReportColumn.ISSUED_BY,
      header: 'Issued by',
      // Points from the system have no issuer, so this value is then undefined.
      value: ({ issuer }) => issuer && displayNameOf(issuer),
    },
  ],
});

defineReport({
  ...common,
  type: ReportType.POINTS_REWARDS_REDEEMED,
  // Counts redemptions per reward and puts the most popular first. Redemptions of the rewards 4, 7
  // and 4 give a count of 2 for reward 4 and 1 for reward 7. Rewards that nobody redeemed in the
  // range have no row.
  rows: context =>
    [...groupBy(redeemed(context), ({ reward }) => reward.id).values()]
      .map(sold => ({ reward: sold[0]!.reward, count: sold.length }))
      .sort((a, b) => b.count - a.count),
  // The client gets the uuid as the ID, while the filter and the grouping use the numeric ID of
  // the reward.
  toInfo: ({ reward: { name, uuid }, count }) => ({
    case: 'rewardRedeemed',
    value: { id: uuid, name, reward: name, count },
  }),
  columns: [
    { key: Column.REWARD, header: 'Reward', value: ({ reward }) => reward.name },
    { key: Column.REWARD_ID, header: 'Reward ID', value: ({ reward }) => reward.uuid },
    { key: Column.COUNT, header: 'Times redeemed', value: ({ count }) => count },
  ],
});

// Lists each redemption on its own row, newest first, where the previous report only counts them.
defineReport({
  ...common,
  type: ReportType.POINTS_REDEEMED,
  rows: redeemed,
  // Here id is that of the redemption, and the reward is identified separately by its uuid.
  toInfo: ({ id, person, points, reward, date }, school) => ({
    case: 'pointsRedeemed',
    value: {
      id,
      points,
      issuedTo: historyPerson(school, person),
      reward: reward.name,
      rewardId: reward.uuid,
      date: toDateTime(date),
    },
  }),
  columns: [
    ...personColumns(({ person }: { person: Person }) => person),
    { key: Column.REWARD, header: 'Reward', value: ({ reward }) => reward.name },
    { key: Column.REWARD_ID, header: 'Reward ID', value: ({ reward }) => reward.uuid },
    { key: Column.POINTS, header: 'Points', value: ({ points }) => points },
    { key: ReportDateColumn.DATE, header: 'Date', value: ({ date }) => date },
  ],
});
