import { Permission } from '../role/permission.ts';

/** Events and flex activities have reasons of their own, which stay out of the school's list. */
export const CheckinReasonType = {
  CHECKIN: 'CHECKIN',
  EVENT: 'EVENT',
  FLEX_TIME: 'FLEX_TIME',
} as const;

/** Any one permission of a list is enough. */
export const CheckinRights = {
  CHECK_PEOPLE_IN: [Permission.CHECKIN_MANAGE, Permission.TEACHER_TOOLS],
  SEE_COUNTS: [Permission.CHECKIN_TYPE_MANAGE, Permission.CHECKIN_VIEW_REPORTS],
} as const;

export const CheckinReportColumn = {
  REASON: 'reason',
  CHECKOUT_DATE: 'checkoutDate',
  CHECKOUT_BY: 'checkoutBy',
  KIOSK: 'isKiosk',
} as const;

/** Why a check-in cannot have that time. Undefined if it can. */
export function checkinTimeError(time: Date, now: Date, checkout?: Date): string | undefined {
  if (time <= (checkout ?? now)) return undefined;
  return `A check in cannot be ${checkout ? 'after its check out' : 'in the future'}`;
}
