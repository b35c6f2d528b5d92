/** How long to wait for another tab, in milliseconds. Phones may suspend a tab that has its turn. */
const LONGEST_TURN = 60_000;

/**
 * Runs the work while no other tab runs work with this name. In browsers that forbid locks, tabs know
 * nothing of each other, and it runs at once.
 */
export async function inTurn<T>(name: string, work: () => Promise<T>): Promise<T> {
  let running: Promise<T> | undefined;
  const run = () => (running ??= work());
  try {
    await navigator.locks.request(name, { signal: AbortSignal.timeout(LONGEST_TURN) }, run);
  } catch {
    // Either there was no turn, or the work has failed, which the caller learns below.
  }
  return run();
}
