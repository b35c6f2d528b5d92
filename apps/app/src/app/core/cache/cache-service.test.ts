import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CacheService } from './cache-service.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('fetches once for all who ask at the same time, and again when the time is over', async () => {
  const fetch = vi.fn((list: string) => Promise.resolve(`${list} ${fetch.mock.calls.length}`));
  const members = new CacheService().create('members', fetch, { ttl: 60 });

  expect(await Promise.all([members.get('a'), members.get('a')])).toEqual(['a 1', 'a 1']);
  vi.advanceTimersByTime(60 * 60_000);
  expect(await members.get('a')).toBe('a 1');
  expect(await members.get('b')).toBe('b 2');
  vi.advanceTimersByTime(1);
  expect(await members.get('a')).toBe('a 3');
  expect(await members.revalidate('a')).toBe('a 4');
  vi.setSystemTime(Date.now() - 1); // The device's clock is set back.
  expect(await members.get('a')).toBe('a 5');
});

it('keeps the old value, and no failure, when a fetch fails', async () => {
  const fetch = vi.fn(() => Promise.resolve('terms'));
  const terms = new CacheService().create('terms', fetch);
  await terms.get();
  fetch.mockRejectedValueOnce(new Error('offline'));
  await expect(terms.revalidate()).rejects.toThrow('offline');
  expect(await terms.get()).toBe('terms');
});

it.each([
  ['the Sorla changes', (cache: CacheService) => cache.clearAll()],
  ['the lists are cleared', (cache: CacheService) => cache.clearCacheByNamespace('x', 'stats')],
])('does not keep what is on its way when %s', async (_event, clear) => {
  const cache = new CacheService();
  const answer: ((sorla: string) => void)[] = [];
  const stats = cache.create('stats:sorla', () => new Promise(resolve => answer.push(resolve)));

  const early = stats.get();
  clear(cache);
  const late = stats.get();
  answer[1]!('Maple Ridge');
  expect(await late).toBe('Maple Ridge');
  answer[0]!('Oak Hill');
  expect(await early).toBe('Oak Hill');
  expect(await stats.get()).toBe('Maple Ridge');
});
