export type { NotificationHandler, NotificationHandlers } from './notification-handlers.ts';
export { NotificationsFacade } from './notifications-facade.ts';
export { readMetadata } from './read-metadata.ts';
