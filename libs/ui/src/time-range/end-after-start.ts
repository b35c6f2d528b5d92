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
 * Adds the error `invalidTimeComparison` to a group of a signal form unless it ends after it
 * starts. `startDate` and `endDate` are taken into account if the group has them. Empty fields are
 * valid here: `required` reports those.
 */
export function endAfterStart<T extends Period>(group: SchemaPath<T>): void {
  validate(group, ({ value }) => {
    const { startDate, startTime, endDate, endTime } = value();
    if (!startTime || !endTime || startDate === null || endDate === null) return undefined;
    const isInOrder = toInstant(endDate, endTime) > toInstant(startDate, startTime);
    return isInOrder ? undefined : { kind: INVALID_TIME_COMPARISON };
  });
}

/** Uses UTC, where every day has 24 hours. */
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
