/** `ROOT` is both the module's path and, in the outlet "o", the Manage Points overlay. */
export const PointsManagerRoutes = {
  ROOT: 'points-manager',
  TEAMS: 'teams',
  REPORTS: 'reports',
  REWARDS: 'rewards',
  SETTINGS: 'settings',
} as const;
