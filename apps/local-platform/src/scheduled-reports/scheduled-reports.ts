import type { ScheduledReport } from '#generated/scheduled_report';
import { schoolData } from '../school.ts';
import type { ReportScope } from './report-scope.ts';
import { seedSchedules } from './seed-schedules.ts';

export interface StoredSchedule extends ReportScope {
  /** Doesn't contain the password, so that no answer can include it. */
  readonly report: ScheduledReport;
  /** The password for the school's own server. The platform never connects to it. */
  readonly sftpPassword: string;
}

export const scheduledReports = schoolData(school => {
  const schedules = seedSchedules(school);
  return {
    /** The schedules by ID. */
    schedules: new Map(schedules.map(one => [one.report.id, one])),
    lastId: schedules.length,
    /** All reports that were due until this time have run. */
    checkedUntil: school.seededAt,
  };
});
