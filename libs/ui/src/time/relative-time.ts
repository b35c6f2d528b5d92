import { formatDistanceStrict } from 'date-fns';
import { MINUTE } from './inject-now.ts';

/** Milliseconds since the epoch, also as decimal text or as a 64-bit field of a message. */
export type Timestamp = Date | number | bigint | string | null | undefined;

const RelativeTimeMessages = { MOMENT: 'a few seconds', MOMENT_AGO: 'a few seconds ago' } as const;

/** Returns "12 minutes ago" or "in 3 days", or "3 days" without the suffix. Empty for a missing time or 0. */
export function relativeTime(timestamp: Timestamp, { addSuffix = true } = {}): string {
  const time = Number(timestamp);
  if (!time) return '';
  const now = Date.now();
  // The device's clock may lag behind the server's, and a new comment must not lie in the future.
  if (Math.abs(now - time) < MINUTE) {
    return addSuffix ? RelativeTimeMessages.MOMENT_AGO : RelativeTimeMessages.MOMENT;
  }
  return formatDistanceStrict(time, now, { addSuffix });
}
