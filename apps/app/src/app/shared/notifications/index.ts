export type { NotificationHandler, NotificationHandlers } from './notification-handlers.ts';
/** @public */
export { NotificationsFacade } from './notifications-facade.ts';
/** @public */
export { readMetadata } from './read-metadata.ts';
