import type { HallPass } from '#generated/hall_pass';
import { fromDateTime } from '../date/proto-date-converters.ts';
import type { ValueOf } from '../type/value-of.ts';

/** The states of a pass, as screens show them. The last four only appear in reports. */
export const HallPassStatus = {
  PENDING_APPROVAL: 'Pending Approval',
  OVERDUE: 'Overdue',
  ACTIVE: 'Active',
  SCHEDULED: 'Scheduled',
  ENDED: 'Ended',
  DENIED: 'Denied',
  APPROVED: 'Approved',
  EXPIRED: 'Expired',
  OVERRIDDEN: 'Overridden',
  RESTRICTED: 'Restricted',
} as const;
export type HallPassStatus = ValueOf<typeof HallPassStatus>;

/** The states of passes that were granted, as opposed to those that were only requested. */
export const GRANTED_PASS_STATUSES: readonly HallPassStatus[] = [
  HallPassStatus.SCHEDULED,
  HallPassStatus.ACTIVE,
  HallPassStatus.OVERDUE,
  HallPassStatus.ENDED,
  HallPassStatus.OVERRIDDEN,
];

/** Passes that need someone's attention sort first. */
const HALL_PASS_STATUS_PRIORITY = {
  [HallPassStatus.PENDING_APPROVAL]: 1,
  [HallPassStatus.OVERDUE]: 2,
  [HallPassStatus.ACTIVE]: 3,
  [HallPassStatus.SCHEDULED]: 4,
  [HallPassStatus.ENDED]: 5,
  [HallPassStatus.DENIED]: 5,
} as const;

export interface PassStatusDetails {
  readonly state: keyof typeof HALL_PASS_STATUS_PRIORITY;
  readonly priority: number;
  readonly start: Date | undefined;
  readonly expire: Date | undefined;
  readonly end: Date | undefined;
}

export function makePassStatusDetails(
  now: Date,
  start: Date | undefined,
  expire: Date | undefined,
  end: Date | undefined,
  isAwaitingApproval: boolean,
  deniedTime: Date | undefined,
): PassStatusDetails {
  const details = (state: PassStatusDetails['state']) => ({
    state,
    priority: HALL_PASS_STATUS_PRIORITY[state],
    start: state === HallPassStatus.PENDING_APPROVAL ? undefined : start,
    expire,
    end,
  });
  // A request that was denied never runs, even if the denial came before its start.
  if (isAwaitingApproval) {
    return details(deniedTime ? HallPassStatus.DENIED : HallPassStatus.PENDING_APPROVAL);
  }
  if (start && minuteOf(start) > minuteOf(now)) return details(HallPassStatus.SCHEDULED);
  if (start && deniedTime && deniedTime > start) return details(HallPassStatus.DENIED);
  if (secondOf(end ?? now) <= secondOf(now)) return details(HallPassStatus.ENDED);
  if (secondOf(expire ?? now) < secondOf(now)) return details(HallPassStatus.OVERDUE);
  return details(HallPassStatus.ACTIVE);
}

/** The state of a pass as the backend sends it. */
export function passStatusOf(pass: Omit<HallPass, 'status'>, now: Date): PassStatusDetails {
  const { startDateTime, expiredDateTime, endedTime, approvalDate, deniedTime } = pass;
  return makePassStatusDetails(
    now,
    startDateTime && fromDateTime(startDateTime),
    expiredDateTime && fromDateTime(expiredDateTime),
    endedTime && fromDateTime(endedTime),
    !approvalDate,
    deniedTime && fromDateTime(deniedTime),
  );
}

/** Whether the student is out of class with this pass. */
export const isPassRunning = ({ state }: PassStatusDetails): boolean =>
  state === HallPassStatus.ACTIVE || state === HallPassStatus.OVERDUE;

/** The time left as "04:30", or the overrun as "+01:10". Undefined for a pass that is not running. */
export function countdown(status: PassStatusDetails, now: Date): string | undefined {
  if (!isPassRunning(status) || !status.expire) return undefined;
  const left = secondOf(status.expire) - secondOf(now);
  return `${left < 0 ? '+' : ''}${formatCountdown(Math.abs(left))}`;
}

export function formatCountdown(seconds: number): string {
  const twoDigits = (count: number) => String(Math.trunc(count)).padStart(2, '0');
  return `${twoDigits(seconds / 60)}:${twoDigits(seconds % 60)}`;
}

/** Returns "4:07" or "1:05:09", as the student ID and the kiosk show it. A negative number is an overrun and gets a "+". */
export function hallPassTimeFormat(seconds: number): string {
  const total = Math.round(Math.abs(seconds));
  const [hours, minutes] = [Math.floor(total / 3600), Math.floor(total / 60) % 60];
  const twoDigits = (count: number) => String(count).padStart(2, '0');
  const start = hours ? `${hours}:${twoDigits(minutes)}` : minutes;
  return `${seconds < 0 ? '+' : ''}${start}:${twoDigits(total % 60)}`;
}

const secondOf = (date: Date) => Math.floor(date.getTime() / 1000);
const minuteOf = (date: Date) => Math.floor(date.getTime() / 60_000);
