/** In milliseconds. */
const STEP = 12;

/**
 * Works through a long list in short steps, so that the page can react between them. Thousands of
 * people at once would block a slow machine for most of a second. Throws when the signal is
 * aborted.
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

/** A timer would not do: browsers delay timers in hidden tabs. */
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
