/*
 * Checks the text and status of the timer against a fixed current time of zero.
 */
import { expect, it } from 'vitest';
import { kioskHallPassTimer } from './kiosk-hall-pass-timer.ts';

// Zero seconds left still counts as active, and an overrun of 30.9 seconds is cut to 30.
it.each([
  [65, '1:05', 'Active'],
  [0, '0:00', 'Active'],
  [-30.9, '+0:30', 'Overdue'],
  [3847, '1:04:07', 'Active'],
])('shows %d seconds left as %s', (seconds, time, status) => {
  expect(kioskHallPassTimer(new Date(seconds * 1000), new Date(0))).toMatchObject({ time, status });
});
