/*
 * Checks that a finished search is announced once with its number of results, while pending states
 * and later changes of the count stay silent.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { announceResults } from './announce-results.ts';
import { Announcer } from './announcer.ts';

it('says what a search has found, also one that began before the first rows came', () => {
  const say = vi.spyOn(TestBed.inject(Announcer), 'say').mockReturnValue();
  const results = signal({ filter: '', count: 0, isPending: true });
  TestBed.runInInjectionContext(() => announceResults(results));
  const saidAfter = (filter: string, count: number, isPending = false) => {
    results.set({ filter, count, isPending });
    TestBed.tick();
    // Empties the recorded calls, so that each step returns just what was said since the previous
    // one.
    return say.mock.calls.splice(0).map(([text]) => text);
  };
  expect(saidAfter('', 0, true)).toEqual([]);
  expect(saidAfter('chess', 0, true)).toEqual([]);
  expect(saidAfter('chess', 1)).toEqual(['1 result']);
  // The filter is the same and nothing was pending, so one more row is not news.
  expect(saidAfter('chess', 2)).toEqual([]);
  expect(saidAfter('', 2, true)).toEqual([]);
  expect(saidAfter('', 30)).toEqual(['30 results']);
});
