import type { ValueOf } from '../type/index.ts';

/** What points were given or taken for. */
export const PointsHistoryType = {
  PRAISE: 'PRAISE',
  GUIDANCE: 'GUIDANCE',
  CONSEQUENCE: 'CONSEQUENCE',
  CHECKIN: 'CHECKIN',
  EVENT_CHECKIN: 'EVENT_CHECKIN',
  IMAGE_CHALLENGE_RESPONSE: 'IMAGE_CHALLENGE_RESPONSE',
  TEXT_CHALLENGE_RESPONSE: 'TEXT_CHALLENGE_RESPONSE',
  POLL_RESPONSE: 'POLL_RESPONSE',
  CUSTOM: 'CUSTOM',
} as const;
export type PointsHistoryType = ValueOf<typeof PointsHistoryType>;
