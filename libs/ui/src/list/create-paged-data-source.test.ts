import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { StreamManager } from '../stream-manager/stream-manager.ts';
import { createPagedDataSource } from './create-paged-data-source.ts';

const fetch = vi.fn<(page: { offset: number; filter: string }) => Promise<string[]>>();
const fetchedPages = () => fetch.mock.calls.map(([{ offset, filter }]) => [offset, filter]);

type Options = Parameters<typeof createPagedDataSource<string, string>>[0];

function createSource(options: Pick<Options, 'countPresent' | 'takeFirstPage'> = {}) {
  return TestBed.runInInjectionContext(() =>
    createPagedDataSource({
      ...options,
      streamName: 'HomeFeed',
      limit: 3,
      filter: 'all',
      fetch: async page => (await fetch(page)).map(itemId => ({ itemId, item: itemId })),
    }),
  );
}
const idsOf = (source: ReturnType<typeof createSource>) =>
  source
    .entries()
    .map(({ itemId }) => itemId)
    .join('');

beforeEach(() => {
  vi.useFakeTimers();
  fetch.mockReset().mockResolvedValue(['a', 'b', 'c']);
});
afterEach(() => vi.useRealTimers());

it('loads pages until one is incomplete, and shows entries that moved between pages once', async () => {
  const source = createSource();
  source.seekFront();
  source.seekFront();
  await vi.runAllTimersAsync();
  fetch.mockResolvedValue(['c', 'd']);
  source.seekFront();
  await vi.runAllTimersAsync();
  source.seekFront();
  await vi.runAllTimersAsync();
  expect([idsOf(source), source.frontExhausted(), source.isFrontLoading()]).toEqual([
    'abcd',
    true,
    false,
  ]);
  expect(fetchedPages()).toEqual([
    [0, 'all'],
    [3, 'all'],
  ]);
});

it('takes over a page that was requested before, and requests the next ones itself', async () => {
  const early = ['x', 'y', 'z'].map(itemId => ({ itemId, item: itemId }));
  const takeFirstPage = vi.fn().mockReturnValueOnce(Promise.resolve(early));
  const source = createSource({ takeFirstPage });
  source.seekFront();
  await vi.runAllTimersAsync();
  expect([idsOf(source), fetchedPages()]).toEqual(['xyz', []]);
  source.seekFront();
  await vi.runAllTimersAsync();
  source.restart();
  await vi.runAllTimersAsync();
  expect(fetchedPages()).toEqual([
    [3, 'all'],
    [0, 'all'],
    [3, 'all'],
  ]);
});

it('requests the same page again after a failure', async () => {
  const source = createSource();
  source.seekFront();
  await vi.runAllTimersAsync();
  fetch.mockRejectedValueOnce(new Error('No connection')).mockResolvedValue(['d']);
  source.seekFront();
  await vi.runAllTimersAsync();
  expect([idsOf(source), source.error()]).toEqual(['abc', new Error('No connection')]);
  source.seekFront();
  await vi.runAllTimersAsync();
  expect([idsOf(source), source.error()]).toEqual(['abcd', undefined]);
  expect(fetchedPages().map(([offset]) => offset)).toEqual([0, 3, 3]);
});

it('ignores the answer for a previous filter', async () => {
  const source = createSource();
  let answerLate: (page: string[]) => void;
  fetch.mockReturnValueOnce(new Promise(resolve => (answerLate = resolve)));
  source.seekFront();
  await vi.advanceTimersByTimeAsync(100);
  fetch.mockResolvedValue(['x']);
  source.updateFilter('mine');
  answerLate!(['old']);
  await vi.runAllTimersAsync();
  expect(idsOf(source)).toBe('x');

  source.updateFilter('mine');
  await vi.runAllTimersAsync();
  expect(fetchedPages()).toEqual([
    [0, 'all'],
    [0, 'mine'],
  ]);
});

