import { defineConfig } from 'vitest/config';

// The code that Node runs from its source needs neither Angular's build nor a DOM.
// `ng test` runs all other unit tests.
export default defineConfig({
  cacheDir: '.cache/vitest',
  test: {
    include: ['apps/local-platform/**/*.test.ts', 'libs/domain/**/*.test.ts'],
    isolate: false,
    maxWorkers: 2,
  },
});
