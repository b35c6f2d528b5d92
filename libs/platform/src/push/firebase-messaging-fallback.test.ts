/*
 * Takes the fallback through one sign-in under fake timers, with stubbed documents: a first write
 * that fails, the next heartbeat, one message and the sign-out.
 */
import { BehaviorSubject, Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import type { StoredDocument } from '../documents/documents.ts';
import { FirebaseMessagingFallback } from './firebase-messaging-fallback.ts';

it('is where the person is once there is a connection, and takes each message once', async () => {
  const added = new Map<string, Subject<StoredDocument>>();
  const documents = {
    list: vi.fn(),
    // `Map.set` returns the map, so `get` yields the new subject, through which the test later
    // delivers a message.
    added: (path: string) => added.set(path, new Subject()).get(path)!,
    set: vi.fn().mockRejectedValueOnce(new Error('Offline')).mockResolvedValue(undefined),
    delete: vi.fn().mockResolvedValue(undefined),
  };
  vi.useFakeTimers();
  const personHash$ = new BehaviorSubject('');
  const messaging = new FirebaseMessagingFallback(documents, personHash$);
  const received: unknown[] = [];
  messaging.messageReceived$.subscribe(message => received.push(message));
  messaging.startup();

  personHash$.next('clara');
  await vi.advanceTimersByTimeAsync(10_000);
  // The write at 0 ms fails and its retry at 10,000 ms succeeds, which makes two.
  expect(documents.set).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(1_790_000);
  // 10,000 + 1,790,000 = 1,800,000 ms, exactly one heartbeat after the start, so a third write has
  // followed.
  expect(documents.set.mock.calls.map(([path]) => path as string)).toEqual(
    Array(3).fill('messaging/clara'),
  );
  const data = { notificationMessageB64: 'aGk=' };
  added.get('messaging/clara/messages')!.next({ id: '7', data: { data }, isNew: false });
  expect(received).toEqual([{ type: 'data', data }]);
  expect(documents.delete).toHaveBeenLastCalledWith('messaging/clara/messages/7');

  // An empty hash ends the presence, and its teardown deletes the person's document.
  personHash$.next('');
  expect(documents.delete).toHaveBeenLastCalledWith('messaging/clara');
  vi.useRealTimers();
});
