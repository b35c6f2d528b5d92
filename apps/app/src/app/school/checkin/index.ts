/** @public */
export { checkinPage, toCheckinOutcome } from './checkin-outcome.ts';
/** @public */
export { CHECKINS_CHANGED, type CheckinResult, CheckinService } from './checkin-service.ts';
