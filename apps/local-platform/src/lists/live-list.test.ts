// @vitest-environment jsdom
import type { Interceptor } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { createClientStreamControl } from '#wire/live-list/create-client-stream-control.ts';
import type { ListSource } from './list-source.ts';
import { liveList } from './live-list.ts';
import { SCHOOL_MORNING } from '../clock.ts';
import { hallPasses } from '../hall-pass/hall-passes.ts';
import { hallPassManager } from '../hall-pass/hall-pass-manager.ts';
import { platformService } from '../platform-service.ts';
import { testPlatform } from '../test-platform.ts';
import { wakeLiveLists } from './wake-live-lists.ts';

/**
 * The key of this person's record in `school.people`. The grade test opens its list without naming
 * a caller and still changes this record, so it relies on `testPlatform` using this person by
 * default.
 */
const TEACHER = 'clara-whitlock';

/**
 * The client and the platform of a live list of passes, with a connection that can be interrupted.
 */
function openPasses(caller?: string) {
  // Stands for the network connection. One "cut" event breaks the streams that are open at that
  // moment, while a stream opened later gets a promise of its own and works again.
  const line = new EventTarget();
  const cutLine: Interceptor = next => async request => {
    const response = await next(request);
    // Unary calls such as `createHallPass` pass through untouched.
    if (!response.stream) return response;
    const cut = new Promise<never>((_, reject) => {
      line.addEventListener('cut', () => reject(new TypeError('network error')));
    });
    return { ...response, message: untilCut(response.message, cut) };
  };
  const { school, transport } = testPlatform([hallPassManager], {
    caller,
    interceptors: [cutLine],
    now: SCHOOL_MORNING,
  });
  const client = grpcClient(HallPassManager, transport);
  const { streamSorlaHallPasses, streamSorlaHallPassesControl } = client;
  // The control call opens the list and returns its ID. The stream call delivers the items for
  // that ID, and later seeks go through the control call again.
  const list = createClientStreamControl(streamSorlaHallPassesControl, streamSorlaHallPasses);
  // Tests change this array directly. An open stream looks at it again when it is woken.
  const { passes } = hallPasses(school);

  const addPasses = (count: number) => {
    // The list recognizes items by ID, so the IDs must not repeat. A count of 50 gives 50000 to
    // 50049 and a count of 30 gives 30000 to 30029, but the same count twice would give
    // duplicates.
    for (let id = 0; id < count; id++) passes.push({ ...passes[0]!, id: 1000 * count + id });
    wakeLiveLists();
  };
  const names = () =>
    list.entries().map(({ item }) => item.hallPass?.recipientPersonView?.firstName);
  const isWhole = () => expect(list.frontExhausted()).toBe(true);
  return {
    school,
    passes,
    client,
    list,
    names,
    addPasses,
    isWhole,
    cut: () => line.dispatchEvent(new Event('cut')),
  };
}

/**
 * Races every message against the cut. A stream that is waiting quietly for changes thus fails at
 * once, not at its next message.
 */
async function* untilCut<T>(messages: AsyncIterable<T>, cut: Promise<never>) {
  const iterator = messages[Symbol.asyncIterator]() as AsyncIterator<T, undefined>;
  for (;;) {
    const next = await Promise.race([iterator.next(), cut]);
    if (next.done) return;
    yield next.value;
  }
}

it('follows what happens in the school, and changes no more than that', async () => {
  const { passes, client, list, names, isWhole } = openPasses();
  list.seekFront();
  await vi.waitFor(isWhole);
  expect(names()).toHaveLength(passes.length);

  // No `wakeLiveLists` is needed here, because a call wakes the lists by itself.
  await client.createHallPass({ personHashIssuedTo: ['leila-haddad'], hallPassTypeId: 1 });
  await vi.waitFor(() => expect(names().at(-1)).toBe('Leila'));

  const before = list.entries();
  // Changes the object in place. The server notices this because its window compares with a copy
  // of what it sent.
  passes[3]!.note = 'Hurry';
  wakeLiveLists();
  await vi.waitFor(() => expect(list.entries()[3]?.item.hallPass?.note).toBe('Hurry'));
  // Compares by identity: entries that didn't change must still be the same objects.
  expect(list.entries().filter((entry, index) => entry !== before[index])).toHaveLength(1);

  // Moves the last pass to the front, then drops the one that was first. The former second pass
  // therefore ends up right behind the moved one.
  passes.unshift(passes.pop()!);
  passes.splice(1, 1);
  wakeLiveLists();
  await vi.waitFor(() => expect(names().slice(0, 2)).toEqual(['Leila', 'Jonas']));
  expect(names()).toHaveLength(passes.length);

  // The server fixes the filter when a list opens, so a new filter can't be applied to the stream
  // that is already running.
  list.updateFilter({ query: 'lei' });
  await vi.waitFor(() => expect(names()).toEqual(['Leila']));
  list.close();
});

it('brings a long list in batches, and all that comes after its end', async () => {
  const { list, addPasses, isWhole } = openPasses();
  addPasses(50);
  list.seekFront();
  await vi.waitFor(() => expect(list.isFrontLoading()).toBe(false));
  expect([list.entries().length, list.frontExhausted()]).toEqual([20, false]);

  // The second seek must have no effect while the first is loading. If both reached the server,
  // all 59 passes would arrive instead of 40.
  list.seekFront();
  list.seekFront();
  await vi.waitFor(() => expect(list.isFrontLoading()).toBe(false));
  expect(list.entries()).toHaveLength(40);

  list.seekFront();
  await vi.waitFor(isWhole);
  // The end has been reached, so the new passes arrive without another seek: 59 and 30 make 89.
  addPasses(30);
  await vi.waitFor(() => expect(list.entries()).toHaveLength(89));
  list.close();
});

