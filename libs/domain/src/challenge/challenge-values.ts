import type { ValueOf } from '../type/value-of.ts';

/** How people answer a challenge. No screen offers videos yet. */
export const ChallengeType = { TEXT: 'TEXT', IMAGE: 'IMAGE', VIDEO: 'VIDEO' } as const;
export type ChallengeType = ValueOf<typeof ChallengeType>;

/** Who reads the responses: everybody who sees the challenge, or only those who may approve them. */
export const ChallengePrivacy = { PUBLIC: 'PUBLIC', PRIVATE: 'PRIVATE' } as const;
export type ChallengePrivacy = ValueOf<typeof ChallengePrivacy>;

export const ChallengeColor = {
  RED: 'RED',
  ORANGE: 'ORANGE',
  YELLOW: 'YELLOW',
  GREEN: 'GREEN',
  BLUE: 'BLUE',
  PURPLE: 'PURPLE',
} as const;
export type ChallengeColor = ValueOf<typeof ChallengeColor>;

export const ChallengeApprovalState = {
  PENDING: 'PENDING',
  APPROVED: 'APPROVED',
  DENIED: 'DENIED',
} as const;
export type ChallengeApprovalState = ValueOf<typeof ChallengeApprovalState>;

/** In characters that are shown, without markup. */
export const MAX_RESPONSE_LENGTH = 1500;
