import { ReportType } from './report-type.ts';

/** The reports that the backend can deliver on a schedule. */
export const SCHEDULABLE_REPORT_TYPES: readonly ReportType[] = [
  ReportType.HALL_PASS_HISTORY,
  ReportType.HALL_PASS_OVERDUE,
  ReportType.HALL_PASS_STAFF,
  ReportType.HALL_PASS_STUDENT,
  ReportType.HALL_PASS_TYPES,
  ReportType.PBIS_HISTORY,
  ReportType.PBIS_CONS_HISTORY,
  ReportType.PBIS_CONS_OVERDUE,
  ReportType.PBIS_TARDY,
  ReportType.CHECKIN_HISTORY,
  ReportType.CHECKIN_TARDY,
  ReportType.FLEX_PERIOD_REGISTERED,
  ReportType.FLEX_PERIOD_UNREGISTERED,
  ReportType.FLEX_ACTIVITIES,
  ReportType.FLEX_STUDENTS,
  ReportType.FLEX_STAFF,
];
