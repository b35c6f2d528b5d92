/*
 * Runs the web implementation against a stubbed browser and library, to check when it asks for a
 * token, announces that one is available, retries and deletes. `start` sets up the globals for a
 * given permission, and each test steers the library through its mocks.
 */
import { NEVER } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { FirebaseMessagingWeb } from './firebase-messaging-web.ts';

afterEach(() => void vi.unstubAllGlobals());

function start(permission: NotificationPermission) {
  // Writes to the same object that `Notification.permission` reads, so later checks see the new
  // permission.
  const page = { permission, requestPermission: () => (page.permission = 'granted') };
  vi.stubGlobal('Notification', page);
  const unsubscribe = vi.fn();
  const pushManager = { getSubscription: () => Promise.resolve({ unsubscribe }) };
  const getRegistration = () => Promise.resolve({ pushManager });
  vi.stubGlobal('navigator', { serviceWorker: { getRegistration } });
  const sdk = { onMessage: vi.fn(), getToken: vi.fn(), deleteToken: vi.fn() };
  const store = { get: vi.fn(), set: vi.fn() };
  const push = new FirebaseMessagingWeb(() => Promise.resolve(sdk), store, NEVER);
  return { sdk, unsubscribe, push };
}

it('has no token until the user allows notifications, and then says so', async () => {
  const { sdk, push } = start('default');
  sdk.getToken.mockResolvedValue('token');
  const refreshed = vi.fn();
  push.tokenRefresh$.subscribe(refreshed);
  expect(await push.getToken()).toBe('');
  await push.deleteCurrentToken();
  // No token was ever taken, so the deletion went to the browser's subscription and not to the
  // library.
  expect(sdk.deleteToken).not.toHaveBeenCalled();

  await push.requestPermission();
  expect(refreshed).toHaveBeenCalledOnce();
  expect(await push.getToken()).toBe('token');
  await push.deleteCurrentToken();
  expect(sdk.deleteToken).toHaveBeenCalledOnce();
});

it('asks once more after a failed unsubscription, and else fails with the first error', async () => {
  const { sdk, push } = start('granted');
  const first = { code: 'messaging/token-unsubscribe-failed' };
  sdk.getToken.mockRejectedValueOnce(first).mockResolvedValueOnce('second');
  expect(await push.getToken()).toBe('second');
  sdk.getToken.mockRejectedValueOnce(first).mockRejectedValueOnce(new Error('second'));
  // `toBe` compares identity, so this proves that the caller gets the first error and not that of
  // the retry.
  await expect(push.getToken()).rejects.toBe(first);
});

it('ends the subscription of a page that was reloaded before its token was deleted', async () => {
  const { push, unsubscribe } = start('granted');
  // A new instance has taken no token, just like a page after a reload.
  await push.deleteCurrentToken();
  expect(unsubscribe).toHaveBeenCalledOnce();
});
