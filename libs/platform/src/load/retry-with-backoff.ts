/** An hour, in milliseconds. Browsers don't wait at all if a delay exceeds 24 days. */
export const LONGEST_DELAY = 3_600_000;

/**
 * Tries again after each failure, and waits twice as many milliseconds each time. Gives up early once
 * the caller doesn't want the result any more.
 */
export async function retryWithBackoff<T>(
  operation: () => Promise<T>,
  retries: number,
  baseDelay: number,
  isWanted = () => true,
): Promise<T> {
  try {
    return await operation();
  } catch (error) {
    if (retries < 1) throw error;
    await new Promise(resolve => setTimeout(resolve, Math.min(baseDelay, LONGEST_DELAY)));
    if (!isWanted()) throw error;
    return retryWithBackoff(operation, retries - 1, baseDelay * 2, isWanted);
  }
}
