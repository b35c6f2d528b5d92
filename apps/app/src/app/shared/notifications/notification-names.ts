/** Restart this stream to reload the notification list. */
export const NOTIFICATION_LIST = 'notification';
