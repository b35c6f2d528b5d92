/*
 * Declares how each flex time report turns its rows into table columns. The person columns come
 * from one shared helper that is told where a row keeps its person, and the statistics reports
 * share a common block of count columns. Entries that start from a helper's column spread it first
 * and then override single properties, so the order within those objects matters. The accessors
 * also format dates, times and names for display.
 */
import { format, isValid } from 'date-fns';
import { countColumn, personColumns } from '#app/shared/reports/report-columns.ts';
import { formatTimeOfDay } from '#domain/date/time-of-day.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { FlexReportColumn as Column } from '#domain/flex-time/flex-report-column.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { parseReportDay } from '#domain/report/report-date-range.ts';
import type {
  FlexActivityStats,
  FlexRegistrationInfo,
  FlexStaffStats,
  FlexStudentsStats,
  FlexUnregisteredInfo,
} from '#generated/stats_report';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { FtmReportHeaders as Header } from './ftm-reports-messages.ts';

/**
 * The kinds of rows that statsColumns can read: each has the assigned, registered, check-in,
 * attendance and total time values.
 */
type Stats = FlexActivityStats | FlexStaffStats | FlexStudentsStats;
type RegistrationColumn = ColumnInfo<FlexRegistrationInfo>;

/**
 * The table below picks single columns from this set, while the students' statistics take the
 * whole set.
 */
const student = personColumns<FlexRegistrationInfo>(row => row.student);
/**
 * The trim removes the space that an empty first or last part leaves: '' and 'Lee' are joined to '
 * Lee' and become 'Lee'.
 */
const fullName = (...names: readonly string[]) => names.join(' ').trim();

/** Shows an unreadable date as it is. */
function periodDay(text: string): Date | string {
  // Parsing can yield an invalid Date, which is still an object and would pass a simple truthiness
  // check, hence isValid.
  const day = parseReportDay(text);
  return isValid(day) ? day : text;
}

/** A column that is hidden first if the table has too little room. */
const detail = (
  key: string,
  header: string,
  accessorFn: NonNullable<RegistrationColumn['accessorFn']>,
): RegistrationColumn => ({ key, header, accessorFn, sort: true, priority: 'low', tooltip: true });

// prettier-ignore
export const REGISTRATION_COLUMNS: readonly RegistrationColumn[] = [
  student.name,
  student.studentId,
  student.role,
  student.grade,
  { key: ReportColumn.STATUS, header: Header.STATUS, type: 'tag', width: 'small', sort: true, isSummary: true, accessorFn: row => row.checkinStatus },
  { key: Column.ACTIVITY, header: Header.ACTIVITY, width: 'flex-medium', sort: true, tooltip: true, isSummary: true, accessorFn: row => row.activityName },
  { key: ReportColumn.PERIOD, header: Header.PERIOD, width: 'flex-small', sort: true, tooltip: true, isSummary: true, accessorFn: row => row.periodName },
  { key: Column.PERIOD_DATE, header: Header.PERIOD_DATE, type: 'date', width: 'medium', sort: true, isSummary: true, accessorFn: row => periodDay(row.periodDate) },
  { key: Column.PERIOD_TIME, header: Header.PERIOD_TIME, width: 'large', priority: 'low', accessorFn: row => `${formatTimeOfDay(row.periodStartTime)} - ${formatTimeOfDay(row.periodEndTime)}` },
  { ...detail(ReportDateColumn.CHECKIN_DATE, Header.CHECKED_IN, row => row.checkInDate && format(fromDateTime(row.checkInDate), 'h:mm aaa')), width: 'small' },
  { ...detail(ReportColumn.TYPE, Header.TYPE, row => row.type), width: 'medium' },
  detail(Column.TEACHER, Header.TEACHER, row => fullName(row.teacherName, row.teacherLastName)),
  detail(Column.LOCATION, Header.LOCATION, row => row.activityLocation),
  detail(Column.REGISTERED_BY, Header.REGISTERED_BY, row => fullName(row.registererFirstName, row.registererLastName)),
  { ...detail(Column.REGISTERED_DATE, Header.REGISTERED_DATE, row => row.registeredDate && fromDateTime(row.registeredDate)), type: 'date' },
  detail(ReportColumn.NOTE, Header.NOTE, row => row.note),
];

/**
 * These rows carry the person's values directly instead of in a nested person, so the helper gets
 * no person. Only its headers and layout are used, and every column below must bring its own
 * accessor after the spread, or it would read from undefined.
 */
const unregistered = personColumns<FlexUnregisteredInfo>(() => undefined);
export const UNREGISTERED_COLUMNS: readonly ColumnInfo<FlexUnregisteredInfo>[] = [
  { ...unregistered.name, accessorFn: row => row.name },
  { ...unregistered.studentId, accessorFn: row => row.studentIdNum },
  { ...unregistered.role, accessorFn: row => row.role, badgeFn: row => row.iconUrl },
  { ...unregistered.grade, accessorFn: row => row.grade },
];

/**
 * Is a function rather than a constant because the accessors have to be typed for the row of each
 * report. It returns new column objects on each call, so the reports don't share them.
 */
const statsColumns = <Row extends Stats>(): ColumnInfo<Row>[] => [
  countColumn(Column.ASSIGNED, Header.ASSIGNED, row => row.assigned),
  countColumn(Column.REGISTERED, Header.REGISTERED, row => row.registered),
  countColumn(Column.CHECK_INS, Header.CHECK_INS, row => row.checkIns),
  {
    ...countColumn<Row>(Column.ATTENDANCE, Header.ATTENDANCE, row => row.attendance),
    customWidth: 116,
    isSummary: true,
    // Must stay after the spread to replace the plain number of the count column. An attendance of
    // 95 is shown as "95 %".
    accessorFn: row => `${row.attendance} %`,
  },
  {
    key: Column.TOTAL_TIME,
    header: Header.TOTAL_TIME,
    width: 'medium',
    sort: true,
    // Passes the total time on as it is in the row, without formatting.
    accessorFn: row => row.totalTime,
  },
];

/**
 * The activity is the subject of a row here, so its name is the title column and comes before the
 * counts.
 */
export const ACTIVITY_COLUMNS: readonly ColumnInfo<FlexActivityStats>[] = [
  {
    key: Column.ACTIVITY,
    header: Header.ACTIVITY,
    width: 'flex-medium',
    sort: true,
    isTitle: true,
    accessorFn: row => row.name,
  },
  ...statsColumns<FlexActivityStats>(),
];

/**
 * Object.values keeps the order in which the helper defines its columns, so a column added there
 * also appears here. Late check-ins are counted for students only and therefore stand outside the
 * shared block.
 */
export const STUDENT_COLUMNS: readonly ColumnInfo<FlexStudentsStats>[] = [
  ...Object.values(personColumns<FlexStudentsStats>(row => row.student)),
  ...statsColumns<FlexStudentsStats>(),
  countColumn(Column.TARDY_CHECK_INS, Header.TARDY, row => row.tardyCheckIns),
];

/**
 * Staff rows show just the name and the role from the person columns.
 */
const staff = personColumns<FlexStaffStats>(row => row.staff);
export const STAFF_COLUMNS: readonly ColumnInfo<FlexStaffStats>[] = [
  staff.name,
  staff.role,
  countColumn(Column.ACTIVITIES, Header.ACTIVITIES, row => row.activities),
  ...statsColumns<FlexStaffStats>(),
];
