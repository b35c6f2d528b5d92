import { fromDateTime } from '#domain/date';
import type { ValueOf } from '#domain/type';
import type { HallPass, HallPassWithType } from '#generated/hall_pass';

export const HallPassStatus = {
  PENDING_APPROVAL: 'Pending Approval',
  OVERDUE: 'Overdue',
  ACTIVE: 'Active',
  SCHEDULED: 'Scheduled',
  ENDED: 'Ended',
  DENIED: 'Denied',
} as const;
export type HallPassStatus = ValueOf<typeof HallPassStatus>;

/** What needs a person comes first. */
const HALL_PASS_STATUS_PRIORITY: Record<HallPassStatus, number> = {
  [HallPassStatus.PENDING_APPROVAL]: 1,
  [HallPassStatus.OVERDUE]: 2,
  [HallPassStatus.ACTIVE]: 3,
  [HallPassStatus.SCHEDULED]: 4,
  [HallPassStatus.ENDED]: 5,
  [HallPassStatus.DENIED]: 5,
};

export const HALL_PASS_STATUS_COLOR = {
  [HallPassStatus.PENDING_APPROVAL]: 'yellow',
  [HallPassStatus.OVERDUE]: 'red',
  [HallPassStatus.ACTIVE]: 'green',
  [HallPassStatus.SCHEDULED]: 'blue',
  [HallPassStatus.ENDED]: 'grey',
  [HallPassStatus.DENIED]: 'grey',
} as const;

export interface PassStatusDetails {
  readonly state: HallPassStatus;
  readonly priority: number;
  readonly start: Date | undefined;
  readonly expire: Date | undefined;
  readonly end: Date | undefined;
}

/** A pass with the state that it is in now. */
export interface HallPassDashboardItem extends Omit<HallPass, 'status'> {
  readonly status: PassStatusDetails;
}

export function makePassStatusDetails(
  now: Date,
  start: Date | undefined,
  expire: Date | undefined,
  end: Date | undefined,
  isAwaitingApproval: boolean,
  deniedTime: Date | undefined,
): PassStatusDetails {
  const details = (state: HallPassStatus) => ({
    state,
    priority: HALL_PASS_STATUS_PRIORITY[state],
    start: state === HallPassStatus.PENDING_APPROVAL ? undefined : start,
    expire,
    end,
  });
  if (isAwaitingApproval && !deniedTime) return details(HallPassStatus.PENDING_APPROVAL);
  if (start && minuteOf(start) > minuteOf(now)) return details(HallPassStatus.SCHEDULED);
  if (start && deniedTime && deniedTime > start) return details(HallPassStatus.DENIED);
  if (secondOf(end ?? now) <= secondOf(now)) return details(HallPassStatus.ENDED);
  if (secondOf(expire ?? now) < secondOf(now)) return details(HallPassStatus.OVERDUE);
  return details(HallPassStatus.ACTIVE);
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

const secondOf = (date: Date) => Math.floor(date.getTime() / 1000);
const minuteOf = (date: Date) => Math.floor(date.getTime() / 60_000);