it('takes up a lost connection by itself, and keeps the place', async () => {
  const { passes, list, addPasses, isWhole, cut } = openPasses();
  addPasses(60);
  list.seekFront();
  await vi.waitFor(() => expect(list.isFrontLoading()).toBe(false));
  list.seekFront();
  await vi.waitFor(() => expect(list.entries()).toHaveLength(40));

  cut();
  // Happens while the client is cut off, so the change has to arrive through the stream that
  // replaces the broken one.
  passes[3]!.note = 'Hurry';
  // Collects the state at each look. A list that shrank or showed an error for a moment would fail
  // the test, even if it recovered afterwards.
  const seen = new Set<string>();
  await vi.waitFor(() => {
    // From the second look on, the stream is closed. A reader may ask for more all the same.
    if (seen.size) list.seekFront();
    window.dispatchEvent(new Event('online'));
    seen.add(`${list.entries().length} ${list.error()?.name}`);
    expect(list.entries()[3]?.item.hallPass?.note).toBe('Hurry');
  });
  expect(seen).toEqual(new Set(['40 undefined']));

  list.seekFront();
  await vi.waitFor(isWhole);
  expect(list.entries()).toHaveLength(passes.length);
  list.close();
});

it.each([
  ['has left', { isArchived: true }],
  ['is no teacher any more', { role: 'PARENT' as const }],
])('sends nothing more once its reader %s', async (_, change) => {
  const { school, list, names, addPasses, isWhole } = openPasses(TEACHER);
  list.seekFront();
  await vi.waitFor(isWhole);
  const before = names();
  // Puts a new record in place of the old one. The stream looks its reader up by hash in each
  // round, so it doesn't go on with the record from its opening.
  school.people.set(TEACHER, { ...school.people.get(TEACHER)!, ...change });
  addPasses(1);
  await vi.waitFor(() => expect(list.error()).toBeDefined());
  // The added pass must not have slipped through before the error.
  expect(names()).toEqual(before);
  list.close();
});

/** The client of a live list of passes that have only an ID. */
function openIds(length: number, rest: Partial<ListSource<{ hallPass: { id: number } }>>) {
  const access = { streamSorlaHallPasses: 'open', streamSorlaHallPassesControl: 'open' } as const;
  const ids = platformService(HallPassManager, access, school => {
    const list = liveList(school, {
      // Each ID equals the item's position, so the IDs at both ends show which part the client
      // holds.
      find: () => Array.from({ length }, (_, id) => ({ hallPass: { id } })),
      idOf: ({ hallPass }) => String(hallPass.id),
      ...rest,
    });
    return { streamSorlaHallPasses: list.stream, streamSorlaHallPassesControl: list.control };
  });
  const { school, transport } = testPlatform([ids]);
  const client = grpcClient(HallPassManager, transport);
  const { streamSorlaHallPasses, streamSorlaHallPassesControl } = client;
  const list = createClientStreamControl(streamSorlaHallPassesControl, streamSorlaHallPasses);
  return { school, list };
}

it('opens in its middle and grows both ways', async () => {
  const { list } = openIds(100, { opensAt: () => 50 });
  const ends = () => [list.entries().at(0)?.itemId, list.entries().at(-1)?.itemId];
  // The first batch starts at `opensAt` and has the default size of 20: 50 to 69.
  list.seekFront();
  await vi.waitFor(() => expect(ends()).toEqual(['50', '69']));

  list.seekBack();
  await vi.waitFor(() => expect(ends()).toEqual(['30', '69']));
  expect([list.backExhausted(), list.isBackLoading()]).toEqual([false, false]);

  // A seek brings as many items as are held, here 40. From 30 that would go below zero, so the
  // part starts at 0 and the back end is reached.
  list.seekBack();
  await vi.waitFor(() => expect(ends()).toEqual(['0', '69']));
  expect([list.backExhausted(), list.frontExhausted()]).toEqual([true, false]);
  list.close();
});

it("filters by the reader's present record", async () => {
  const { school, list } = openIds(1, {
    rules: { query: (_item, grade, reader) => reader.grade === grade },
  });
  list.updateFilter({ query: '8' });
  // Nothing matches yet, but the empty list still reports its end. That is why the item can arrive
  // later without a seek.
  list.seekFront();
  await vi.waitFor(() => expect(list.frontExhausted()).toBe(true));
  expect(list.entries()).toHaveLength(0);
  school.people.set(TEACHER, { ...school.people.get(TEACHER)!, grade: '8' });
  wakeLiveLists();
  await vi.waitFor(() => expect(list.entries()).toHaveLength(1));
  list.close();
});

it('reports an error to people who may not see the list', async () => {
  const { list } = openPasses('theo-lindqvist');
  list.seekFront();
  // Code 7 is PERMISSION_DENIED in gRPC.
  await vi.waitFor(() => expect(list.error()).toMatchObject({ name: 'GrpcError', code: 7 }));
  expect(list.isFrontLoading()).toBe(false);
});
