import type { Auth, UserCredential } from 'firebase/auth';
import type { AuthSdk } from './load-auth-sdk.ts';
import type { SsoIdentity, SsoProvider, SsoProviderInfo, SsoSignIn } from './sso-sign-in.ts';

const PROVIDERS = {
  google: { id: 'google.com', create: (sdk: AuthSdk) => new sdk.GoogleAuthProvider() },
  microsoft: {
    id: 'microsoft.com',
    create: (sdk: AuthSdk) => new sdk.OAuthProvider('microsoft.com'),
  },
} as const;

/** When the user declines, or closes the page of the service in the phone shell. */
const CANCELLED = ['auth/user-cancelled', 'auth/redirect-cancelled-by-user'];

export class HostedSsoSignIn implements SsoSignIn {
  private readonly auth: Auth;
  private readonly sdk: AuthSdk;

  constructor(auth: Auth, sdk: AuthSdk) {
    this.auth = auth;
    this.sdk = sdk;
  }

  async start(provider: SsoProvider): Promise<boolean> {
    const { currentUser } = this.auth;
    const { id, create } = PROVIDERS[provider];
    const isLinked = currentUser?.providerData.some(({ providerId }) => providerId === id);
    // Somebody who came from another service and has no account here signs in anew instead of
    // linking.
    const claims = (await currentUser?.getIdTokenResult())?.claims;
    const isMember = currentUser && claims?.['sorla'] && !isLinked;
    // On a shared device, the service would otherwise take the account of the person before.
    const service = create(this.sdk).setCustomParameters({ prompt: 'select_account' });
    try {
      if (isMember) await this.sdk.linkWithRedirect(currentUser, service);
      else await this.sdk.signInWithRedirect(this.auth, service);
      return true;
    } catch (error) {
      ignoreCancelled(error);
      return false;
    }
  }

  async takeResult(): Promise<SsoIdentity | undefined> {
    const result = await this.sdk.getRedirectResult(this.auth).catch(ignoreCancelled);
    const credential =
      result &&
      (result.providerId === PROVIDERS.google.id
        ? this.sdk.GoogleAuthProvider.credentialFromResult(result)
        : this.sdk.OAuthProvider.credentialFromResult(result));
    if (!credential) return undefined;

    const { user } = result;
    return {
      info: infoOf(result, this.sdk),
      getIdToken: () => user.getIdToken(),
      discard: () => this.sdk.deleteUser(user),
      link: async () => {
        await this.sdk.linkWithCredential(this.auth.currentUser!, credential);
      },
    };
  }
}

function ignoreCancelled(error: unknown): null {
  if (CANCELLED.includes((error as { code?: string }).code ?? '')) return null;
  throw error;
}

/** Google and Microsoft name the parts of a name differently. */
function infoOf(result: UserCredential, sdk: AuthSdk): SsoProviderInfo {
  const { email, displayName, emailVerified } = result.user;
  const profile = (sdk.getAdditionalUserInfo(result)?.profile ?? {}) as Record<string, string>;
  const [first = '', ...others] = (displayName ?? '').split(' ');
  return {
    email: email ?? '',
    firstName: profile['given_name'] ?? profile['givenName'] ?? first,
    lastName: profile['family_name'] ?? profile['surname'] ?? others.join(' '),
    emailVerified,
  };
}
