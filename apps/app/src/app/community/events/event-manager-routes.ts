/** The path segments below "events". A group's page has them too. */
export const EventManagerRoutes = { CALENDAR: 'calendar', SCHEDULE: 'schedule' } as const;
