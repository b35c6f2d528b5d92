import { createHmac } from 'node:crypto';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { Region } from './region.ts';

/** Vouches for a person for a short time. */
export interface IdToken {
  readonly country: Region['country'];
  readonly sorla: IdTokenClaims;
  /** Both in milliseconds since the epoch. */
  readonly issued: number;
  readonly expires: number;
}

/** The answer to a sign-in, with which the client gets its ID tokens. */
export interface CustomToken {
  readonly country: Region['country'];
  readonly personHash: string;
}

/** Another service vouches for somebody, who may have no account here. */
export interface SsoToken {
  readonly sso: {
    readonly provider: string;
    readonly email: string;
    readonly firstName: string;
    readonly lastName: string;
  };
}

// Fixed, so that people stay signed in when the platform restarts. It guards nothing real.
const SECRET = 'local platform';

export const sign = (text: string) => createHmac('sha256', SECRET).update(text).digest('hex');

/** A token is its content, a colon and a signature, for the client's `LocalIdentity` to read. */
export function writeToken(content: IdToken | CustomToken | SsoToken): string {
  const text = encodeURIComponent(JSON.stringify(content));
  return `${text}:${sign(text)}`;
}

export function readToken(token: string): Partial<IdToken & CustomToken & SsoToken> | undefined {
  const [text = '', signature] = token.split(':');
  if (signature !== sign(text)) return undefined;
  return JSON.parse(decodeURIComponent(text)) as Partial<IdToken & CustomToken & SsoToken>;
}
