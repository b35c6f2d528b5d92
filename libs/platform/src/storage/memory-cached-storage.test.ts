/*
 * Runs the cache under fake timers against a store that is backed by a map. The number of calls to
 * the store's `get` tells a value that came from memory from one that was fetched again.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MemoryCachedStorage } from './memory-cached-storage.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('asks the store again only after a while', async () => {
  const kept = new Map<string, unknown>([['urls:old', 'kept']]);
  const store = {
    get: vi.fn((key: string) => Promise.resolve(kept.get(key))),
    set: (key: string, value: unknown) => Promise.resolve(void kept.set(key, value)),
    delete: (key: string) => Promise.resolve(void kept.delete(key)),
    keys: () => Promise.resolve([...kept.keys()]),
  };
  const storage = new MemoryCachedStorage<string>(store, 'urls', 1000);

  expect([await storage.getItem('old'), await storage.getItem('old')]).toEqual(['kept', 'kept']);
  expect(store.get).toHaveBeenCalledOnce();
  // The first read started the timer of 1000 ms and the second didn't restart it, so this step
  // empties the memory.
  vi.advanceTimersByTime(1000);
  await storage.getItem('old');
  expect(store.get).toHaveBeenCalledTimes(2);

  await storage.setItem('new', 'value');
  expect(await storage.getItem('new')).toBe('value');
  await storage.removeItem('new');
  expect(await storage.getItem('new')).toBeUndefined();
});
