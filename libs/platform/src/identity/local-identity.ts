import { BehaviorSubject, map } from 'rxjs';
import { Identity } from './identity.ts';
import type { SsoSignIn } from './sso-sign-in.ts';
import { contentOf } from './token-content.ts';

const STORAGE_KEY = 'local-session';

interface Session {
  /** Gets new ID tokens. */
  readonly customToken: string;
  readonly idToken: string;
  /** By the clock of this device, which may differ from the platform's. */
  readonly expires: number;
}

/** Takes the local platform's tokens. */
export class LocalIdentity extends Identity {
  private readonly session$ = new BehaviorSubject(readSession());
  private refreshing: Promise<string> | undefined;

  readonly claims$ = this.session$.pipe(
    map(session => session && contentOf(session.idToken).sorla),
  );

  get lastIdToken(): string {
    return this.session$.value?.idToken ?? '';
  }

  async getIdToken(forceRefresh = false): Promise<string> {
    const session = this.session$.value;
    if (!session) return '';
    const isValid = session.expires > Date.now() + 1000;
    if (isValid && !forceRefresh) return session.idToken;
    this.refreshing ??= this.refresh(session.customToken).finally(() => {
      this.refreshing = undefined;
    });
    return this.refreshing;
  }

  async signInWithCustomToken(customToken: string): Promise<void> {
    const session = await fetchSession(customToken);
    if (!session) throw new Error('The platform does not know this person');
    this.keep(session);
  }

  signOut(): Promise<void> {
    this.keep(undefined);
    return Promise.resolve();
  }

  async sso(): Promise<SsoSignIn> {
    const { LocalSsoSignIn } = await import('./local-sso-sign-in.ts');
    return new LocalSsoSignIn(() => this.session$.value?.customToken ?? '');
  }

  private async refresh(customToken: string): Promise<string> {
    const session = await fetchSession(customToken);
    // The user may have signed out, or another one in, while this call was running, also in another tab.
    const isCurrent = [this.session$.value, readSession()].every(
      one => one?.customToken === customToken,
    );
    if (isCurrent) this.keep(session);
    return this.lastIdToken;
  }

  private keep(session: Session | undefined): void {
    if (session) localStorage.setItem(STORAGE_KEY, JSON.stringify(session));
    else localStorage.removeItem(STORAGE_KEY);
    this.session$.next(session);
  }
}

function readSession(): Session | undefined {
  const text = localStorage.getItem(STORAGE_KEY);
  return text?.startsWith('{') ? (JSON.parse(text) as Session) : undefined;
}

/** Undefined when the platform no longer knows the person. */
async function fetchSession(customToken: string): Promise<Session | undefined> {
  const requested = Date.now();
  const response = await fetch('/local-platform/id-token', { method: 'POST', body: customToken });
  if (response.status === 401) return undefined;
  if (!response.ok) throw new Error(`No ID token: ${response.status}`);
  const idToken = await response.text();
  const { iat, exp } = contentOf(idToken);
  return { customToken, idToken, expires: requested + (exp - iat) * 1000 };
}
