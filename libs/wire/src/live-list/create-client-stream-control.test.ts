import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { StatusCode } from '#generated/common';
import { StreamItemPosition } from '#generated/list_stream';
import { GrpcError } from '../client/grpc-error.ts';
import { createClientStreamControl } from './create-client-stream-control.ts';
import type { StreamMessage } from './item-list.ts';

const { WITHIN, FRONT_END } = StreamItemPosition;
const SECOND = 1000;

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const lostConnection = () => new GrpcError(new TypeError('network error'));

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
  let answerTime = 0;
  let isDown = false;
  const end = { cancel: vi.fn(), close: vi.fn(), call: '' };
  const answer = { status: StatusCode.OK, streamId: { id: 1 } };
  const control = vi.fn(() =>
    Object.assign(
      isDown
        ? Promise.reject(lostConnection())
        : new Promise(resolve => setTimeout(resolve, answerTime, answer)),
      end,
    ),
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
    breakStream: () => messages.error(lostConnection()),
    answerAfter: (seconds: number) => (answerTime = seconds * SECOND),
    goDown: () => (isDown = true),
  };
}

const LONG = ' '.repeat(18);
const SPINNER = '0'.repeat(19);

/*
 * Each character is a second. First, what happens:
 * - i: an item arrives, u: the first item changes
 * - ",": the mark that more items follow, ".": the mark of the list's end, x: the stream ends
 * - s: the backend answers requests 5 seconds late from now on, n: a minute late
 * - r: the list restarts, c: it is closed
 * - b: the stream breaks off, d: the backend can't be reached from now on
 * - o: the device goes offline
 *
 * Then what a reader sees who wants all items, like the calendar: the number of items, "|" once the list is
 * complete, or "!" for a lost connection. Last, how many requests that has taken.
 */
it.each([
  ['marks', 'ii,i.', '0022|', 2],
  ['marks on a slow network', 'i   i   ,   i   .', '0011222222222222|', 4],
  ['marks on a slow network, opened again', 'iii.ri   ii   .', '000|3333333333|', 2],
  ['marks, but no items', `.${LONG}   `, '|'.repeat(22), 1],
  ['a mark only while it is empty', '.ri     ', '|000111|', 3],

  ['no marks', 'iii      ', '0000333||', 2],
  ['no marks on a slow network', 'i   i      i     ', '001122222||333|||', 4],
  ['no marks and late answers', 'i      si         ', '00111|||22222222||', 3],
  ['no marks and constant changes', 'iuuuuuuuuuu', '00111||||||', 2],
  ['no marks and no items', `${LONG}    `, `${SPINNER}!!!`, 1],

  ['an end', `x${LONG}   `, '|'.repeat(22), 1],
  ['an end, opened again without marks', `iixri      `, '00|22222|||', 3],
  ['a reader who has left', `c${LONG}   `, `${SPINNER}000`, 1],

  ['messages that are held back', `${LONG}    iii.`, `${SPINNER}!!!!!!|`, 1],
  ['held back messages without marks', `${LONG}    iii      `, `${SPINNER}!!!!!!!333||`, 2],

  ['a stream that ends again and again', 'i.b i.b i.b i.', '0|||||||||||||', 4],
  ['a stream that ends while items are loading', 'i,ib i.', '011!!!|', 3],
  ['a backend that has gone', 'i.db  ', '0||!!!', 3],
  ['a device that has gone offline', 'i.o', '0|!', 2],
  ['a backend that no longer answers', `i.nb${LONG}  `, `0${'|'.repeat(22)}!`, 2],
])('shows a list with %s', async (_, happens, shown, requests) => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const { list, control, send, endStream, breakStream, answerAfter, goDown } = await openList();
  let sent = 0;
  const events: Readonly<Record<string, () => void>> = {
    i: () => send(item(sent++)),
    u: () => send(item(0)),
    ',': () => send(mark(WITHIN)),
    '.': () => send(mark(FRONT_END)),
    x: endStream,
    s: () => answerAfter(5),
    n: () => answerAfter(60),
    c: list.close,
    d: goDown,
    r() {
      sent = 0;
      list.restart();
    },
    b() {
      sent = 0;
      breakStream();
    },
    o() {
      vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
      window.dispatchEvent(new Event('offline'));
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

it('appends items without metadata', async () => {
  const { list, send } = await openList();
  for (const message of [item(0), { item: 'first' }, { item: 'second' }, mark(FRONT_END)])
    send(message);
  await vi.advanceTimersByTimeAsync(SECOND);
  expect(list.entries().map(entry => entry.item)).toEqual(['text', 'first', 'second']);
  expect(new Set(list.entries().map(({ itemId }) => itemId)).size).toBe(3);
  list.close();
});
