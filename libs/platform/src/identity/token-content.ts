import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { SsoProviderInfo } from './sso-sign-in.ts';

/** The content of a token. Which fields exist depends on the kind of token. */
interface TokenContent {
  readonly sorla: IdTokenClaims;
  /** When it was issued and when it expires, in seconds since the epoch. */
  readonly iat: number;
  readonly exp: number;
  /** Only in tokens of the local platform. */
  readonly sso: SsoProviderInfo;
}

export function contentOf(token: string): TokenContent {
  const [, content = ''] = token.split('.');
  const binary = atob(content.replaceAll('-', '+').replaceAll('_', '/'));
  const text = new TextDecoder().decode(Uint8Array.from(binary, byte => byte.charCodeAt(0)));
  return JSON.parse(text) as TokenContent;
}
