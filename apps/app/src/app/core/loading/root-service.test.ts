/*
 * Checks that the root service passes on each outcome and counts unfinished work.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { RootService } from './root-service.ts';

it('hands each piece of work back as it ends, and shows the loader until all have', async () => {
  const root = TestBed.inject(RootService);
  let endLate!: () => void;
  const late = root.addLoadingPromise(new Promise<void>(resolve => (endLate = resolve)));
  expect(await root.addLoadingPromise(Promise.resolve('early'))).toBe('early');
  await expect(root.addLoadingPromise(Promise.reject(new Error('lost')))).rejects.toThrow('lost');
  // The success and the rejection have each lowered the count again, so it is down from three to
  // one.
  expect(root.isLoading()).toBe(true);
  endLate();
  await late;
  expect(root.isLoading()).toBe(false);
});
