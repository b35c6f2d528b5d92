import type { PushPermissionStatus } from './firebase-messaging.ts';

/** The notifications that a browser shows for a page; some browsers have none. */
const STATUS: Readonly<Record<NotificationPermission, PushPermissionStatus>> = {
  granted: 'granted',
  denied: 'denied',
  default: 'unknown',
};

export const pagePermission = (): PushPermissionStatus =>
  'Notification' in globalThis ? STATUS[Notification.permission] : 'data_only';

export const requestPagePermission = async (): Promise<PushPermissionStatus> =>
  'Notification' in globalThis ? STATUS[await Notification.requestPermission()] : 'data_only';
