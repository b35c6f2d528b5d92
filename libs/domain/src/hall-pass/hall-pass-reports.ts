import type { HallPass } from '#generated/hall_pass';
import { fromDateTime } from '../date/index.ts';
import { Permission } from '../role/index.ts';

/** Any one of these opens the reports. Super administrators only hold the second. */
export const HALL_PASS_REPORT_PERMISSIONS = [
  Permission.HALL_PASS_VIEW_REPORTS,
  Permission.HALL_PASS_TYPE_MANAGE,
] as const;

/** The sort keys of the columns that only hall-pass reports have. */
export const HallPassReportColumn = {
  PASS_TIME: 'passTime',
  TOTAL_PASSES: 'totalPasses',
  TOTAL_TIME: 'totalTime',
  TOTAL_DENIED: 'totalDenied',
  TOTAL_OVERRIDDEN: 'totalOverridden',
  LATE_PASSES: 'noOfLatePasses',
  LATE_TIME: 'totalLateTime',
  DENIAL_REASON: 'deniedByReason',
} as const;

/** When the student came back. Undefined while they are out, and for a pass that was never granted. */
export function passReturnTime(pass: HallPass, now: Date): Date | undefined {
  const end = pass.approvalDate && pass.endedTime && fromDateTime(pass.endedTime);
  return end && end <= now ? end : undefined;
}
