/*
 * Sorts notifications into those for badges and those for points, by looking up their type in two
 * lists. A type that is in neither list, or is undefined, belongs to neither kind.
 */
import { NotificationType } from './notification-type.ts';

export const BADGE_NOTIFICATIONS: readonly NotificationType[] = [
  NotificationType.BADGE_IMAGE_CHALLENGE,
  NotificationType.BADGE_TEXT_CHALLENGE,
  NotificationType.BADGE_CUSTOM,
];
export const POINTS_NOTIFICATIONS: readonly NotificationType[] = [
  NotificationType.POINTS_EVENT_CHECKIN,
  NotificationType.POINTS_IMAGE_CHALLENGE,
  NotificationType.POINTS_TEXT_CHALLENGE,
  NotificationType.POINTS_POLL,
  NotificationType.POINTS_CUSTOM,
];

/** Whether the notification opens the badge dialog. */
export function isBadgeNotification(type: NotificationType | undefined): boolean {
  return !!type && BADGE_NOTIFICATIONS.includes(type);
}

/** Whether the notification opens the points dialog. */
export function isPointsNotification(type: NotificationType | undefined): boolean {
  return !!type && POINTS_NOTIFICATIONS.includes(type);
}

/**
 * A denied response is in neither of the lists above, so callers have to ask for it separately.
 */
export function isChallengeResponseDeniedNotification(type: NotificationType | undefined): boolean {
  return type === NotificationType.CHALLENGE_RESPONSE_DENIED;
}
