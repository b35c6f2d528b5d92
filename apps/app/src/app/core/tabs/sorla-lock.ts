export const SORLA_LOCK = 'sorlaChange';
/** How long a tab waits for the others, in milliseconds. Phones may suspend a tab that holds the lock. */
const LONGEST_WAIT = 60_000;

/**
 * Resolves to a function that releases the lock. Goes on without it if the others take too long. Browsers
 * that forbid locks forbid storage too, so their tabs know nothing of each other.
 */
const request = (mode: LockMode) =>
  new Promise<() => void>(taken => {
    const hold = () => new Promise<void>(release => taken(release));
    const start = async () => {
      const signal = AbortSignal.timeout(LONGEST_WAIT);
      await navigator.locks.request(SORLA_LOCK, { mode, signal }, hold);
    };
    start().catch(hold);
  });

/**
 * A tab that changes the Sorla holds this lock alone, and tabs that save something share it. So the
 * change waits for the saves of all tabs, and they wait for the change. The browser releases the lock
 * when a tab is closed.
 */
export class SorlaLock {
  private users = 0;
  private shared: Promise<() => void> | undefined;

  takeAlone(): Promise<() => void> {
    return request('exclusive');
  }

  /**
   * Everything that this tab does at the same time shares one request. Another one would queue behind a tab
   * that wants the lock alone, and that tab waits for this one.
   */
  async share(): Promise<() => void> {
    this.users += 1;
    const release = await (this.shared ??= request('shared'));
    return () => {
      this.users -= 1;
      if (this.users) return;
      this.shared = undefined;
      release();
    };
  }
}
