import { format } from 'date-fns';
import { fromWallClock } from '#domain/program/wall-clock.ts';
import { ProgramsMessages } from './programs-messages.ts';

const DAY = 86_400_000;

/** Returns the two lines of an item's badge: its day in the program, or its date. */
export function getDateControlsText(
  offset: bigint | undefined,
  isRelative: boolean,
  timestamp?: bigint,
): readonly [string, string] {
  if (isRelative) {
    return [ProgramsMessages.DAY, String(Math.floor(Number(offset ?? 0n) / DAY) + 1)];
  }
  // An item without a time counts as one for today.
  const time = [offset, timestamp].find(one => !!one) ?? offset;
  const date = time === undefined ? new Date() : fromWallClock(Number(time));
  return [format(date, 'MMM'), format(date, 'do')];
}
