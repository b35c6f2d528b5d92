import { formatCount } from '#ui/text/format-count.ts';

export const CheckinDashboardMessages = {
  SECTION_HEADER_CHECKIN: 'Check In/Out',
  NO_CHECKIN_REASONS_TITLE: 'No check in reasons available',
  NO_CHECKIN_REASONS_DESCRIPTION: 'Activate or create check in reasons',
  ABSENTEES: (count: number) => `${formatCount(Math.max(0, count))} absentees`,
  FETCH_FAILED: 'Failed to fetch data',
} as const;
