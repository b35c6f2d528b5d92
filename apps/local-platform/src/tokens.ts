import { createHmac } from 'node:crypto';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { Region } from './region.ts';

/** Identifies a person for a short time. */
export interface IdToken {
  readonly country: Region['country'];
  readonly sorla: IdTokenClaims;
  /**
   * The times of the sign-in, of issuing the token and of its expiry, in seconds since the epoch.
   */
  readonly auth_time: number;
  readonly iat: number;
  readonly exp: number;
}

/** The token in the answer to a sign-in. The client exchanges it for ID tokens. */
export interface CustomToken {
  readonly country: Region['country'];
  readonly personHash: string;
}

/** Identifies a person at another service. They may have no account here. */
export interface SsoToken {
  readonly sso: {
    readonly provider: string;
    readonly email: string;
    readonly firstName: string;
    readonly lastName: string;
  };
}

// Constant, so that people stay signed in when the platform restarts. It protects no real data.
const SECRET = 'local platform';

export const sign = (text: string) => createHmac('sha256', SECRET).update(text).digest('hex');

const encode = (content: object) => Buffer.from(JSON.stringify(content)).toString('base64url');
const HEADER = encode({ alg: 'HS256', typ: 'JWT' });

/** Creates a JWT, like the hosted identity service, so that the client can read it. */
export function writeToken(content: IdToken | CustomToken | SsoToken): string {
  const text = `${HEADER}.${encode(content)}`;
  return `${text}.${sign(text)}`;
}

export function readToken(token: string): Partial<IdToken & CustomToken & SsoToken> | undefined {
  const [header, content = '', signature] = token.split('.');
  if (signature !== sign(`${header}.${content}`)) return undefined;
  const text = Buffer.from(content, 'base64url').toString();
  return JSON.parse(text) as Partial<IdToken & CustomToken & SsoToken>;
}
