/** A time in a program: either an offset from its start, or an absolute time. */
export type DateTimeOffset =
  | { readonly relative: true; readonly day: number; readonly time: string }
  | { readonly relative: false; readonly date: Date };

const [DAY, MINUTE] = [86_400_000, 60_000];

/**
 * Day 1 is the day on which the program starts. An absolute date is converted so that UTC shows the
 * day and time that were chosen.
 */
export function toOffsetMilliseconds(offset: DateTimeOffset): number {
  if (offset.relative) {
    const [hours = 0, minutes = 0] = offset.time.split(':').map(Number);
    return (offset.day - 1) * DAY + (hours * 60 + minutes) * MINUTE;
  }
  const { date } = offset;
  return date.getTime() - date.getTimezoneOffset() * MINUTE;
}

/** The reverse of `toOffsetMilliseconds`. */
export function fromOffsetMilliseconds(milliseconds: number, relative: boolean): DateTimeOffset {
  const time = new Date(milliseconds);
  if (relative) {
    return {
      relative,
      day: Math.floor(milliseconds / DAY) + 1,
      time: time.toISOString().slice(11, 16),
    };
  }
  const date = new Date(time.toISOString().slice(0, 19));
  return { relative, date };
}
