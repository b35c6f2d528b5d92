import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { StatusCode } from '#generated/common';
import { StreamItemPosition } from '#generated/list_stream';
import { createClientStreamControl } from './create-client-stream-control.ts';
import type { StreamMessage } from './item-list.ts';

const { WITHIN, FRONT_END } = StreamItemPosition;
const SECOND = 1000;

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

const mark = (position: StreamItemPosition): StreamMessage<string> => ({
  itemMetadata: { id: '', index: 0, placeholder: true, position },
});
const item = (index: number): StreamMessage<string> => ({
  itemMetadata: { id: `item-${index}`, index, placeholder: false, position: WITHIN },
  item: 'text',
});

/** Opens a list whose messages the test sends. */
async function openList() {
  let messages = new Subject<StreamMessage<string>>();
  const end = { cancel: vi.fn(), close: vi.fn(), call: '' };
  const answer = { status: StatusCode.OK, streamId: { id: 1 } };
  const control = vi.fn(() =>
    Object.assign(new Promise(resolve => setTimeout(resolve, 0, answer)), end),
  );
  const stream = () => Object.assign((messages = new Subject()).asObservable(), end);
  const list = createClientStreamControl<string>(control as never, stream);
  list.seekFront();
  await vi.advanceTimersByTimeAsync(0);
  return {
    control,
    list,
    send: (message: StreamMessage<string>) => messages.next(message),
    endStream: () => messages.complete(),
  };
}

const LONG = ' '.repeat(18);
const SPINNER = '0'.repeat(19);

/*
 * Each character is a second. First, what happens:
 * - i: an item arrives
 * - ",": the mark that more items follow, ".": the mark of the list's end, x: the stream ends
 * - r: the list restarts, c: it is closed
 *
 * Then what a reader sees who wants all items, like the calendar: the number of items, "|" once the list is
 * complete, or "!" for a lost connection. Last, how many requests that has taken.
 */
it.each([
  ['marks', 'ii,i.', '0022|', 2],
  ['marks, but no items', `.${LONG}   `, '|'.repeat(22), 1],

  ['an end', `x${LONG}   `, '|'.repeat(22), 1],
  ['a reader who has left', `c${LONG}   `, `${SPINNER}000`, 1],

  ['messages that are held back', `${LONG}    iii.`, `${SPINNER}!!!!!!|`, 1],
])('shows a list with %s', async (_, happens, shown, requests) => {
  const { list, control, send, endStream } = await openList();
  let sent = 0;
  const events: Readonly<Record<string, () => void>> = {
    i: () => send(item(sent++)),
    ',': () => send(mark(WITHIN)),
    '.': () => send(mark(FRONT_END)),
    x: endStream,
    c: list.close,
    r() {
      sent = 0;
      list.restart();
    },
  };
  let seen = '';
  for (const event of happens) {
    events[event]?.();
    await vi.advanceTimersByTimeAsync(SECOND);
    const { error, frontExhausted, isFrontLoading, entries } = list;
    seen += error() ? '!' : frontExhausted() ? '|' : `${entries().length}`;
    if (!isFrontLoading() && !frontExhausted() && !error()) list.seekFront();
  }
  expect(seen).toBe(shown);
  expect(control).toHaveBeenCalledTimes(requests);
  list.close();
});
