/*
 * Checks that a load which began before a switch was changed can't bring back the old position
 * when it ends.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { createSwitchableRows } from './create-switchable-rows.ts';

it('keeps a switch in its new position when an older answer arrives later', async () => {
  let stored = { id: 1, active: false };
  const load = vi.fn(() => Promise.resolve([stored]));
  const table = TestBed.runInInjectionContext(() =>
    createSwitchableRows({
      load,
      get: () => Promise.resolve(stored),
      // Changes what later loads return, like a server would.
      save: row => Promise.resolve((stored = row)),
      failed: 'Failed',
      succeeded: 'Saved',
    }),
  );
  await vi.waitFor(() => expect(table.rows()).toEqual([stored]));

  const older = [stored];
  let answer: (rows: typeof older) => void = vi.fn();
  // Holds back the second load until the test calls answer.
  load.mockImplementationOnce(() => new Promise(resolve => (answer = resolve)));
  table.source.reload();
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  await table.setActive(stored, true);
  // Delivers the rows from before the change, after the save has finished.
  answer(older);
  await vi.waitFor(() => expect(table.source.status()).toBe('resolved'));
  expect(table.rows()).toEqual([{ id: 1, active: true }]);
});
