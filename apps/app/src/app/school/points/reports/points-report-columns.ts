/*
 * Describes the columns of the five points reports. Small builders set the options that columns
 * have in common, and a table overrides single options by spreading a column and adding properties
 * after it. The person columns are built once from `issuedTo` and reused in the summary, the
 * history and the redemptions. The table factories read the finished lists from
 * `PointsReportColumns`.
 */
import { countColumn, personColumns } from '#app/shared/reports/report-columns.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { PointsReportColumn as Column } from '#domain/points/points-report-column.ts';
import { pointsHistoryLabel } from '#domain/points/points-history-type.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import type {
  PointsHistoryItem,
  PointsRedeemedItem,
  PointsSummaryItem,
  RewardRedeemedItem,
  TeamPointsSummaryItem,
} from '#generated/points';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { PmReportsColumnMessages as Header } from './pm-reports-messages.ts';

/**
 * Both kinds of row have points and a date, so one definition of those columns serves both tables.
 */
type Dated = PointsHistoryItem | PointsRedeemedItem;

/**
 * Typed for the union of the row types, so the same column objects fit each table that shows a
 * person.
 */
const person = personColumns<Dated | PointsSummaryItem>(({ issuedTo }) => issuedTo);
/**
 * The history takes only the accessor from this column and gives it its own key and heading.
 */
const issuer = personColumns<PointsHistoryItem>(({ issuedBy }) => issuedBy).name;
/**
 * A copy, so that the lower priority does not change the shared `person` columns.
 */
const studentId = { ...person.studentId, priority: 'low' } as const;
const grade = { ...person.grade, priority: 'low' } as const;
const PERSON = [person.name, studentId, person.role, grade];

/**
 * The accessor may return undefined, for example for a row without a team.
 */
const text = <Row>(
  key: string,
  header: string,
  accessorFn: (row: Row) => string | undefined,
): ColumnInfo<Row> => ({ key, header, accessorFn, sort: true, tooltip: true });

/**
 * The spread comes first, so the width and the summary flag win over anything `countColumn` sets.
 */
const wideCount = <Row>(
  key: string,
  header: string,
  accessorFn: (row: Row) => number,
): ColumnInfo<Row> => ({
  ...countColumn(key, header, accessorFn),
  customWidth: 148,
  isSummary: true,
});

/**
 * Narrower than the columns of `wideCount`, which is why it is built from `countColumn` directly.
 */
const points: ColumnInfo<Dated> = {
  ...countColumn(Column.POINTS, Header.POINTS, row => row.points),
  customWidth: 84,
  isSummary: true,
};
const date: ColumnInfo<Dated> = {
  key: ReportDateColumn.DATE,
  header: Header.DATE,
  type: 'date',
  customWidth: 112,
  sort: true,
  isSummary: true,
  // A row can lack a date. The check then yields undefined and the converter is not called.
  accessorFn: row => row.date && fromDateTime(row.date),
};

const SUMMARY: ColumnInfo<PointsSummaryItem>[] = [
  ...PERSON,
  wideCount(Column.TOTAL_POINTS, Header.TOTAL_POINTS, row => row.totalPoints),
  wideCount(Column.REDEEMED_POINTS, Header.REDEEMED, row => row.redeemedPoints),
  wideCount(Column.REDEEMABLE_POINTS, Header.REDEEMABLE, row => row.redeemablePoints),
];

const TEAMS: ColumnInfo<TeamPointsSummaryItem>[] = [
  { ...text(ReportColumn.NAME, Header.TEAM, ({ team }) => team?.name), isTitle: true },
  wideCount(Column.TOTAL_POINTS, Header.TOTAL_POINTS, row => row.totalPoints),
];

/**
 * Points may have gone to a team, so the first column prefers the team name. The `||` also passes
 * over an empty string: 'Blue' is shown as it is, while '' falls back to the name of the person.
 */
const HISTORY: ColumnInfo<PointsHistoryItem>[] = [
  { ...person.name, accessorFn: row => row.teamName || person.name.accessorFn(row) },
  studentId,
  grade,
  points,
  {
    ...text(ReportColumn.TYPE, Header.TYPE, row => pointsHistoryLabel(row.type)),
    customWidth: 120,
    priority: 'low',
  },
  { ...text(Column.REASON, Header.REASON, row => row.reason), width: 'flex-small' },
  date,
  {
    ...text(ReportColumn.ISSUED_BY, Header.ISSUED_BY, issuer.accessorFn),
    customWidth: 128,
  },
];

const REWARDS: ColumnInfo<RewardRedeemedItem>[] = [
  { ...text(Column.REWARD, Header.REWARD, row => row.name), isTitle: true },
  { ...text(Column.REWARD_ID, Header.REWARD_ID, row => row.id), width: 'medium' },
  wideCount(Column.COUNT, Header.COUNT, row => row.count),
];

/**
 * Starts with the full set of person columns, including the role, which the history leaves out.
 */
const REDEMPTIONS: ColumnInfo<PointsRedeemedItem>[] = [
  ...PERSON,
  {
    ...text(Column.REWARD, Header.REWARD, row => row.reward),
    width: 'flex-small',
    isSummary: true,
  },
  {
    ...text(Column.REWARD_ID, Header.REWARD_ID, row => row.rewardId),
    customWidth: 108,
    priority: 'low',
  },
  points,
  date,
];

export const PointsReportColumns = { SUMMARY, TEAMS, HISTORY, REWARDS, REDEMPTIONS };
