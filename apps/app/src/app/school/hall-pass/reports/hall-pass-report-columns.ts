import { differenceInSeconds } from 'date-fns';
import { countColumn, personColumns } from '#app/shared/reports/report-columns.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { approverOf } from '#domain/hall-pass/approver-of.ts';
import { HallPassReportColumn, passReturnTime } from '#domain/hall-pass/hall-pass-reports.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { formatDuration, formatTotalTime } from '#domain/report/format-total-time.ts';
import type { EditableHallPass, HallPass } from '#generated/hall_pass';
import type { HpsPerson, HpsPersonExpired, HpsSummary } from '#generated/stats_report';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { HpmReportsColumnMessages as Header } from './hpm-reports-messages.ts';

type Totals = Pick<HpsSummary, 'totalPasses' | 'totalTime' | 'totalDenied'>;

function timeColumn<Row>(
  key: string,
  header: string,
  seconds: (row: Row) => number | undefined,
): ColumnInfo<Row> {
  const accessorFn = (row: Row) => formatTotalTime(seconds(row) ?? 0);
  return { key, header, accessorFn, type: 'number', customWidth: 96, sort: true };
}

function totalColumns<Row>(totalsOf: (row: Row) => Totals | undefined): ColumnInfo<Row>[] {
  const { TOTAL_PASSES, TOTAL_TIME, TOTAL_DENIED } = HallPassReportColumn;
  return [
    {
      ...countColumn(TOTAL_PASSES, Header.PASSES, row => totalsOf(row)?.totalPasses),
      isSummary: true,
    },
    {
      ...timeColumn(TOTAL_TIME, Header.PASS_TIME, row => totalsOf(row)?.totalTime),
      isSummary: true,
    },
    countColumn(TOTAL_DENIED, Header.DENIED, row => totalsOf(row)?.totalDenied),
  ];
}

const person = personColumns<HpsPerson | HpsPersonExpired>(({ info }) => info);
const personTotals = totalColumns<HpsPerson>(({ stats }) => stats);
const overridden: ColumnInfo<HpsPerson> = {
  ...countColumn(
    HallPassReportColumn.TOTAL_OVERRIDDEN,
    Header.OVERRIDDEN,
    ({ stats }) => stats?.totalOverridden,
  ),
  customWidth: 112,
};

const TYPES: ColumnInfo<HpsSummary>[] = [
  {
    key: ReportColumn.TYPE,
    header: Header.TYPE,
    sort: true,
    isTitle: true,
    accessorFn: row => row.typeName,
  },
  ...totalColumns<HpsSummary>(row => row),
];

const OVERDUE: ColumnInfo<HpsPersonExpired>[] = [
  person.name,
  person.studentId,
  person.role,
  person.grade,
  ...[
    countColumn<HpsPersonExpired>(
      HallPassReportColumn.LATE_PASSES,
      Header.LATE_PASSES,
      ({ expiredStats }) => expiredStats?.noOfLatePasses,
    ),
    timeColumn<HpsPersonExpired>(
      HallPassReportColumn.LATE_TIME,
      Header.LATE_TIME,
      ({ expiredStats }) => expiredStats?.totalLateTime,
    ),
  ].map(column => ({ ...column, customWidth: 144, isSummary: true })),
];

const ofPass =
  <T>(read: (pass: HallPass) => T) =>
  ({ hallPass }: EditableHallPass) =>
    read(hallPass!);
const startOf = ({ startDateTime }: HallPass) => startDateTime && fromDateTime(startDateTime);
const endOf = (pass: HallPass) => passReturnTime(pass, new Date());

function passTimeOf(pass: HallPass): string | undefined {
  const [start, end] = [startOf(pass), endOf(pass)];
  return start && end && formatDuration(Math.max(0, differenceInSeconds(end, start)));
}

/** A column that is hidden first if the table has too little room. */
const detail = { priority: 'low', width: 'large', sort: true, tooltip: true } as const;

/** In a window of 1440 pixels, the columns up to "Approved by" fit without scrolling. */
const HISTORY_WITH_PERIOD: ColumnInfo<EditableHallPass>[] = [
  personColumns(ofPass(pass => pass.recipientPersonView)).name,
  {
    key: ReportColumn.TYPE,
    header: Header.TYPE,
    customWidth: 144,
    sort: true,
    tooltip: true,
    isSummary: true,
    accessorFn: ofPass(({ typeInfo }) => typeInfo?.name),
    iconFn: ofPass(({ typeInfo: type }) => type && { name: type.bannerHash, color: type.color }),
  },
  {
    key: ReportColumn.STATUS,
    header: Header.STATUS,
    type: 'tag',
    isSummary: true,
    customWidth: 128,
    accessorFn: ofPass(({ status }) => status),
  },
  {
    key: ReportDateColumn.START_DATE,
    header: Header.DATE,
    type: 'date',
    customWidth: 104,
    sort: true,
    isSummary: true,
    accessorFn: ofPass(startOf),
  },
  {
    key: 'startTime',
    header: Header.START_TIME,
    type: 'time',
    customWidth: 76,
    isSummary: true,
    accessorFn: ofPass(startOf),
  },
  {
    key: ReportDateColumn.END_DATE,
    header: Header.END_TIME,
    priority: 'low',
    type: 'time',
    customWidth: 76,
    accessorFn: ofPass(endOf),
  },
  {
    key: HallPassReportColumn.PASS_TIME,
    header: Header.PASS_TIME,
    type: 'number',
    customWidth: 84,
    sort: true,
    accessorFn: ofPass(passTimeOf),
  },
  {
    key: ReportColumn.PERIOD,
    header: Header.PERIOD,
    priority: 'low',
    customWidth: 56,
    accessorFn: ofPass(pass => (pass.currentClasses[0] ?? pass.currentClass)?.period),
  },
  {
    key: ReportColumn.ISSUED_BY,
    header: Header.APPROVED_BY,
    priority: 'low',
    customWidth: 116,
    sort: true,
    tooltip: true,
    accessorFn: ofPass(pass => approverOf(pass)?.displayName),
  },
  {
    ...detail,
    key: HallPassReportColumn.DENIAL_REASON,
    header: Header.DENIED_BY,
    accessorFn: ofPass(pass => pass.deniedByReason || pass.deniedByPerson),
  },
  {
    ...detail,
    key: ReportColumn.NOTE,
    header: Header.NOTE,
    accessorFn: ofPass(({ note }) => note),
  },
  {
    ...detail,
    key: ReportDateColumn.MANUALLY_UPDATED_AT,
    header: Header.EDITED,
    type: 'date',
    customWidth: 108,
    accessorFn: ({ manuallyUpdatedAt }) => manuallyUpdatedAt && fromDateTime(manuallyUpdatedAt),
  },
];

// For tables that stand beside each other, where columns have less room.
const narrow = <Row>(column: ColumnInfo<Row>) => ({
  ...column,
  customWidth: column.customWidth ? 88 : 68,
});
const shortName = { ...person.name, width: 'flex-small' } as const;

export const HallPassReportColumns = {
  STAFF: [person.name, person.role, ...personTotals, overridden],
  STUDENTS: [person.name, person.studentId, person.role, person.grade, ...personTotals, overridden],
  TOP_PEOPLE: [shortName, person.role, ...personTotals.map(narrow)],
  TYPES,
  OVERDUE,
  HISTORY: HISTORY_WITH_PERIOD.filter(({ key }) => key !== ReportColumn.PERIOD),
  HISTORY_WITH_PERIOD,
};
