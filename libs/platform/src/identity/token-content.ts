import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { SsoProviderInfo } from './sso-sign-in.ts';

/** What a token of the local platform says. Which of it there is depends on the kind of token. */
interface TokenContent {
  readonly sorla: IdTokenClaims;
  readonly issued: number;
  readonly expires: number;
  readonly sso: SsoProviderInfo;
}

export const contentOf = (token: string) =>
  JSON.parse(decodeURIComponent(token.split(':')[0]!)) as TokenContent;
