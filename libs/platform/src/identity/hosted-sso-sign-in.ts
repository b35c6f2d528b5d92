import {
  type Auth,
  GoogleAuthProvider,
  OAuthProvider,
  type UserCredential,
  deleteUser,
  getAdditionalUserInfo,
  getRedirectResult,
  linkWithCredential,
  linkWithRedirect,
  signInWithRedirect,
} from 'firebase/auth';
import type { SsoIdentity, SsoProvider, SsoProviderInfo, SsoSignIn } from './sso-sign-in.ts';

const PROVIDERS = {
  google: { id: GoogleAuthProvider.PROVIDER_ID, create: () => new GoogleAuthProvider() },
  microsoft: { id: 'microsoft.com', create: () => new OAuthProvider('microsoft.com') },
} as const;

export class HostedSsoSignIn implements SsoSignIn {
  private readonly auth: Auth;

  constructor(auth: Auth) {
    this.auth = auth;
  }

  async start(provider: SsoProvider): Promise<void> {
    const { currentUser } = this.auth;
    const { id, create } = PROVIDERS[provider];
    const isLinked = currentUser?.providerData.some(({ providerId }) => providerId === id);
    // Whoever came from another service and has no account here starts anew.
    const claims = (await currentUser?.getIdTokenResult())?.claims;
    if (currentUser && claims?.['sorla'] && !isLinked)
      await linkWithRedirect(currentUser, create());
    else await signInWithRedirect(this.auth, create());
  }

  async takeResult(): Promise<SsoIdentity | undefined> {
    const result = await getRedirectResult(this.auth);
    const credential =
      result &&
      (result.providerId === PROVIDERS.google.id
        ? GoogleAuthProvider.credentialFromResult(result)
        : OAuthProvider.credentialFromResult(result));
    if (!credential) return undefined;

    const { user } = result;
    return {
      info: infoOf(result),
      getIdToken: () => user.getIdToken(),
      discard: () => deleteUser(user),
      link: async () => {
        await linkWithCredential(this.auth.currentUser!, credential);
      },
    };
  }
}

/** Google and Microsoft name the parts of a name differently. */
function infoOf(result: UserCredential): SsoProviderInfo {
  const { email, displayName, emailVerified } = result.user;
  const profile = (getAdditionalUserInfo(result)?.profile ?? {}) as Record<string, string>;
  const [first = '', ...others] = (displayName ?? '').split(' ');
  return {
    email: email ?? '',
    firstName: profile['given_name'] ?? profile['givenName'] ?? first,
    lastName: profile['family_name'] ?? profile['surname'] ?? others.join(' '),
    emailVerified,
  };
}
