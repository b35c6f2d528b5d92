/*
 * Holds the texts of the points pages and writes a number of points with its unit. Only exactly 1
 * takes the singular, so 0 and -1 get "pts".
 */
import { formatCount } from '#ui/text/format-count.ts';

export const PointsPageMessages = {
  PAGES: 'Points pages',
  POINTS_BANNER_MESSAGE: "You're a natural leader!",
  REDEEMABLE_POINTS: 'Redeemable',
  LIFETIME_POINTS: 'Total Points',
  TOTALS_ERROR: 'Failed to load the points',
  EMPTY_POINTS: 'You have not earned any points yet!',
} as const;

/** Returns "1 pt" or "1,000 pts". */
export const formatPoints = (points: number): string =>
  `${formatCount(points)} ${points === 1 ? 'pt' : 'pts'}`;
