import { CoreMessages } from '../core-messages.ts';
import { isTimeout } from './wait-for-lock.ts';

/** How long to wait for another tab, in milliseconds. Phones may suspend a tab that has its turn. */
const LONGEST_TURN = 30_000;

/**
 * Runs the work while no other tab runs work with this name. Rejects if the other tab needs too long,
 * because it may still succeed. In browsers that forbid locks, tabs know nothing of each other, and the
 * work runs at once.
 */
export async function inTurn<T>(name: string, work: () => Promise<T>): Promise<T> {
  let running: Promise<T> | undefined;
  const run = () => (running ??= work());
  try {
    await navigator.locks.request(name, { signal: AbortSignal.timeout(LONGEST_TURN) }, run);
  } catch (error) {
    // If the work itself has failed, the caller learns it below.
    if (!running && isTimeout(error)) throw error;
  }
  return run();
}

/**
 * Returns a message for failed work that had to wait for its turn. Pass it to a call runner as
 * `failed`.
 */
export const unlessInOtherTab = (failed: string) => (error: unknown) =>
  isTimeout(error) ? CoreMessages.IN_OTHER_TAB : failed;