it('reloads as many entries as before, but only one page for a new filter', async () => {
  const source = createSource();
  const answerWith = (ids: string) =>
    fetch.mockImplementation(({ offset }) =>
      Promise.resolve(ids.slice(offset, offset + 3).split('')),
    );
  answerWith('abcdefgh');
  for (let page = 0; page < 2; page++) {
    source.seekFront();
    await vi.runAllTimersAsync();
  }
  answerWith('acdefgh');
  source.restart();
  expect(idsOf(source)).toBe('abcdef');
  await vi.runAllTimersAsync();
  expect(idsOf(source)).toBe('acdefg');
  source.seekFront();
  await vi.runAllTimersAsync();
  expect([idsOf(source), source.frontExhausted()]).toEqual(['acdefgh', true]);

  source.updateFilter('mine');
  await vi.runAllTimersAsync();
  expect(idsOf(source)).toBe('acd');
});

it('skips no entry after others have left the list', async () => {
  let backend = 'abcdefghij';
  fetch.mockImplementation(({ offset }) =>
    Promise.resolve(backend.slice(offset, offset + 3).split('')),
  );
  const source = createSource({
    countPresent: () => source.entries().filter(({ itemId }) => backend.includes(itemId)).length,
  });
  const readOn = async () => {
    source.seekFront();
    await vi.runAllTimersAsync();
  };
  await readOn();
  backend = 'cdefghij';
  await readOn();
  expect(idsOf(source)).toBe('abcdef');

  source.restart();
  await vi.runAllTimersAsync();
  expect(idsOf(source)).toBe('cdefgh');
  await readOn();
  expect(idsOf(source)).toBe('cdefghij');

  backend = 'ij';
  fetch.mockClear();
  source.restart();
  await vi.runAllTimersAsync();
  expect([idsOf(source), fetchedPages()]).toEqual(['ij', [[0, 'all']]]);
});

it.each([
  ['uncounted entries stay in the list', 0, 'abcdefgh'],
  ['uncounted entries leave the list later', 0, 'defgh'],
  ['too many entries are counted', 5, 'abcdefgh'],
])('skips none if %s', async (_, count, later) => {
  let backend = 'abcdefgh';
  fetch.mockImplementation(({ offset }) =>
    Promise.resolve(backend.slice(offset, offset + 3).split('')),
  );
  const source = createSource({ countPresent: () => count });
  for (let page = 0; page < 6; page++) {
    if (page === 2) backend = later;
    source.seekFront();
    await vi.runAllTimersAsync();
  }
  expect([idsOf(source), source.frontExhausted()]).toEqual(['abcdefgh', true]);
});

it('skips no entry after others have left the list during the load', async () => {
  let backend = 'abcdefg';
  fetch.mockImplementation(async ({ offset }) => {
    if (offset) await new Promise(resolve => setTimeout(resolve, 500));
    return backend.slice(offset, offset + 3).split('');
  });
  const source = createSource({
    countPresent: () => source.entries().filter(({ itemId }) => backend.includes(itemId)).length,
  });
  source.seekFront();
  await vi.runAllTimersAsync();
  source.seekFront();
  await vi.advanceTimersByTimeAsync(300);
  backend = 'bcdefg';
  await vi.runAllTimersAsync();
  expect(idsOf(source)).toBe('abcdef');
});

it('can be cleared and reloaded by its name', async () => {
  const source = createSource();
  source.seekFront();
  await vi.runAllTimersAsync();
  const manager = TestBed.inject(StreamManager);
  await manager.restartStreams(['', 'Polls', 'HomeFeed']);
  expect(idsOf(source)).toBe('');
  await vi.runAllTimersAsync();
  expect(idsOf(source)).toBe('abc');

  await expect(manager.restartStreamIfAvailable('Polls')).resolves.toBe(false);
  await expect(manager.restartStream('Polls')).rejects.toThrow("Stream 'Polls' is not registered");
});
