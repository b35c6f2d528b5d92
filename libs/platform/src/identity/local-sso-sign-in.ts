import type { SsoIdentity, SsoProvider, SsoSignIn } from './sso-sign-in.ts';
import { contentOf } from './token-content.ts';

/**
 * Signs in through the local platform's page of accounts, which returns with a token in the URL's
 * fragment.
 */
export class LocalSsoSignIn implements SsoSignIn {
  private readonly customToken: () => string;

  constructor(customToken: () => string) {
    this.customToken = customToken;
  }

  start(provider: SsoProvider): Promise<boolean> {
    const page = encodeURIComponent(location.pathname + location.search);
    location.assign(`/local-platform/identity/${provider}?return=${page}`);
    return new Promise(() => undefined);
  }

  takeResult(): Promise<SsoIdentity | undefined> {
    const token = new URLSearchParams(location.hash.slice(1)).get('sso');
    if (!token) return Promise.resolve(undefined);
    history.replaceState(history.state, '', location.pathname + location.search);
    const { email, firstName, lastName } = contentOf(token).sso;
    return Promise.resolve({
      info: { email, firstName, lastName, emailVerified: !!email },
      getIdToken: () => Promise.resolve(token),
      discard: () => Promise.resolve(),
      link: async () => {
        const body = `${this.customToken()}\n${token}`;
        const { ok, status } = await fetch('/local-platform/link-identity', {
          method: 'POST',
          body,
        });
        if (!ok) throw new Error(`Not linked: ${status}`);
      },
    });
  }
}
