/*
 * Checks how the answers of two stubbed shell plugins turn into one permission status, including
 * the cases where the diagnostic plugin gives no usable answer.
 */
import { NEVER } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { FirebaseMessagingNative } from './firebase-messaging-native.ts';

afterEach(() => void vi.unstubAllGlobals());

type Answer = (value?: unknown) => void;

it.each([
  ['never asked', (answer: Answer) => answer('not_determined'), 'unknown'],
  ['granted', (answer: Answer) => answer('authorized'), 'granted'],
  ['anything else', (answer: Answer) => answer('denied_always'), 'denied'],
  ['a failure, which the push plugin makes up for', (_: Answer, fail: Answer) => fail(), 'granted'],
  ['no such query', undefined, 'granted'],
])('reads the permission from the shell: %s', async (_, query, expected) => {
  const diagnostic = {
    permissionStatus: { GRANTED: 'authorized', NOT_REQUESTED: 'not_determined' },
    getRemoteNotificationsAuthorizationStatus: query,
  };
  vi.stubGlobal('cordova', { plugins: { diagnostic } });
  // This plugin says yes each time, so "granted" in the last two rows shows that it was asked
  // instead. It could not have produced the "unknown" and "denied" of the other rows.
  vi.stubGlobal('FirebasePlugin', { hasPermission: (answer: Answer) => answer(true) });
  const push = new FirebaseMessagingNative(NEVER, { ready: () => Promise.resolve() });
  expect(await push.getPermissionStatus()).toBe(expected);
});
