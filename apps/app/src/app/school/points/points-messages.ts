import { MAX_POINT_AMOUNT } from '#domain/points/point-amount.ts';
import { formatCount } from '#ui/text/format-count.ts';

export const PmMessages = {
  PAGE_TITLE_TEAMS: 'Teams',
  PAGE_TITLE_REPORTS: 'Reports',
  PAGE_TITLE_REWARDS: 'Rewards',
  PAGE_TITLE_SETTINGS: 'Settings',
  NO_POINTS: 'None',
  AMOUNT_ERROR: `Enter a whole number from 1 to ${formatCount(MAX_POINT_AMOUNT)}`,
  UPLOAD_PHOTO: 'Upload A Photo',
} as const;
