import type { ValueOf } from '../type/value-of.ts';

/** What a picture of the banner library is made for. */
export const BannerType = {
  /** Also for groups and flex-time activities. */
  EVENT: 'EVENT',
  CHALLENGE_HEADER: 'CHALLENGE_HEADER',
  CHALLENGE_BG: 'CHALLENGE_BG',
  BADGE: 'BADGE',
  STICKER: 'STICKER',
  HALL_PASS: 'HALL_PASS',
} as const;
export type BannerType = ValueOf<typeof BannerType>;
