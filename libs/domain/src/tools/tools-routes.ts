/** The pages of "My Tools". All but `ROOT` are paths below it; the last three stand below `POINTS`. */
export const ToolsRoutes = {
  ROOT: 'tools',
  MY_TOOLS: 'my-tools',
  MY_CLASS: 'my-class',
  SCHEDULE: 'schedule',
  POINTS: 'points',
  BEHAVIOURS: 'behaviours',
  FLEX_TIME: 'flextime',
  NOTIFICATIONS: 'notifications',
  PREFERENCES: 'preferences',
  YOUR_POINTS: 'your-points',
  LEADERBOARD: 'leaderboard',
  REWARDS: 'rewards',
} as const;
