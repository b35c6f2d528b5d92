/** Where the document database keeps the real-time events of a person. */
export const REALTIME_EVENTS_COLLECTION = {
  collectionName: 'realtime-events',
  subCollection: 'events',
} as const;
