/** @public */
export { checkinPage, toCheckinOutcome } from './checkin-outcome.ts';
/** @public */
export { CHECKINS_CHANGED, type CheckinResult, CheckinService } from './checkin-service.ts';
export { CheckinRouteService } from './checkin-route-service.ts';
export type { CheckinAssignPayload, CheckinSelector } from './checkin-selector.ts';
export { reasonColor } from './reason-color.ts';
