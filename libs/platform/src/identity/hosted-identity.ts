import { type FirebaseOptions, initializeApp } from 'firebase/app';
import type { User } from 'firebase/auth';
import { ReplaySubject, switchMap } from 'rxjs';
import type { IdTokenClaims } from '#domain/token';
import { Identity } from './identity.ts';
import type { AuthSdk } from './load-auth-sdk.ts';
import type { SsoSignIn } from './sso-sign-in.ts';

export class HostedIdentity extends Identity {
  lastIdToken = '';
  private readonly auth;
  private readonly sdk: AuthSdk;
  private readonly user$ = new ReplaySubject<User | null>(1);

  readonly claims$ = this.user$.pipe(
    switchMap(async user => {
      const token = await user?.getIdTokenResult();
      return token?.claims['sorla'] as IdTokenClaims | undefined;
    }),
  );

  constructor(project: FirebaseOptions, sdk: AuthSdk) {
    super();
    this.sdk = sdk;
    this.auth = sdk.getAuth(initializeApp(project));
    sdk.onIdTokenChanged(this.auth, this.user$);
  }

  /** Whoever comes from another service and has no account here is nobody to the backend. */
  async getIdToken(forceRefresh = false): Promise<string> {
    const result = await this.auth.currentUser?.getIdTokenResult(forceRefresh);
    this.lastIdToken = result?.claims['sorla'] ? result.token : '';
    return this.lastIdToken;
  }

  async signInWithCustomToken(token: string): Promise<void> {
    await this.sdk.signInWithCustomToken(this.auth, token);
  }

  signOut(): Promise<void> {
    return this.sdk.signOut(this.auth);
  }

  async sso(): Promise<SsoSignIn> {
    const { HostedSsoSignIn } = await import('./hosted-sso-sign-in.ts');
    return new HostedSsoSignIn(this.auth, this.sdk);
  }
}
