import { fromDateTime } from '#domain/date';
import { HallPassStatus, type PassStatusDetails, makePassStatusDetails } from '#domain/hall-pass';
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
  readonly status: PassStatusDetails;
}

export function mapHallPassToDashboardItem(
  { hallPass }: HallPassWithType,
  now: Date,
): HallPassDashboardItem {
  const { startDateTime, expiredDateTime, endedTime, approvalDate, deniedTime } = hallPass!;
  const status = makePassStatusDetails(
    now,
    startDateTime && fromDateTime(startDateTime),
    expiredDateTime && fromDateTime(expiredDateTime),
    endedTime && fromDateTime(endedTime),
    !approvalDate,
    deniedTime && fromDateTime(deniedTime),
  );
  return { ...hallPass!, status };
}
