/** How often a page without a connection looks whether it can restart, in milliseconds. */
const INTERVAL = 5000;
/** How long it waits for an answer each time, in milliseconds. */
const LONGEST_ATTEMPT = 15_000;

/** Whether the application could be loaded. Otherwise, a restart would leave an empty page. */
export async function canRestart(): Promise<boolean> {
  if (!navigator.onLine) return false;
  const signal = AbortSignal.timeout(LONGEST_ATTEMPT);
  return fetch('/', { method: 'HEAD', cache: 'no-store', signal }).then(
    ({ ok }) => ok,
    () => false,
  );
}

/** Resolves once the application could be loaded, or `isWaiting` returns false. */
export async function waitForConnection(isWaiting: () => boolean): Promise<void> {
  while (isWaiting() && !(await canRestart()))
    await new Promise(resolve => setTimeout(resolve, INTERVAL));
}
