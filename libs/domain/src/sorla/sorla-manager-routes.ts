/** The path segments of the console, for its route table and for links into it. */
export const SorlaManagerRoutes = {
  ROOT: 'sorla-manager',
  DISTRICTS: 'districts',
  REPORTS: 'reports',
  SCHEDULED_REPORTS: 'scheduled-reports',
  BELL_SCHEDULE: 'bell-schedule',
  BELL_SCHEDULE_TERMS: 'terms',
  BELL_SCHEDULE_SCHEDULES: 'schedules',
  BELL_SCHEDULE_CALENDAR: 'calendar',
  SETTINGS: 'settings',
} as const;
