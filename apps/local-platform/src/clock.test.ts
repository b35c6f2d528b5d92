/*
 * Tests the clock along its two paths: an explicit `advance`, and the timer that the clock sets
 * for its next job. Fake timers stand in for the system's, so the simulated time moves only when a
 * test moves it.
 */
import { addDays } from 'date-fns/addDays';
import { addMinutes } from 'date-fns/addMinutes';
import { format } from 'date-fns/format';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SCHOOL_MORNING, clock } from './clock.ts';
import { nextWake } from './lists/wake-live-lists.ts';

const MINUTE = 60_000;
const inMinutes = (minutes: number) => addMinutes(clock.now(), minutes);

beforeEach(() => {
  // Must come before the reset, which derives its offset from `Date.now()`. With that frozen, each
  // test starts at exactly 10:15.
  vi.useFakeTimers();
  clock.reset(SCHOOL_MORNING);
});
afterEach(() => {
  // Clears the pending timer while the fake timers that created it are still installed.
  clock.reset();
  vi.useRealTimers();
});

it('runs the jobs on the way in order, each at its own time', () => {
  const log: string[] = [];
  const note = (name: string) => () => log.push(`${name} ${format(clock.now(), 'HH:mm')}`);
  clock.at(inMinutes(20), note('last'));
  // The inner time is computed when the outer job runs at 10:20, which gives 10:25. The overdue
  // job below logs 10:15, since the clock never goes back for a job.
  clock.at(inMinutes(5), () => clock.at(inMinutes(5), note('chained')));
  clock.at(inMinutes(-5), note('overdue'));
  clock.at(inMinutes(31), note('too late'));
  const cancel = clock.at(inMinutes(15), note('cancelled'));
  cancel();

  clock.advance(30 * MINUTE);
  note('end')();
  expect(log).toEqual(['overdue 10:15', 'chained 10:25', 'last 10:35', 'end 10:45']);
});

it('runs jobs as time passes, wakes the live lists and survives a job that fails', async () => {
  const logError = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const [soon, nextTerm] = [vi.fn(), vi.fn()];
  clock.at(inMinutes(1), () => {
    throw new Error('broken job');
  });
  clock.at(inMinutes(1), soon);
  clock.at(addDays(clock.now(), 90), nextTerm);
  // Starts waiting before the time moves, so that the wake-up caused by the jobs isn't missed.
  const woken = nextWake(new AbortController().signal);

  vi.advanceTimersByTime(2 * MINUTE);
  await woken;
  expect([logError, soon, nextTerm].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0]);
  // 90 days exceed the longest timer delay of about 24.9 days, so the clock has to set its timer
  // several times before this job is due.
  vi.advanceTimersByTime(91 * 24 * 60 * MINUTE);
  expect(nextTerm).toHaveBeenCalledOnce();
  logError.mockRestore();
});
