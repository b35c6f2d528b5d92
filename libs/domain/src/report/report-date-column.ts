/*
 * Names the date columns, whose keys are the values and not the names: `START_DATE` stands for
 * 'startedAt' and `END_DATE` for 'actualExpiredAt'.
 */
import type { ValueOf } from '../type/value-of.ts';

/** The keys of the date columns of report tables. */
export const ReportDateColumn = {
  DATE: 'date',
  BEHAVIOR_DATE: 'behaviorDate',
  ISSUED_DATE: 'issuedDate',
  DUE_DATE: 'dueDate',
  COMPLETE_DATE: 'completeDate',
  START_DATE: 'startedAt',
  END_DATE: 'actualExpiredAt',
  CREATED_AT: 'createdAt',
  CHECKIN_DATE: 'checkinDate',
  MANUALLY_UPDATED_AT: 'manuallyUpdatedAt',
  DENIED_AT: 'deniedAt',
} as const;
export type ReportDateColumn = ValueOf<typeof ReportDateColumn>;
