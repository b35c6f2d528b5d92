/*
 * Takes its values from `ReportType`, so a scheduled report has the same key as the report itself,
 * even where the names differ, as in `PBIS_OVERDUE_CONS`. The order of the entries carries
 * meaning, since `Object.values` follows it. `SCHEDULABLE_REPORT_TYPES` holds the same reports in
 * another order.
 */
import type { ValueOf } from '../type/value-of.ts';
import { ReportType } from './report-type.ts';

/** The reports that the backend can deliver on a schedule, in the order in which they are offered. */
export const ScheduledReportType = {
  PBIS_HISTORY: ReportType.PBIS_HISTORY,
  PBIS_CONS_HISTORY: ReportType.PBIS_CONS_HISTORY,
  PBIS_TARDY: ReportType.PBIS_TARDY,
  CHECKIN_HISTORY: ReportType.CHECKIN_HISTORY,
  CHECKIN_TARDY: ReportType.CHECKIN_TARDY,
  HALL_PASS_HISTORY: ReportType.HALL_PASS_HISTORY,
  HALL_PASS_OVERDUE: ReportType.HALL_PASS_OVERDUE,
  HALL_PASS_STAFF: ReportType.HALL_PASS_STAFF,
  HALL_PASS_STUDENT: ReportType.HALL_PASS_STUDENT,
  HALL_PASS_TYPES: ReportType.HALL_PASS_TYPES,
  PBIS_OVERDUE_CONS: ReportType.PBIS_CONS_OVERDUE,
  FLEX_PERIOD_UNREGISTERED: ReportType.FLEX_PERIOD_UNREGISTERED,
  FLEX_PERIOD_REGISTERED: ReportType.FLEX_PERIOD_REGISTERED,
  FLEX_ACTIVITIES: ReportType.FLEX_ACTIVITIES,
  FLEX_STUDENTS: ReportType.FLEX_STUDENTS,
  FLEX_STAFF: ReportType.FLEX_STAFF,
} as const;
export type ScheduledReportType = ValueOf<typeof ScheduledReportType>;
