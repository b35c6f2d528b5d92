/*
 * Runs `relativeTime`, its pipe, `injectNow` and `injectToday` on fake timers that start from the
 * fixed `START`, so expected texts and dates are exact. Real timers return after each test.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MINUTE, injectNow } from './inject-now.ts';
import { injectToday } from './inject-today.ts';
import { RelativeTimePipe } from './relative-time-pipe.ts';
import { relativeTime } from './relative-time.ts';

const START = new Date(2026, 2, 5, 10, 0, 0, 400).getTime();

beforeEach(() => vi.useFakeTimers({ now: START }));
afterEach(() => vi.useRealTimers());

// The date 5 seconds ahead reads as past because a distance below one minute ignores the
// direction. `0n` becomes 0, while `undefined` and 'soon' become NaN, and all three give an empty
// text.
it.each([
  [START - 12 * MINUTE, '12 minutes ago'],
  [String(START - 120 * MINUTE), '2 hours ago'],
  [BigInt(START + 3 * 24 * 60 * MINUTE), 'in 3 days'],
  [new Date(START + 5000), 'a few seconds ago'],
  [0n, ''],
  [undefined, ''],
  ['soon', ''],
])('describes %s as "%s"', (timestamp, text) => {
  expect(relativeTime(timestamp)).toBe(text);
});

@Component({ imports: [RelativeTimePipe], template: `{{ sent | relativeTime }}` })
class MessageComponent {
  protected readonly sent = START;
  readonly now = injectNow();
}

it('updates all times with one timer, which stops with the last user', async () => {
  const first = TestBed.createComponent(MessageComponent);
  await vi.advanceTimersByTimeAsync(300);
  const second = TestBed.createComponent(MessageComponent);
  const { now } = second.componentInstance;
  // 400 + 300 + 300 ms reaches 10:00:01.000 exactly, so the clock must tick on whole seconds, not
  // one second after a component was created.
  await vi.advanceTimersByTimeAsync(300);
  expect(now()).toEqual(new Date(2026, 2, 5, 10, 0, 1));
  expect(first.componentInstance.now()).toBe(now());

  first.destroy();
  await vi.advanceTimersByTimeAsync(5 * MINUTE);
  expect((second.nativeElement as HTMLElement).textContent).toBe('5 minutes ago');

  second.destroy();
  const stoppedAt = now();
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect(now()).toBe(stoppedAt);
});

it('shows the new day at once when a computer wakes up whose timers have paused', () => {
  const today = TestBed.runInInjectionContext(injectToday);
  expect(today()).toEqual(new Date(2026, 2, 5));
  // Moves the clock without firing any timer, so only the event below can bring the new day.
  vi.setSystemTime(new Date(2026, 2, 6, 7, 30));
  document.dispatchEvent(new Event('visibilitychange'));
  expect(today()).toEqual(new Date(2026, 2, 6));
});
