import { afterEach, vi } from 'vitest';

// `vi.waitFor` gives up after one second and has no setting for it. Give it as long as `expect.poll`.
const TIMEOUT = 20_000;
const { waitFor } = vi;

vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: TIMEOUT, ...options });

// Test files share a worker, and the next file loads before Vitest restores anything. Replaced timers
// would stop it, and a time zone would change the dates that it creates.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});
