import type { PastReportStatus } from '#domain/report';
import { schoolData } from '../school.ts';
import type { ReportFile } from './run-report.ts';

/** The result of a scheduled run, or of an export that was too long to stream. */
export interface StoredPastReport {
  readonly id: number;
  readonly name: string;
  readonly date: Date;
  readonly status: PastReportStatus;
  /** 0 for a long export. */
  readonly scheduledReportId: number;
  /** The person whose rights decided which rows the file has. */
  readonly ownerHash: string;
  readonly file: ReportFile | undefined;
}

export const pastReports = schoolData(() => {
  const all: StoredPastReport[] = [];
  return {
    all,
    add(report: Omit<StoredPastReport, 'id'>): StoredPastReport {
      const stored = { ...report, id: all.length + 1 };
      all.push(stored);
      return stored;
    },
  };
});
