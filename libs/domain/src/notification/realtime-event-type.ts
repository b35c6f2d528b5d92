/*
 * Names the real-time events once, as values for run time and as a type for the compiler. Each key
 * equals its text, so the two have to be renamed together.
 */
import type { ValueOf } from '../type/value-of.ts';

/** The types of events that open pages receive at once. */
export const RealtimeEventType = {
  HALL_PASS_GRANTED: 'HALL_PASS_GRANTED',
  HALL_PASS_NOTIFY: 'HALL_PASS_NOTIFY',
  HALL_PASS_APPROVAL_REQUEST: 'HALL_PASS_APPROVAL_REQUEST',
  HALL_PASS_APPROVAL_CANCEL: 'HALL_PASS_APPROVAL_CANCEL',
  HALL_PASS_APPROVED: 'HALL_PASS_APPROVED',
  HALL_PASS_DENIED: 'HALL_PASS_DENIED',
  HALL_PASS_ENDED: 'HALL_PASS_ENDED',
  HALL_PASS_ACTIVE: 'HALL_PASS_ACTIVE',
  GENERIC_NOTIFICATION: 'GENERIC_NOTIFICATION',
} as const;
export type RealtimeEventType = ValueOf<typeof RealtimeEventType>;
