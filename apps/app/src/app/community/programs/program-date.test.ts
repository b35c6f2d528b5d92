/*
 * Checks the badge text for relative days, absolute dates and missing times. Each row feeds the
 * two returned strings, joined by a space, into one comparison.
 */
import { format } from 'date-fns';
import { expect, it } from 'vitest';
import { getDateControlsText } from './program-date.ts';

// Day 2 spans 86,400,000 to 172,799,999 ms.
it.each([
  [0n, true, undefined, 'Day 1'],
  [86_400_000n, true, undefined, 'Day 2'],
  [172_799_999n, true, undefined, 'Day 2'],
  [BigInt(Date.UTC(2026, 2, 5, 23, 59)), false, undefined, 'Mar 5th'],
  [undefined, false, BigInt(Date.UTC(2026, 4, 1)), 'May 1st'],
  [0n, false, undefined, 'Jan 1st'],
  [undefined, false, 0n, format(new Date(), 'MMM do')],
])('shows %s (relative: %s) or %s as "%s"', (offset, isRelative, timestamp, text) => {
  expect(getDateControlsText(offset, isRelative, timestamp).join(' ')).toBe(text);
});
