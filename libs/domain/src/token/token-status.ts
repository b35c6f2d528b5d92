import type { ValueOf } from '../type/value-of.ts';

/** The backend's verdict on a request's ID token, sent with every response as "sl-status". */
export const TokenStatus = { VALID: 0, EXPIRED: 1 } as const;
export type TokenStatus = ValueOf<typeof TokenStatus>;
