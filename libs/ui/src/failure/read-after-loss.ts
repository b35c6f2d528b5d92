import { mayBeSaved } from './failure-reason.ts';

/** How long a form waits for its record before the user can go on, in milliseconds. */
const LONGEST_WAIT = 10_000;

/**
 * Reads a record again if the answer to a change was lost, so that the form compares what the user
 * changes next with what was saved. Otherwise resolves to undefined, and if the record can't be read.
 */
export const readAfterLoss = async <T>(
  error: unknown,
  read: () => Promise<T>,
): Promise<T | undefined> => (mayBeSaved(error) ? readAfterFailure(read) : undefined);

/** Like `readAfterLoss`, for a change in several steps, of which the first may be saved in any case. */
export function readAfterFailure<T>(read: () => Promise<T>): Promise<T | undefined> {
  const limit = new Promise<undefined>(resolve => {
    setTimeout(() => resolve(undefined), LONGEST_WAIT);
  });
  return Promise.race([read().catch(() => undefined), limit]);
}
