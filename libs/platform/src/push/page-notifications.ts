import type { PushPermissionStatus } from './firebase-messaging.ts';

/** What each of the browser's permissions to show notifications means for push messages. */
const STATUS: Readonly<Record<NotificationPermission, PushPermissionStatus>> = {
  granted: 'granted',
  denied: 'denied',
  default: 'unknown',
};

export const pagePermission = (): PushPermissionStatus =>
  'Notification' in globalThis ? STATUS[Notification.permission] : 'data_only';

export const requestPagePermission = async (): Promise<PushPermissionStatus> =>
  'Notification' in globalThis ? STATUS[await Notification.requestPermission()] : 'data_only';
