export type { IdTokenClaims } from './id-token-claims.ts';
export { TokenStatus } from './token-status.ts';
