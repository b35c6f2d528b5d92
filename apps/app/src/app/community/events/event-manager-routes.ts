/** The segments of the pages below "events", which a group's page has too. */
export const EventManagerRoutes = { CALENDAR: 'calendar', SCHEDULE: 'schedule' } as const;
