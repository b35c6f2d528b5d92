import { afterEach, vi } from 'vitest';

// `vi.waitFor` gives up after one second and has no setting for it. Give it as long as `expect.poll`.
const TIMEOUT = 20_000;
const { waitFor } = vi;

vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: TIMEOUT, ...options });

// The test document runs all animation frames from one timer. A test that replaces the timers would
// leave it waiting, and no later test in the worker would get a frame.
globalThis.requestAnimationFrame = callback =>
  Number(setTimeout(() => callback(performance.now()), 16));
globalThis.cancelAnimationFrame = handle => clearTimeout(handle);

// Test files share a worker, and the next file loads before Vitest restores anything. Replaced timers
// would stop it, and a time zone would change the dates that it creates.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});
