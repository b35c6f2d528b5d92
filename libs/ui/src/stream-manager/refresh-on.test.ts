/*
 * Checks that `refreshOn` neither loses a change during a load nor loads twice for one restart.
 * Each load adds its resolver to `answers`, which lets the test end the loads one by one and count
 * them.
 */
import { resource } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { refreshOn } from './refresh-on.ts';
import { StreamManager } from './stream-manager.ts';

it('reloads after a change that was reported during a load', async () => {
  const answers: ((name: string) => void)[] = [];
  const name = TestBed.runInInjectionContext(() => {
    const loaded = resource({ loader: () => new Promise<string>(answer => answers.push(answer)) });
    refreshOn(['People', 'Groups'], loaded);
    return loaded;
  });
  await vi.waitFor(() => expect(answers).toHaveLength(1));

  // The first load is still running, so the reload only becomes due. It starts after 'Ada' has
  // arrived.
  await TestBed.inject(StreamManager).restartStreams('People');
  answers[0]!('Ada');
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[1]!('Adaline');
  await vi.waitFor(() => expect(name.value()).toBe('Adaline'));

  // The connection has returned. One load is enough for both names.
  await TestBed.inject(StreamManager).restartAllStreams();
  await vi.waitFor(() => expect(answers).toHaveLength(3));
  answers[2]!('Ada');
  await vi.waitFor(() => expect(name.isLoading()).toBe(false));
  // Runs the waiting effects, so that a reload that is still due would start and be counted below.
  TestBed.tick();
  expect(answers).toHaveLength(3);
});
