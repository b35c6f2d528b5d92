import { afterEach, vi } from 'vitest';

// `vi.waitFor` gives up after one second and has no setting for it. Give it as long as `expect.poll`.
const TIMEOUT = 20_000;
const { waitFor } = vi;

vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: TIMEOUT, ...options });

// Test files share a worker: timers that stay replaced would stop the next file.
afterEach(() => {
  vi.useRealTimers();
});
