import type { ValueOf } from '../type/value-of.ts';

/** How a scheduled run or a long export ended. The first three have a file. */
export const PastReportStatus = {
  Success: 1,
  EmailError: 2,
  SftpError: 3,
  Error: 4,
  ReportGenerationError: 5,
} as const;
export type PastReportStatus = ValueOf<typeof PastReportStatus>;
