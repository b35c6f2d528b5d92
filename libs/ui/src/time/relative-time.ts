import { formatDistanceStrict } from 'date-fns';
import { MINUTE } from './inject-now.ts';

/**
 * A date or milliseconds since the epoch, which may be a decimal text or a 64-bit field of a
 * message.
 */
export type Timestamp = Date | number | bigint | string | null | undefined;

const RelativeTimeMessages = { MOMENT: 'a few seconds', MOMENT_AGO: 'a few seconds ago' } as const;

/** Returns "12 minutes ago" or "in 3 days", or "3 days" without the suffix. Empty for a missing time or 0. */
export function relativeTime(timestamp: Timestamp, { addSuffix = true } = {}): string {
  const time = Number(timestamp);
  if (!time) return '';
  const now = Date.now();
  // The device's clock may be behind the server's. A new comment must not appear to be in the
  // future.
  if (Math.abs(now - time) < MINUTE) {
    return addSuffix ? RelativeTimeMessages.MOMENT_AGO : RelativeTimeMessages.MOMENT;
  }
  return formatDistanceStrict(time, now, { addSuffix });
}
