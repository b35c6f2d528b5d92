/*
 * Checks the order, the time lines and the page limit of the log.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { OutputLog } from './output-log.ts';

// Otherwise the fake clock of one test would carry over to the next.
afterEach(() => vi.useRealTimers());

it('puts the newest line first, and the time beneath the first line after a pause', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 12, 15, 4, 5) });
  const log = new OutputLog();
  log.appendOutput('one');
  log.appendOutput('two');
  // Longer than the pause of 1000 ms, so the next line gets a new time.
  vi.advanceTimersByTime(2000);
  log.appendOutput('three');
  expect(log.output()).toBe('three\n[3:04:07 pm]\ntwo\none\n[3:04:05 pm]\n');
});

it('puts a page aside once it is full', () => {
  const log = new OutputLog();
  log.appendOutput('x'.repeat(4000));
  // 4001 characters plus 1001 make at least 5002 with the line breaks, which exceeds the limit of
  // 5000.
  log.appendOutput('y'.repeat(1000));
  expect([log.output(), log.outputPages().length]).toEqual(['', 1]);
  log.appendOutput('z');
  expect(log.output()).toContain('z');
});
