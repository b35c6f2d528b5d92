import type { Observable } from 'rxjs';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { SsoSignIn } from './sso-sign-in.ts';

/** Knows who is signed in on this device and vouches for it with an ID token. */
export abstract class Identity {
  /** What the ID token says, now and after every change; undefined while nobody is signed in. */
  abstract readonly claims$: Observable<IdTokenClaims | undefined>;

  /** The token as it was last, expired or not; empty while nobody is signed in. */
  abstract readonly lastIdToken: string;

  /** The token for the next call, refreshed if it has expired; empty while nobody is signed in. */
  abstract getIdToken(forceRefresh?: boolean): Promise<string>;

  abstract signInWithCustomToken(token: string): Promise<void>;

  abstract signOut(): Promise<void>;

  /** Signing in through other services, loaded when it is needed. */
  abstract sso(): Promise<SsoSignIn>;
}
