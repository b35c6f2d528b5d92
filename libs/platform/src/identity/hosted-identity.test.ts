/*
 * Runs HostedIdentity and its sign-in through other services against a fake SDK. setUp() returns
 * the identity with become(), by which a test plays the SDK reporting another user. The mocks of
 * the SDK then show which calls were made, or fail on demand.
 */
import { deleteApp, getApps } from 'firebase/app';
import type { User } from 'firebase/auth';
import { type Observer, firstValueFrom } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { HostedIdentity } from './hosted-identity.ts';
import type { AuthSdk } from './load-auth-sdk.ts';

/**
 * The identity takes a user without the "sorla" claim for somebody who has no account.
 */
const claimsOf = (displayName: string) => ({ sorla: { person: { displayName } } });

/**
 * The token carries the claims in its middle part, because the identity reads them from there when
 * getIdTokenResult fails. They are encoded as UTF-8 first, so the "í" of "Lucía" takes two bytes.
 */
function fakeUser(claims: object, providers: string[] = []) {
  const payload = new TextEncoder().encode(JSON.stringify(claims));
  const accessToken = `header.${btoa(String.fromCharCode(...payload))}.signature`;
  return {
    accessToken,
    providerData: providers.map(providerId => ({ providerId })),
    getIdTokenResult: vi.fn().mockResolvedValue({ token: accessToken, claims }),
  };
}

function setUp(useEmulator = false) {
  const auth: { currentUser: object | null } = { currentUser: null };
  let observer: Observer<User | null>;
  const sdk = {
    getAuth: () => auth,
    // The identity passes its own subject as the observer. Keeping it lets become() push users
    // into it later.
    onIdTokenChanged: (_: unknown, given: typeof observer) => (observer = given),
    connectAuthEmulator: vi.fn(),
    linkWithRedirect: vi.fn(),
    signInWithCustomToken: vi.fn(),
    signInWithRedirect: vi.fn(),
    getRedirectResult: vi.fn(),
    GoogleAuthProvider: class {
      setCustomParameters = (parameters: object) => parameters;
    },
  };
  const identity = new HostedIdentity(
    { projectId: 'test', useEmulator },
    sdk as unknown as AuthSdk,
  );
  // The assignment runs before next(), as it must: the identity remembers a token only if its user
  // is still the current one.
  const become = (user: object | null) => observer.next((auth.currentUser = user) as User | null);
  return { identity, sdk, become };
}

// The apps are registered globally under one default name, and initializeApp throws if that name
// is taken with other options, as when useEmulator differs.
afterEach(() => Promise.all(getApps().map(deleteApp)));

it('stays signed in when a refresh fails, and follows later sign-outs and sign-ins', async () => {
  const { identity, become } = setUp();
  const names: unknown[] = [];
  identity.claims$.subscribe(claims => names.push(claims?.person.displayName));

  const offline = fakeUser(claimsOf('Lucía'));
  offline.getIdTokenResult.mockRejectedValue(new Error('auth/network-request-failed'));
  become(offline);
  // The last user is replayed to this new subscription, which looks up the token itself, so
  // lastIdToken is up to date once a value arrives.
  await firstValueFrom(identity.claims$);
  expect(identity.lastIdToken).toBe(offline.accessToken);

  become(null);
  await firstValueFrom(identity.claims$);
  expect(identity.lastIdToken).toBe('');

  become(fakeUser(claimsOf('Kofi')));
  await vi.waitFor(() => expect(names).toEqual(['Lucía', undefined, 'Kofi']));
});

it('speaks for the next person as soon as they have signed in', async () => {
  const { identity, sdk, become } = setUp();
  become(fakeUser(claimsOf('Lucía')));
  await identity.getIdToken();
  const next = fakeUser(claimsOf('Kofi'));
  // Nobody subscribes to claims$ in this test, so the new token can only come from
  // signInWithCustomToken() fetching it before it resolves.
  sdk.signInWithCustomToken.mockImplementation(() => become(next));
  await identity.signInWithCustomToken('');
  expect(identity.lastIdToken).toBe(next.accessToken);
});

it('sends no token for somebody who has no account here', async () => {
  const { identity, become } = setUp();
  become(fakeUser({}));
  expect(await identity.getIdToken()).toBe('');
});

// Only a member who hasn't linked Google yet is linked. The others sign in anew, even the member
// who has linked it.
it.each([
  ['nobody', null, 'signInWithRedirect'],
  ['a stranger', fakeUser({}), 'signInWithRedirect'],
  ['a member', fakeUser(claimsOf('Kofi')), 'linkWithRedirect'],
  ['a linked member', fakeUser(claimsOf('Kofi'), ['google.com']), 'signInWithRedirect'],
] as const)('asks for the Google account while %s is signed in', async (_, user, call) => {
  const { identity, sdk, become } = setUp();
  become(user);
  await (await identity.sso()).start('google');
  // The fake setCustomParameters returns its argument, so the parameters arrive where the SDK
  // would get the provider.
  const parameters = { prompt: 'select_account' };
  expect(sdk[call]).toHaveBeenCalledExactlyOnceWith(expect.anything(), parameters);
});

it.each([
  ['signed in', undefined, true],
  ['gave up', { code: 'auth/redirect-cancelled-by-user' }, false],
])('tells in the phone shell that the user is back and %s', async (_, error, expected) => {
  const { identity, sdk } = setUp();
  // Without an error, the mock returns at once, which start() reports as true.
  if (error) sdk.signInWithRedirect.mockRejectedValue(error);
  expect(await (await identity.sso()).start('google')).toBe(expected);
});

it('has no result for somebody who declined at Google', async () => {
  const { identity, sdk } = setUp();
  // takeResult() swallows only the codes for cancelling and rejects with any other error.
  sdk.getRedirectResult.mockRejectedValue({ code: 'auth/user-cancelled' });
  expect(await (await identity.sso()).takeResult()).toBeUndefined();
});

it.each([true, false])('connects to the emulator only if configured: %s', useEmulator => {
  // The constructor connects, so setUp() is enough, and Number turns the flag into one call or
  // none.
  expect(setUp(useEmulator).sdk.connectAuthEmulator).toHaveBeenCalledTimes(Number(useEmulator));
});
