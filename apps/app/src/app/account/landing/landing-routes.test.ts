/*
 * Tests the sign-in pages through the real route table. `open` sets up a session, mounts the
 * routes below `/landing` and returns the page with a `submit`. For races, `holdBack` supplies an
 * interceptor that stops one named call, so that a test can type in the meantime and then
 * `release` it. Pages and answers arrive asynchronously, so the tests poll for results with
 * `vi.waitFor`.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { DEMO_KIOSK_PIN } from '#local-platform/session/accounts.ts';
import { writeToken } from '#local-platform/tokens.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { LANDING_ROUTES } from './landing-routes.ts';

async function open(url: string, interceptors: Interceptor[] = []) {
  const session = await testSession([], interceptors);
  const router = TestBed.inject(Router);
  // The catch-all gives addresses outside `/landing`, such as `/people`, a place to arrive at;
  // without it the router would reject them.
  router.resetConfig([
    { path: 'landing', children: LANDING_ROUTES },
    { path: '**', children: [] },
  ]);
  const harness = await RouterTestingHarness.create(url);
  const page = harness.routeNativeElement!;
  const submit = async () => {
    // Lets pending rendering finish, so that the form has taken in what was typed or clicked
    // before it is submitted.
    await harness.fixture.whenStable();
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
  };
  return { ...session, page, router, submit };
}

/** Holds back the calls of a method until `release`. */
function holdBack(method: string) {
  let release = (): void => undefined;
  const isReleased = new Promise<void>(resolve => (release = resolve));
  const called = vi.fn();
  const interceptor: Interceptor = next => async request => {
    if (request.method.name !== method) return next(request);
    called();
    // Once released, the promise stays resolved, so later calls of the same method pass without
    // waiting.
    await isReleased;
    return next(request);
  };
  return { interceptor, called, release };
}

function type(page: Element, value: string): void {
  const field = page.querySelector('input')!;
  field.value = value;
  // Setting `value` from code fires no event, so the form learns of the text only through this
  // one.
  field.dispatchEvent(new Event('input'));
}

// A path within the application is kept. The other two name a different host, the last one without
// a protocol, and must end on the email page.
it.each([
  ['/people?q=theo', '/people?q=theo'],
  ['https://elsewhere.example/people', '/landing/email'],
  ['//elsewhere.example/people', '/landing/email'],
])('goes on from the choice of a country to %s: %s', async (redirect, expected) => {
  // Base64 can contain `+`, `/` and `=`, so it is escaped for the query.
  const { page, router, submit } = await open(
    `/landing/country?redirect=${encodeURIComponent(btoa(redirect))}`,
  );
  page.querySelector<HTMLElement>('sl-toggle-group :is(input, button)')!.click();
  await submit();
  await vi.waitFor(() => expect(router.url).toBe(expected));
});

it('says that a PIN could not be checked, and keeps it', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Never calls `next`, so each request that passes through it fails as if there were no
  // connection.
  const offline: Interceptor = () => () => Promise.reject(new ConnectError('', Code.Unavailable));
  const { page, submit } = await open('/landing/pin', [offline]);
  type(page, '62100000');
  await submit();
  await vi.waitFor(() => expect(page.textContent).toContain('There is no connection'));
  // Compares digits only, so that separators in the field don't matter.
  expect(page.querySelector('input')!.value.replace(/\D/g, '')).toBe('62100000');
});

it('calls no PIN wrong that was typed while another was checked', async () => {
  const { called, interceptor, release } = holdBack('Pin');
  const { page, submit } = await open('/landing/pin', [interceptor]);
  const isRefused = () => page.querySelector('[aria-invalid=true]') !== null;
  type(page, '62100000');
  await submit();
  // The second PIN may be typed only once the first call has begun; otherwise the second would be
  // the one that is sent.
  await vi.waitFor(() => expect(called).toHaveBeenCalled());
  type(page, '62100001');
  release();
  await vi.waitFor(() => expect(page.querySelector('sl-spinner')).toBeNull());
  expect(isRefused()).toBe(false);
  // The late refusal of 62100000 left 62100001 unmarked. Submitting that one shows that a refusal
  // of the current PIN still appears.
  await submit();
  await vi.waitFor(() => expect(isRefused()).toBe(true));
});

