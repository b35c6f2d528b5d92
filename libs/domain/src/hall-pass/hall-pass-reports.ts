import type { HallPass } from '#generated/hall_pass';
import { fromDateTime } from '../date/proto-date-converters.ts';
import { Permission } from '../role/permission.ts';
import { SorlaRoleType } from '../role/sorla-role-type.ts';

interface ReportViewer {
  readonly role: SorlaRoleType | undefined;
  readonly hasPermission: (permission: Permission) => boolean;
  /** The setting `PASS_STAFF_VIEW_REPORTS`. */
  readonly mayStaffViewReports: boolean;
}

/** Whose passes a person sees in the reports: everybody's, those that they issued, or none. */
export function hallPassReportScope(viewer: ReportViewer): 'all' | 'own' | undefined {
  const { role, hasPermission, mayStaffViewReports } = viewer;
  // Super administrators only hold the second.
  const rights = [Permission.HALL_PASS_VIEW_REPORTS, Permission.HALL_PASS_TYPE_MANAGE];
  if (rights.some(hasPermission)) return 'all';
  const isStaff = role === SorlaRoleType.TEACHER || role === SorlaRoleType.STAFF;
  return isStaff && mayStaffViewReports ? 'own' : undefined;
}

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
  return end && end.getTime() <= now.getTime() ? end : undefined;
}
