import { REALTIME_EVENTS_COLLECTION } from '#domain/notification/realtime-events-collection.ts';

const { collectionName, subCollection } = REALTIME_EVENTS_COLLECTION;

/** The collection in which an open page writes a document, with the person's hash as its name. */
export const PRESENCE = 'messaging';

export const pushMessagesOf = (personHash: string) => `${PRESENCE}/${personHash}/messages`;

export const realtimeEventsOf = (personHash: string) =>
  `${collectionName}/${personHash}/${subCollection}`;
