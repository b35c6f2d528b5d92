import type { ValueOf } from '../type/value-of.ts';

/** The status of a person for an event, as the backend sends it. */
export const EventStatus = {
  NONE: 'NONE',
  GOING: 'GOING',
  NOT_GOING: 'NOT_GOING',
  INTERESTED: 'INTERESTED',
  INVITED: 'INVITED',
  /** A request to check in, which leads to `CHECKED_IN`. */
  CHECK_IN: 'CHECK_IN',
  CHECKED_IN: 'CHECKED_IN',
  /** A request to check out, which leads to `CHECKED_OUT`. */
  CHECK_OUT: 'CHECK_OUT',
  CHECKED_OUT: 'CHECKED_OUT',
  /** Only a filter for people: expected, but not there yet. */
  NOT_CHECKED_IN: 'NOT_CHECKED_IN',
} as const;
export type EventStatus = ValueOf<typeof EventStatus>;

const GOING: readonly (string | undefined)[] = [
  EventStatus.GOING,
  EventStatus.CHECKED_IN,
  EventStatus.CHECKED_OUT,
];

/** Whether a person with this status is part of an event's going count. */
export const countsAsGoing = (status: string | undefined): boolean => GOING.includes(status);
