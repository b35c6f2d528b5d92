import { expect, it } from 'vitest';
import { isPollClosed } from './poll-state.ts';

const inSeconds = (seconds: number) => BigInt(Date.now() + 1000 * seconds);

it.each([
  ['has no end', 0n, false, false],
  ['ends later', inSeconds(3600), false, false],
  ['has ended', inSeconds(-1), false, true],
  ['was closed early', inSeconds(3600), true, true],
])('a poll that %s', (_, closeTimestamp, pollClosed, isClosed) => {
  expect(isPollClosed({ closeTimestamp, pollClosed })).toBe(isClosed);
});
