/*
 * Checks the two ways a click can take: to pages that are already open, or to one that must be
 * opened first. Mock pages record the messages and the focus calls.
 */
import { expect, it, vi } from 'vitest';
import { createClickRelay } from './click-relay.ts';

const page = () => ({ postMessage: vi.fn(), focus: vi.fn(() => Promise.resolve()) });
const clickWith = (data: unknown) => ({
  msgType: 'fbMsgWebNotificationClick',
  payload: { type: 'notification', data, notification: { title: 'Hi', body: '' } },
});

it('tells every open page, and focuses the first', async () => {
  const open = [page(), page()];
  const openWindow = vi.fn();
  const clicks = createClickRelay({ matchAll: () => Promise.resolve(open), openWindow });
  await clicks.relay({ title: 'Hi', body: '', data: { FCM_MSG: { data: { newDm: 'CAc=' } } } });
  // Only the inner `data` arrives, without the `FCM_MSG` wrapper.
  expect(open[1]!.postMessage).toHaveBeenCalledWith(clickWith({ newDm: 'CAc=' }));
  expect(open.map(({ focus }) => focus.mock.calls.length)).toEqual([1, 0]);
  expect(openWindow).not.toHaveBeenCalled();
});

it('opens a page, and waits until that one can take the click', async () => {
  const opened = page();
  const openWindow = vi.fn(() => Promise.resolve(opened));
  const clicks = createClickRelay({ matchAll: () => Promise.resolve([]), openWindow });
  // Nobody waits yet, so this releases nothing. Only a page that reports after the click may end
  // the wait.
  clicks.pageIsReady();
  const relayed = clicks.relay({ title: 'Hi', body: '', data: null });
  await vi.waitFor(() => expect(openWindow).toHaveResolved());
  // The window is open, but the message is held until the next `pageIsReady`.
  expect(opened.postMessage).not.toHaveBeenCalled();
  clicks.pageIsReady();
  await relayed;
  // Null data has become an empty object.
  expect(opened.postMessage).toHaveBeenCalledWith(clickWith({}));
});
