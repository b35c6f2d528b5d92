/**
 * Path segments of the check-in manager, used by its routes and by the service that opens it.
 */
export const CheckinManagerRoutes = {
  ROOT: 'checkin',
  SETTINGS: 'settings',
  REASONS: 'reasons',
  REPORTS: 'reports',
} as const;
