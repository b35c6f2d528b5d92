import { afterEach, vi } from 'vitest';

// `vi.waitFor` and `vi.waitUntil` give up after one second and have no setting for it. Give them as long
// as `expect.poll`.
const TIMEOUT = 20_000;
const { waitFor, waitUntil } = vi;
const patient = (options?: number | { timeout?: number; interval?: number }) =>
  typeof options === 'number' ? options : { timeout: TIMEOUT, ...options };

vi.waitFor = (callback, options) => waitFor(callback, patient(options));
vi.waitUntil = (callback, options) => waitUntil(callback, patient(options));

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

// Test files share the document, too. A press that opens a text field takes the focus until the next press.
afterEach(() => {
  if ('document' in globalThis)
    document.body.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
});
