/*
 * Translates realtime events about a request into the pass they concern and one of four outcomes.
 * The approval handler and the waiting dialog share these functions, so both read an event in the
 * same way.
 */
import type { RealtimeEvent } from '#app/session/realtime-events/realtime-events-service.ts';
import type { HallPassNotice } from '#domain/hall-pass/hall-pass-notice.ts';
import { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';

export type RequestOutcome = 'approved' | 'denied' | 'cancelled' | 'timedOut';

const { HALL_PASS_APPROVED, HALL_PASS_DENIED, HALL_PASS_APPROVAL_CANCEL } = RealtimeEventType;

/** The events that end a request. */
export const ANSWER_EVENTS = [HALL_PASS_APPROVED, HALL_PASS_DENIED, HALL_PASS_APPROVAL_CANCEL];

/** The pass is in the event's notification, or directly in the payload. */
export function noticeOf({ payload }: RealtimeEvent): HallPassNotice | undefined {
  const notification = payload['notification'] as { metadata?: typeof payload } | undefined;
  // The notification's pass wins if both places have one. The result is undefined if neither does,
  // so callers have to check it.
  const notice = notification?.metadata?.['hallPass'] ?? payload['hallPass'];
  return notice as HallPassNotice | undefined;
}

export function outcomeOf(event: RealtimeEvent): RequestOutcome {
  if (event.type === HALL_PASS_APPROVED) return 'approved';
  if (event.type === HALL_PASS_DENIED) return 'denied';
  // A cancel event also reports a request that ran out of time, and only the flag on the pass
  // tells the two apart. Without a pass it counts as cancelled.
  return noticeOf(event)?.isTimedOut ? 'timedOut' : 'cancelled';
}
