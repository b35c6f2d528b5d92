/** In milliseconds. */
const STEP = 12;

/**
 * Works through a long list in steps, between which the page gets its turn: a school's thousands of people
 * take a slow machine most of a second. Fails once the signal is aborted.
 */
export async function eachInSteps<T>(
  items: Iterable<T>,
  work: (item: T) => void,
  signal?: AbortSignal,
): Promise<void> {
  let start = performance.now();
  for (const item of items) {
    work(item);
    if (performance.now() - start < STEP) continue;
    await nextTask();
    signal?.throwIfAborted();
    start = performance.now();
  }
}

/** Not a timer, which browsers hold back in hidden tabs. */
function nextTask(): Promise<void> {
  return new Promise(resolve => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(undefined);
  });
}
