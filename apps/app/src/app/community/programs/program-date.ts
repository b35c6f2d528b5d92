import { format } from 'date-fns';
import { fromWallClock } from '#domain/program/wall-clock.ts';
import { ProgramsMessages } from './programs-messages.ts';

const DAY = 86_400_000;

/** The two lines of an item's badge: its day in the program, or its date on the clock of the wall. */
export function getDateControlsText(
  offset: bigint | undefined,
  isRelative: boolean,
  timestamp?: bigint,
): readonly [string, string] {
  if (isRelative) {
    return [ProgramsMessages.DAY, String(Math.floor(Number(offset ?? 0n) / DAY) + 1)];
  }
  // An item without any time counts as one of today.
  const time = [offset, timestamp].find(one => !!one) ?? offset;
  const date = time === undefined ? new Date() : fromWallClock(Number(time));
  return [format(date, 'MMM'), format(date, 'do')];
}
