/** `ROOT` is the module's path; the others are its pages. */
export const FlexTimeManagerRoutes = {
  ROOT: 'flextime',
  DASHBOARD: 'dashboard',
  REPORTS: 'reports',
  PERIODS: 'periods',
  ACTIVITIES: 'activities',
  SETTINGS: 'settings',
  ACTIVITY_TEMPLATES: 'activity-templates',
  RESTRICTIONS: 'restrictions',
} as const;
