import {
  HallPassStatus,
  type PassStatusDetails,
  passStatusOf,
} from '#domain/hall-pass/hall-pass-status.ts';
import type { HallPass, HallPassWithType } from '#generated/hall_pass';

export const HALL_PASS_STATUS_COLOR = {
  [HallPassStatus.PENDING_APPROVAL]: 'yellow',
  [HallPassStatus.OVERDUE]: 'red',
  [HallPassStatus.ACTIVE]: 'green',
  [HallPassStatus.SCHEDULED]: 'blue',
  [HallPassStatus.ENDED]: 'grey',
  [HallPassStatus.DENIED]: 'grey',
} as const;

/** A pass with the state that it is in now. */
export interface HallPassDashboardItem extends Omit<HallPass, 'status'> {
  readonly recipientStudentId: string;
  readonly recipientStudentIdFilename: string;
  readonly status: PassStatusDetails;
}

export function mapHallPassToDashboardItem(
  { hallPass, recipientStudentId, recipientStudentIdFilename }: HallPassWithType,
  now: Date,
): HallPassDashboardItem {
  const status = passStatusOf(hallPass!, now);
  return { ...hallPass!, recipientStudentId, recipientStudentIdFilename, status };
}

/** A request is answered by the person who was asked, or by a hall-pass administrator. */
export const hpmCanApprove = (pass: HallPassDashboardItem, viewerHash: string, isAdmin: boolean) =>
  pass.status.state === HallPassStatus.PENDING_APPROVAL &&
  (isAdmin || pass.authorPersonView?.personHash === viewerHash);
