import type { ValueOf } from '../type/value-of.ts';

/** The modules in which a no-party group applies. */
export const MembershipListFlag = {
  HALL_PASS_ENABLED: 'HALL_PASS_ENABLED',
  FLEX_TIME_ENABLED: 'FLEX_TIME_ENABLED',
} as const;
export type MembershipListFlag = ValueOf<typeof MembershipListFlag>;
