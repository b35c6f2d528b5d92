/*
 * Checks that `StreamManager` tells lists apart by object and not by name, and what happens once a
 * name has no list left: one method resolves to false, the other rejects.
 */
import { expect, it, vi } from 'vitest';
import { StreamManager } from './stream-manager.ts';

it('keeps a list when another one with the same name is removed', async () => {
  const manager = new StreamManager();
  const [first, second] = [{ restart: vi.fn() }, { restart: vi.fn() }];
  const endFirst = manager.register(first, 'HomeFeed');
  // The second call unregisters the list at once.
  manager.register(second, 'HomeFeed')();

  await manager.restartStream('HomeFeed');
  expect(first.restart).toHaveBeenCalledExactlyOnceWith({ clear: true });
  expect(second.restart).not.toHaveBeenCalled();

  endFirst();
  expect(await manager.restartStreamIfAvailable('HomeFeed')).toBe(false);
  await expect(manager.restartStream('HomeFeed')).rejects.toThrow(
    "Stream 'HomeFeed' is not registered",
  );
});
