/** The most characters that an alert to the whole school may have. */
export const BROADCAST_LIMITS = { title: 120, body: 1024 } as const;
