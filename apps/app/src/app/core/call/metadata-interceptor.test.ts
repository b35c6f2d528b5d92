import { TestBed } from '@angular/core/testing';
import type { UnaryRequest, UnaryResponse } from '@connectrpc/connect';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Identity } from '#platform/identity/identity.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { metadataInterceptor } from './metadata-interceptor.ts';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/**
 * Sends a call whose answer has that status. Returns the headers that were sent and the messages
 * that the user saw.
 */
async function send(getIdToken: () => Promise<string>, status: string, headers = {}) {
  const snackBar = { open: vi.fn() };
  const identity = { lastIdToken: 'old', getIdToken: vi.fn(getIdToken) };
  TestBed.configureTestingModule({
    providers: [
      { provide: ENVIRONMENT_CONFIG, useValue: { version: '7.9.0' } },
      { provide: Identity, useValue: identity },
      { provide: SystemAlertSnackBarService, useValue: snackBar },
    ],
  });
  const request = { header: new Headers(headers) } as UnaryRequest;
  const response = { header: new Headers({ 'sl-status': status }) } as UnaryResponse;
  const intercept = TestBed.runInInjectionContext(metadataInterceptor);
  const answer = intercept(() => Promise.resolve(response))(request);
  await vi.advanceTimersByTimeAsync(10_000);
  await answer;
  return { sent: Object.fromEntries(request.header), told: snackBar.open.mock.calls.length };
}

const after = (delay: number, token: string) => () =>
  new Promise<string>(resolve => setTimeout(() => resolve(token), delay));

it.each([
  ['the token', after(0, 'new'), 'new'],
  ['a token that is just being refreshed', after(2000, 'new'), 'new'],
  ['the old token if that takes too long', after(60_000, 'new'), 'old'],
  ['the old token if that fails', () => Promise.reject(new Error('No network')), 'old'],
  ['no token while nobody is signed in', after(0, ''), undefined],
])('puts %s on a call', async (_what, getIdToken, token) => {
  const { sent } = await send(getIdToken, '0');
  expect(sent['token']).toBe(token);
  expect(sent).toMatchObject({ 'ngsw-bypass': 'true', 'sl-client-version': '7.9.0' });
});

it('tells that the sign-in has expired, but not of a call that speaks for somebody else', async () => {
  expect(await send(after(0, 'new'), '1')).toMatchObject({ told: 1 });
  TestBed.resetTestingModule();
  const { sent, told } = await send(after(0, 'new'), '1', { token: '' });
  expect([sent['token'], told]).toEqual(['', 0]);
});

it('does not tell it again to somebody who has gone to sign in', async () => {
  history.replaceState({}, '', '/landing/email');
  onTestFinished(() => history.replaceState({}, '', '/'));
  expect(await send(after(0, 'new'), '1')).toMatchObject({ told: 0 });
});

it('warns of a status that it does not know', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await send(after(0, 'new'), 'abc');
  expect(warn).toHaveBeenCalledWith('Unhandled TokenStatus', NaN);
});
