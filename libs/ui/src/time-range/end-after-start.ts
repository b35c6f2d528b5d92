import { type SchemaPath, validate } from '@angular/forms/signals';

export const INVALID_TIME_COMPARISON = 'invalidTimeComparison';

/** Times of day as "HH:mm" or "HH:mm:ss". */
export interface TimeRange {
  startTime: string;
  endTime: string;
}

interface Period extends TimeRange {
  startDate?: Date | null;
  endDate?: Date | null;
}

/**
 * Gives a group of a signal form the error `invalidTimeComparison` unless it ends after it starts. The group's
 * `startDate` and `endDate` count if it has them. Empty fields pass: `required` reports those.
 */
export function endAfterStart<T extends Period>(group: SchemaPath<T>): void {
  validate(group, ({ value }) => {
    const { startDate, startTime, endDate, endTime } = value();
    if (!startTime || !endTime || startDate === null || endDate === null) return undefined;
    const isInOrder = toInstant(endDate, endTime) > toInstant(startDate, startTime);
    return isInOrder ? undefined : { kind: INVALID_TIME_COMPARISON };
  });
}

/** Counts in UTC, where every day has all of its hours. */
function toInstant(day: Date | undefined, time: string): number {
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number);
  return Date.UTC(
    day?.getFullYear() ?? 0,
    day?.getMonth() ?? 0,
    day?.getDate() ?? 1,
    hours,
    minutes,
    seconds,
  );
}
