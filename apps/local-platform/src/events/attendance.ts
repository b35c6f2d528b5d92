import { EventStatus, countsAsGoing } from '#domain/event/event-status.ts';

export interface Guest {
  readonly id: number;
  readonly name: string;
  checkedInAt?: Date | undefined;
  checkedOutAt?: Date | undefined;
}

/** The data about one person at one event. All counts, lists and reports are derived from it. */
export interface Attendance {
  invitedAt?: Date;
  answer?: EventStatus | undefined;
  /** The ticket is valid for the person and these guests. */
  ticket?: { readonly guests: Guest[] };
  checkedInAt?: Date | undefined;
  checkedOutAt?: Date | undefined;
  /** The record for which the person has got points, in the ledger. */
  pointsSource?: string;
}

export const ANSWERS: readonly EventStatus[] = [
  EventStatus.GOING,
  EventStatus.INTERESTED,
  EventStatus.NOT_GOING,
];

export function statusOf(attendance: Attendance | undefined): EventStatus {
  if (attendance?.checkedOutAt) return EventStatus.CHECKED_OUT;
  if (attendance?.checkedInAt) return EventStatus.CHECKED_IN;
  return attendance?.answer ?? (attendance?.invitedAt ? EventStatus.INVITED : EventStatus.NONE);
}

export const ticketCountOf = ({ ticket }: Attendance): number =>
  ticket ? 1 + ticket.guests.length : 0;

/** People who have come count as going, whatever they answered. */
export const isGoing = (attendance: Attendance): boolean => countsAsGoing(statusOf(attendance));

/** Whether the person has a place at the event and hasn't come yet. */
function isExpected(attendance: Attendance): boolean {
  const status = statusOf(attendance);
  const hasPlace = status === EventStatus.GOING || status === EventStatus.INVITED;
  return !attendance.checkedInAt && (hasPlace || !!attendance.ticket);
}

/** Whether a list of the people with this status includes that person. */
export function hasStatus(attendance: Attendance, status: string): boolean {
  switch (status) {
    case EventStatus.GOING:
      return isGoing(attendance);
    case EventStatus.INVITED:
      return !!attendance.invitedAt;
    case EventStatus.NOT_CHECKED_IN:
      return isExpected(attendance);
    default:
      return statusOf(attendance) === status;
  }
}
