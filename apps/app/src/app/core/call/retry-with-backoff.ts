/** Tries again after each failure, and waits twice as many milliseconds each time. */
export async function retryWithBackoff<T>(
  operation: () => Promise<T>,
  retries: number,
  baseDelay: number,
): Promise<T> {
  try {
    return await operation();
  } catch (error) {
    if (retries < 1) throw error;
    await new Promise(resolve => setTimeout(resolve, baseDelay));
    return retryWithBackoff(operation, retries - 1, baseDelay * 2);
  }
}
