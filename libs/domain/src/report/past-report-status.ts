import type { ValueOf } from '../type/index.ts';

/** How a scheduled run or a long export ended. The first three have a file. */
export const PastReportStatus = {
  Success: 0,
  EmailError: 1,
  SftpError: 2,
  Error: 3,
  ReportGenerationError: 4,
} as const;
export type PastReportStatus = ValueOf<typeof PastReportStatus>;
