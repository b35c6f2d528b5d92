/**
 * Holds the titles and filter labels of the points reports in one constant and the column headings
 * of their tables in another.
 */
export const PmReportsMessages = {
  REPORT_TITLE_POINTS_SUMMARY: 'Points Summary Report',
  REPORT_TITLE_TEAM_POINTS: 'Team Points Report',
  REPORT_TITLE_POINTS_HISTORY: 'Points History Report',
  REPORT_TITLE_REWARDS_REDEEMED: 'Rewards Redeemed Report',
  REPORT_TITLE_REDEMPTION_HISTORY: 'Redemption History Report',
  FORM_LABEL_PEOPLE: 'Name, ID number or email',
  FORM_LABEL_TEAMS: 'Teams',
  FORM_LABEL_REWARDS: 'Rewards',
} as const;

/**
 * One heading may serve several tables: `POINTS` and `DATE` appear in both the history and the
 * redemptions.
 */
export const PmReportsColumnMessages = {
  TEAM: 'Team',
  TOTAL_POINTS: 'Total points',
  REDEEMED: 'Redeemed',
  REDEEMABLE: 'Redeemable',
  POINTS: 'Points',
  TYPE: 'Type',
  REASON: 'Reason',
  DATE: 'Date',
  ISSUED_BY: 'Issued by',
  REWARD: 'Reward',
  REWARD_ID: 'Reward ID',
  COUNT: 'Times redeemed',
} as const;
