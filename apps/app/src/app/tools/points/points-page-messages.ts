export const PointsPageMessages = {
  PAGES: 'Points pages',
  POINTS_BANNER_MESSAGE: "You're a natural leader!",
  REDEEMABLE_POINTS: 'Redeemable',
  LIFETIME_POINTS: 'Total Points',
  TOTALS_ERROR: 'Failed to load the points',
  EMPTY_POINTS: 'You have not earned any points yet!',
} as const;

/** "1 pt", "1,000 pts". A debt counts as no points. */
export const formatPoints = (points: number): string =>
  `${Math.max(0, points).toLocaleString('en-US')} ${points === 1 ? 'pt' : 'pts'}`;
