/*
 * Renders the account page with the outcome of each choice already in its link, so nothing has to
 * be remembered until the click. The path gives the service and the provider, `wayBack` turns the
 * query into a return address, and each link is that address plus a token or a sign of cancelling.
 */
import { SSO_PEOPLE } from '../session/sso-people.ts';
import { writeToken } from '../tokens.ts';
import { type PageEntry, htmlPage } from './html-page.ts';

/**
 * The parameters of an identity service: where it returns, who the person is, and what it sends if
 * they give up.
 */
interface Way {
  readonly target: string;
  readonly chosen: (token: string) => string;
  readonly cancelled: string;
}

/**
 * The page on which another identity service asks who one is. Each service has its own way back:
 *
 *     /identity/google?return=/landing/email
 *     /clever/oauth/authorize?redirect_uri=/&state=…
 *     /broker/login/google/CLIENT_ID?callback=/landing/email/rosterstream-callback?state=…
 */
export function chooseIdentity({ pathname, searchParams }: URL): string {
  // One segment comes before the service and is skipped. For "/x/broker/login/google/CLIENT_ID",
  // `path` is login, google, CLIENT_ID, and the provider is `path[1]`, "google".
  const [, , service, ...path] = pathname.split('/');
  const provider = { identity: path[0], clever: 'clever', broker: path[1] }[service!] ?? '';
  const { target, chosen, cancelled } = wayBack(service!, searchParams);

  const people = SSO_PEOPLE.map(({ firstName, lastName, email, note }): PageEntry => {
    const token = encodeURIComponent(writeToken({ sso: { provider, email, firstName, lastName } }));
    return {
      title: `${firstName} ${lastName}`,
      text: [email, note].filter(Boolean).join(' · '),
      href: target + chosen(token),
    };
  });
  const cancel = { title: 'Cancel', text: 'Go back without signing in', href: target + cancelled };
  return htmlPage(`Choose an account (${provider})`, [...people, cancel]);
}

function wayBack(service: string, query: URLSearchParams): Way {
  const target = query.get('return') ?? query.get('redirect_uri') ?? query.get('callback') ?? '/';
  // The base makes a relative target absolute, so "/landing/email" has the host localhost and
  // passes. `page` then leaves out the origin and the fragment.
  const { hostname, pathname, search } = new URL(target, 'http://localhost');
  if (hostname !== 'localhost') throw new Error(`${target} is no page of the client`);
  const page = pathname + search;

  if (service === 'identity') {
    return { target: page, chosen: token => `#sso=${token}`, cancelled: '' };
  }
  if (service === 'broker') {
    return {
      target: page,
      // Joined with "&" because the broker's callback already has a query, which starts with its
      // state.
      chosen: code => `&code=${code}`,
      cancelled: '&error=PROVIDER_NOT_ENABLED',
    };
  }
  // `get` decodes the state, so it is encoded again for the way back. Without a state, nothing is
  // echoed.
  const state = query.get('state');
  const echo = state ? `&state=${encodeURIComponent(state)}` : '';
  return {
    target: `${page}?provider=clever${echo}`,
    chosen: token => `&accessToken=${token}`,
    cancelled: '&error=access_denied',
  };
}
