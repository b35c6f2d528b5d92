import type { ScheduledReport } from '#generated/scheduled_report';
import { schoolData } from '../school.ts';
import { seedSchedules } from './seed-schedules.ts';

export interface StoredSchedule {
  /** Never holds the password, so that no answer can carry it. */
  readonly report: ScheduledReport;
  /** Runs cover the people whom this person may see. */
  readonly creatorHash: string;
  /** For the school's own server. The platform never contacts it. */
  readonly sftpPassword: string;
}

export const scheduledReports = schoolData(school => {
  const schedules = seedSchedules(school);
  return {
    /** By ID. */
    schedules: new Map(schedules.map(one => [one.report.id, one])),
    lastId: schedules.length,
    /** All that was due until then has run. */
    checkedUntil: school.seededAt,
  };
});
