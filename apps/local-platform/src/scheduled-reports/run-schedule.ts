import { create } from '@bufbuild/protobuf';
import { PastReportStatus } from '#domain/report/past-report-status.ts';
import { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import { DeliveryType } from '#domain/scheduled-report/scheduled-report-options.ts';
import {
  ScheduledReportFrequency,
  reportWindow,
} from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ScheduledReport } from '#generated/scheduled_report';
import { GetReportRequestSchema } from '#generated/stats_report';
import { reachableAddresses } from '../notifications/is-reachable.ts';
import { type ReportFile, reportFile } from '../reports/run-report.ts';
import type { School } from '../school.ts';
import type { StoredPastReport } from './past-reports.ts';
import { followsScheduleOn } from './run-times.ts';
import type { StoredSchedule } from './scheduled-reports.ts';

/** Addresses with this ending can't exist, so use them for testing failed deliveries. */
const isUnreachable = (address: string) => address.toLowerCase().endsWith('.invalid');

const has = ({ deliveryType }: ScheduledReport, method: DeliveryType) =>
  deliveryType.includes(method);

/** Returns the file of a run at `end`, with the rows of the time that the schedule covers. */
export function fileOf(
  school: School,
  { report, ownerHash, schools }: StoredSchedule,
  end: Date,
  previousRun?: Date,
): ReportFile {
  const { reportType, filters, frequency, behaviorCode } = report;
  // The schedule determines whom the report contains, so an owner can replace a deleted creator.
  const people = [...school.people.values()];
  const creator = school.people.get(ownerHash) ?? people.find(({ role }) => role === 'OWNER')!;
  const request = create(GetReportRequestSchema, { reportType, [filters.case!]: filters.value });
  // An overdue consequence may be of any age.
  const isOverdue = reportType === ScheduledReportType.PBIS_OVERDUE_CONS;
  const file = reportFile(school, creator, request, {
    ...(isOverdue ? { start: new Date(0), end } : reportWindow(frequency, end, previousRun)),
    schools,
    ...(frequency === ScheduledReportFrequency.Periodic && {
      includesDay: day => followsScheduleOn(school, report, day),
    }),
  });
  if (!behaviorCode) return file;
  const [header = [], ...rows] = file.table;
  return {
    ...file,
    table: [[...header, 'Attendance code'], ...rows.map(row => [...row, behaviorCode])],
  };
}

/** Determines the result from the addresses alone, without connecting to anything. */
function deliveryStatus(report: ScheduledReport): PastReportStatus {
  if (has(report, DeliveryType.EMAIL) && report.email.some(isUnreachable)) {
    return PastReportStatus.EmailError;
  }
  const isLost = has(report, DeliveryType.SFTP) && isUnreachable(report.sftpHost);
  return isLost ? PastReportStatus.SftpError : PastReportStatus.Success;
}

/** Runs a schedule as of this time, and returns the result to store. */
export function runSchedule(
  school: School,
  schedule: StoredSchedule,
  date: Date,
  previousRun?: Date,
): Omit<StoredPastReport, 'id'> {
  const { report, ownerHash, schools } = schedule;
  const { id, name, email } = report;
  const run = { name, date, scheduledReportId: id, ownerHash, schools, recipients: [] };
  try {
    const file = fileOf(school, schedule, date, previousRun);
    const recipients = has(report, DeliveryType.EMAIL)
      ? reachableAddresses(school, email, 'report').filter(address => !isUnreachable(address))
      : [];
    return { ...run, recipients, status: deliveryStatus(report), file: () => file };
  } catch (error) {
    console.error(error);
    return { ...run, status: PastReportStatus.ReportGenerationError };
  }
}
