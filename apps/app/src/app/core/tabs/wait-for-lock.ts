/**
 * Resolves to whether no tab has the lock any more, or to false after `limit` milliseconds. Where the browser
 * forbids locks, tabs know nothing of each other, and nobody waits.
 */
export async function waitForLock(name: string, limit: number): Promise<boolean> {
  try {
    await navigator.locks.request(name, { signal: AbortSignal.timeout(limit) }, () => undefined);
    return true;
  } catch (error) {
    return !isTimeout(error);
  }
}

export const isTimeout = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'TimeoutError';
