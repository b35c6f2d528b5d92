import { initializeApp } from 'firebase/app';
import type { Auth, User } from 'firebase/auth';
import { ReplaySubject, switchMap } from 'rxjs';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import { Identity } from './identity.ts';
import type { AuthSdk } from './load-auth-sdk.ts';
import type { SsoSignIn } from './sso-sign-in.ts';
import { contentOf } from './token-content.ts';
import type { HostedProject } from './create-identity.ts';

export class HostedIdentity extends Identity {
  lastIdToken = '';
  private readonly auth: Auth;
  private readonly sdk: AuthSdk;
  private readonly user$ = new ReplaySubject<User | null>(1);

  readonly claims$ = this.user$.pipe(
    switchMap(async user => {
      // A refresh fails when the device is offline. The person is still signed in, with their old token.
      const result = await user?.getIdTokenResult().catch(() => readStoredToken(user));
      if (user === this.auth.currentUser) this.remember(result);
      return result?.claims['sorla'] as IdTokenClaims | undefined;
    }),
  );

  constructor(project: HostedProject, sdk: AuthSdk) {
    super();
    this.sdk = sdk;
    this.auth = sdk.getAuth(initializeApp(project));
    if (project.useEmulator) sdk.connectAuthEmulator(this.auth, 'http://localhost:9099');
    sdk.onIdTokenChanged(this.auth, this.user$);
  }

  async getIdToken(forceRefresh = false): Promise<string> {
    this.remember(await this.auth.currentUser?.getIdTokenResult(forceRefresh));
    return this.lastIdToken;
  }

  async signInWithCustomToken(token: string): Promise<void> {
    await this.sdk.signInWithCustomToken(this.auth, token);
    // Calls that start now must not seem to be those of the person before.
    await this.getIdToken();
  }

  signOut(): Promise<void> {
    return this.sdk.signOut(this.auth);
  }

  async sso(): Promise<SsoSignIn> {
    const { HostedSsoSignIn } = await import('./hosted-sso-sign-in.ts');
    return new HostedSsoSignIn(this.auth, this.sdk);
  }

  /**
   * Keeps the token unless it belongs to somebody who came from another service and has no account
   * here. The backend doesn't know such a person.
   */
  private remember(result: Token | undefined): void {
    this.lastIdToken = result?.claims['sorla'] ? result.token : '';
  }
}

interface Token {
  readonly token: string;
  readonly claims: Readonly<Record<string, unknown>>;
}

/** The SDK has no call that returns an expired token, but it keeps one on the user. */
function readStoredToken(user: User & { accessToken?: string }): Token | undefined {
  const { accessToken: token = '' } = user;
  return token ? { token, claims: { ...contentOf(token) } } : undefined;
}
