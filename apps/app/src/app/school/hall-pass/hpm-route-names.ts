/** The path segments of the hall-pass manager. */
export const HpmRoutes = {
  ROOT: 'hall-pass',
  DASHBOARD: 'dashboard',
  SETTINGS: 'settings',
  TYPES: 'types',
  REPORTS: 'reports',
  RESTRICTIONS: 'restrictions',
} as const;
