import type { PushPermissionStatus } from './firebase-messaging.ts';

/** The browser's permission to show notifications. Some browsers have no notifications at all. */
const STATUS: Readonly<Record<NotificationPermission, PushPermissionStatus>> = {
  granted: 'granted',
  denied: 'denied',
  default: 'unknown',
};

export const pagePermission = (): PushPermissionStatus =>
  'Notification' in globalThis ? STATUS[Notification.permission] : 'data_only';

export const requestPagePermission = async (): Promise<PushPermissionStatus> =>
  'Notification' in globalThis ? STATUS[await Notification.requestPermission()] : 'data_only';