it('sends nobody to their PIN whose address was typed while another was checked', async () => {
  const { called, interceptor, release } = holdBack('Email');
  const { page, regions, submit } = await open('/landing/forgot', [interceptor]);
  const { email } = regions[0]!.schools[0]!.people.get('lucia-ferreira')!;
  type(page, email);
  await submit();
  await vi.waitFor(() => expect(called).toHaveBeenCalled());
  type(page, 'clara.whitlock@mapleridge.example');
  release();
  await vi.waitFor(() => expect(page.querySelector('sl-spinner')).toBeNull());
  expect(page.textContent).not.toContain('Your school has already added you');
  // The answer for this address was held back while another was in the field. It counts again once
  // the address is back.
  type(page, email);
  await vi.waitFor(() => expect(page.textContent).toContain('Your school has already added you'));
});

it('offers a way out of a slow sign-in, and still leads on once it has settled', async () => {
  const { page, router } = await open('/landing/joining');
  await vi.waitFor(() => expect(page.textContent).toContain('Back to sign-in'));
  // Starts only after the way out is shown, so the page must still react to a sign-in that comes
  // late.
  await TestBed.inject(AuthService).login('clara.whitlock@mapleridge.example', 'maple');
  await vi.waitFor(() => expect(router.url).toBe('/'));
});

it('signs in with Google in the phone shell, which keeps this page open meanwhile', async () => {
  const { identity, page, router } = await open('/landing/email');
  const info = {
    email: 'dele.adeyemi@mapleridge.example',
    firstName: 'Dele',
    lastName: 'Adeyemi',
    emailVerified: true,
  };
  const user = {
    info,
    getIdToken: () => Promise.resolve(writeToken({ sso: { provider: 'google', ...info } })),
    discard: () => Promise.resolve(),
    link: () => Promise.resolve(),
  };
  vi.spyOn(identity, 'sso').mockResolvedValue({
    // The page is still open when this resolves, so the result is taken without a new page load.
    start: () => Promise.resolve(true),
    takeResult: () => Promise.resolve(user),
  });
  // Google comes first in the list of providers, so the first button is its own.
  page.querySelector<HTMLElement>('sl-sso-ui button')!.click();
  await vi.waitFor(() => expect(router.url).toBe('/'));
});

const CLARA = 'clara.whitlock@mapleridge.example';

/** What Chromium does with a stored password, and a keychain. People begin with another event. */
const fillIn = (page: Element) => {
  // A `keydown` must not count as typing. Only the `beforeinput` that `press` sends separates the
  // third case below from the second.
  page.querySelector('input')!.dispatchEvent(new Event('keydown', { bubbles: true }));
  type(page, CLARA);
};
const press = (page: Element) =>
  page.querySelector('input')!.dispatchEvent(new InputEvent('beforeinput', { bubbles: true }));

it.each([
  ['nobody has begun to sign in', [], 'Welcome Back!'],
  ['the browser has filled in the form', [fillIn], 'Welcome Back!'],
  ['somebody has begun to type', [press, fillIn], 'Sign In'],
])('when the stored session is restored late and %s', async (_, actions, heading) => {
  const { page } = await open('/landing/email');
  for (const act of actions) act(page);
  await TestBed.inject(AuthService).login(CLARA, 'maple');
  TestBed.inject(Store).dispatch(AuthActions.restored());
  // Runs pending effects and rendering, so that the heading is compared after the page has had a
  // chance to react.
  TestBed.tick();
  await vi.waitFor(() => expect(page.querySelector('h1')?.textContent).toBe(heading));
});

it('leads a kiosk on whose session is restored late, whatever was pressed', async () => {
  const { page, router } = await open('/landing/email');
  // This keeps a personal session from taking over the page in the test above, but must not hold
  // back a kiosk.
  press(page);
  await TestBed.inject(AuthService).loginToKiosk(CLARA, DEMO_KIOSK_PIN);
  TestBed.inject(Store).dispatch(AuthActions.restored());
  await vi.waitFor(() => expect(router.url).toBe('/'));
});
