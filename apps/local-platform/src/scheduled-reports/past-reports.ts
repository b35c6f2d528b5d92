import type { PastReportStatus } from '#domain/report/past-report-status.ts';
import { Permission } from '#domain/role/permission.ts';
import type { FileFolder, StoredFile } from '../hosted/file-folder.ts';
import { type ReportFile, mayReadReport } from '../reports/run-report.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { type ReportScope, isInScope } from './report-scope.ts';
import { seedPastReports } from './seed-past-reports.ts';

/** The result of a scheduled run, or of an export that took too long to stream. */
export interface StoredPastReport extends ReportScope {
  readonly id: number;
  readonly name: string;
  readonly date: Date;
  readonly status: PastReportStatus;
  /** 0 for a long export. */
  readonly scheduledReportId: number;
  /** The report of a long export. */
  readonly exportedType?: string;
  /** The e-mail addresses to which a link to the file was sent. */
  recipients: readonly string[];
  /** Undefined if the report has failed. */
  readonly file?: () => ReportFile;
}

export const pastReports = schoolData(school => {
  // A link to a file doesn't contain its school, so IDs must be unique across schools.
  let lastId = school.id * 100_000;
  const all: StoredPastReport[] = seedPastReports(school).map(report => ({
    ...report,
    id: ++lastId,
  }));
  return {
    all,
    /**
     * The spreadsheets by the ID of their report. Each is created when somebody requests the file.
     */
    workbooks: new Map<string, StoredFile>(),
    add(report: Omit<StoredPastReport, 'id'>): StoredPastReport {
      const stored = { ...report, id: ++lastId };
      all.push(stored);
      return stored;
    },
  };
});

/**
 * People who manage schedules can read all files of their schools. Others can read those that were
 * sent to them or that they requested, the latter as long as they may still read that report.
 */
export function mayReadPastReport(school: School, person: Person, report: StoredPastReport) {
  const { exportedType, ownerHash, recipients } = report;
  const isOwnExport =
    !!exportedType && ownerHash === person.hash && mayReadReport(school, person, exportedType);
  const isRecipient = recipients.some(one => one.toLowerCase() === person.email.toLowerCase());
  return (
    ((isOwnExport || hasPermission(school, person, Permission.SCHEDULED_REPORTS_MANAGE)) &&
      isInScope(school, person, report)) ||
    (isRecipient &&
      hasPermission(school, person, Permission.SCHEDULED_REPORTS_DOWNLOAD_PAST_REPORT))
  );
}

/** The spreadsheets can be opened only with their signed URLs. */
export const pastReportFiles: FileFolder = {
  mayRead: () => false,
  read: (school, [id = '']) => pastReports(school).workbooks.get(id),
};
