import { SmReportsMessages as messages } from './sm-reports-messages.ts';

/** The counts in the order of their tiles. The chart of a count has the color of its tile. */
export const SM_REPORT_TILES = [
  {
    type: 'HALL_PASS',
    count: 'hallPassCount',
    title: messages.HALL_PASS,
    icon: 'sl-hallpass-menu-o',
    color: 'var(--sl-hall-pass-base)',
  },
  {
    type: 'CHECKIN',
    count: 'checkinCount',
    title: messages.CHECKIN,
    icon: 'sl-checkin-menu-o',
    color: 'var(--sl-check-in-base)',
  },
  {
    type: 'BEHAVIOR',
    count: 'behaviorCount',
    title: messages.BEHAVIOR,
    icon: 'sl-behavior-menu-o',
    color: 'var(--sl-behavior-praise-base)',
  },
  {
    type: 'POST',
    count: 'postCount',
    title: messages.POST,
    icon: 'sl-announcement-o',
    color: 'var(--sl-community-base)',
  },
  {
    type: 'ACTIVE_USER',
    count: 'activeUserCount',
    title: messages.ACTIVE_USER,
    icon: 'sl-people-menu-o',
    color: 'var(--sl-id-manager-base)',
  },
  {
    type: 'ACTIVE_STUDENT',
    count: 'activeStudentCount',
    title: messages.ACTIVE_STUDENT,
    icon: 'sl-student',
    color: 'var(--sl-flextime-base)',
  },
] as const;
