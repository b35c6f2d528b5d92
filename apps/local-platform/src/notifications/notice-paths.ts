import { REALTIME_EVENTS_COLLECTION } from '#domain/notification/realtime-events-collection.ts';

const { collectionName, subCollection } = REALTIME_EVENTS_COLLECTION;

/** A page writes a document here, named by the person's hash, while it is open. */
export const PRESENCE = 'messaging';

export const pushMessagesOf = (personHash: string) => `${PRESENCE}/${personHash}/messages`;

export const realtimeEventsOf = (personHash: string) =>
  `${collectionName}/${personHash}/${subCollection}`;
