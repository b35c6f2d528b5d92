/** The keys by which the points reports are sorted, beside those of `ReportColumn`. */
export const PointsReportColumn = {
  POINTS: 'points',
  TOTAL_POINTS: 'totalPoints',
  REDEEMABLE_POINTS: 'redeemablePoints',
  REDEEMED_POINTS: 'redeemedPoints',
  REASON: 'reason',
  REWARD: 'reward',
  REWARD_ID: 'rewardId',
  COUNT: 'count',
} as const;
