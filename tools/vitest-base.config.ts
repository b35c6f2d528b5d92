import { defineConfig } from 'vitest/config';

// What both unit test runs share. The limits only end a test that hangs: on a busy machine, a lazy
// import alone can take several seconds.
export default defineConfig({
  test: {
    testTimeout: 60_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
    // Test files share a worker, so everything that a test replaces is restored before the next one
    // runs.
    restoreMocks: true,
    unstubEnvs: true,
    unstubGlobals: true,
  },
});
