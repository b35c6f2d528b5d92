export const LeaderboardMessages = {
  LEADERBOARD_TITLE: 'Sorla Leaderboard',
  LEADERBOARD_DESC:
    'Earn points by staying active on the app. Answer Challenges, Events and Polls to work your way up!',
  MANAGE_POINTS: 'Manage Points',
  TYPE_FILTER_LABEL: 'Select Type',
  PERIOD_FILTER_LABEL: 'Select Period',
  SCHOOLS_POINT_TOTAL: "School's Total Points",
  SETTING_DISABLED:
    'Oops! Looks like displaying individual and team points still needs to be enabled in the points manager.',
  EXPORT: 'Export',
  TEAMS: 'Teams',
  USERS: 'Users',
  MONTHLY: 'This month',
  YEARLY: 'This year',
  POINTS: 'points',
  EMPTY_TEAMS: 'There are no teams yet',
  EMPTY_USERS: 'Nobody has earned points in this period yet',
  LOAD_ERROR: 'Could not load the leaderboard',
  EXPORT_ERROR: 'Could not export the leaderboard',
} as const;
