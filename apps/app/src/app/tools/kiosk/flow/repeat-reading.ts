import { callErrorOf } from '#ui/failure/failure-reason.ts';
import { SECOND } from '#ui/time/inject-now.ts';

/** After a longer wait, a further one would hold up everybody. */
const QUICK_FAILURE = 5 * SECOND;

/** Repeats a call that only reads, up to twice, if the connection fails soon. */
export async function repeatReading<T>(read: () => Promise<T>, repeats = 2): Promise<T> {
  const start = Date.now();
  try {
    return await read();
  } catch (error) {
    const isLost = callErrorOf(error)?.name === 'NetworkError';
    if (!repeats || !isLost || Date.now() - start >= QUICK_FAILURE) throw error;
    return repeatReading(read, repeats - 1);
  }
}
