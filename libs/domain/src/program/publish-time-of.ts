import { fromWallClock, toWallClock } from './wall-clock.ts';

export interface ProgramPosition {
  /** Milliseconds from the program's start, or else a wall-clock time. */
  readonly offset: number;
  readonly relativeOffset: boolean;
}

/** When an item of a program appears where the program starts on `startDay`. */
export const publishTimeOf = ({ offset, relativeOffset }: ProgramPosition, startDay: Date): Date =>
  fromWallClock(relativeOffset ? toWallClock(startDay) + offset : offset);
