import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { writeToken } from '#local-platform/tokens.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { LANDING_ROUTES } from './landing-routes.ts';

async function open(url: string, interceptors: Interceptor[] = []) {
  const session = await testSession([], interceptors);
  const router = TestBed.inject(Router);
  router.resetConfig([
    { path: 'landing', children: LANDING_ROUTES },
    { path: '**', children: [] },
  ]);
  const harness = await RouterTestingHarness.create(url);
  const page = harness.routeNativeElement!;
  const submit = async () => {
    await harness.fixture.whenStable();
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
  };
  return { ...session, page, router, submit };
}

it.each([
  ['/people?q=theo', '/people?q=theo'],
  ['https://elsewhere.example/people', '/landing/email'],
  ['//elsewhere.example/people', '/landing/email'],
])('goes on from the choice of a country to %s: %s', async (redirect, expected) => {
  const { page, router, submit } = await open(
    `/landing/country?redirect=${encodeURIComponent(btoa(redirect))}`,
  );
  page.querySelector<HTMLElement>('sl-toggle-group :is(input, button)')!.click();
  await submit();
  await vi.waitFor(() => expect(router.url).toBe(expected));
});

it('says that a PIN could not be checked, and keeps it', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const offline: Interceptor = () => () => Promise.reject(new ConnectError('', Code.Unavailable));
  const { page, submit } = await open('/landing/pin', [offline]);
  const field = page.querySelector('input')!;
  field.value = '62100000';
  field.dispatchEvent(new Event('input'));
  await submit();
  await vi.waitFor(() => expect(page.textContent).toContain('There is no connection'));
  expect(field.value.replace(/\D/g, '')).toBe('62100000');
});

it('sends nobody to their PIN whose address was typed while another was checked', async () => {
  let release = (): void => undefined;
  const isReleased = new Promise<void>(resolve => (release = resolve));
  const calls = vi.fn();
  const slowCheck: Interceptor = next => async request => {
    if (request.method.name !== 'Email') return next(request);
    calls();
    await isReleased;
    return next(request);
  };
  const { page, regions, submit } = await open('/landing/forgot', [slowCheck]);
  const { email } = regions[0]!.schools[0]!.people.get('lucia-ferreira')!;
  const type = (value: string) => {
    const field = page.querySelector('input')!;
    field.value = value;
    field.dispatchEvent(new Event('input'));
  };
  type(email);
  await submit();
  await vi.waitFor(() => expect(calls).toHaveBeenCalled());
  type('clara.whitlock@mapleridge.example');
  release();
  await vi.waitFor(() => expect(page.querySelector('sl-spinner')).toBeNull());
  expect(page.textContent).not.toContain('Your school has already added you');
  type(email);
  await vi.waitFor(() => expect(page.textContent).toContain('Your school has already added you'));
});

it('offers a way out of a slow sign-in, and still leads on once it has settled', async () => {
  const { page, router } = await open('/landing/joining');
  await vi.waitFor(() => expect(page.textContent).toContain('Back to sign-in'));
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
    start: () => Promise.resolve(true),
    takeResult: () => Promise.resolve(user),
  });
  page.querySelector<HTMLElement>('sl-sso-ui button')!.click();
  await vi.waitFor(() => expect(router.url).toBe('/'));
});
