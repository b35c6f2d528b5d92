// A program's dates hold in every time zone, so they travel as what the clock on the wall shows,
// written as if it were UTC.

export const toWallClock = (time: Date): number =>
  time.getTime() - time.getTimezoneOffset() * 60_000;

export function fromWallClock(milliseconds: number): Date {
  const time = new Date(milliseconds);
  return new Date(
    time.getUTCFullYear(),
    time.getUTCMonth(),
    time.getUTCDate(),
    time.getUTCHours(),
    time.getUTCMinutes(),
    time.getUTCSeconds(),
  );
}
