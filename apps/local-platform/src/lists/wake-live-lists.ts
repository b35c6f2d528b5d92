import { EventEmitter, once } from 'node:events';

const emitter = new EventEmitter().setMaxListeners(0);

/**
 * Makes every open live list send its changes. This happens after each call and each job, so only
 * tests that change data directly need to call it.
 */
export function wakeLiveLists(): void {
  emitter.emit('wake');
}

/** Resolves at the next `wakeLiveLists`, or when the signal aborts. */
export const nextWake = (signal: AbortSignal): Promise<unknown> =>
  once(emitter, 'wake', { signal }).catch(() => undefined);
