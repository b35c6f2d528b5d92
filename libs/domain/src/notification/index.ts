export { BROADCAST_LIMITS } from './broadcast-limits.ts';
export {
  BADGE_NOTIFICATIONS,
  POINTS_NOTIFICATIONS,
  isBadgeNotification,
  isChallengeResponseDeniedNotification,
  isPointsNotification,
} from './notification-kind.ts';
export { NotificationType } from './notification-type.ts';
export { RealtimeEventType } from './realtime-event-type.ts';
export { REALTIME_EVENTS_COLLECTION } from './realtime-events-collection.ts';
