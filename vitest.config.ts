import { mergeConfig } from 'vitest/config';
import base from './tools/vitest-base.config.ts';

// The code that Node runs from its source needs neither Angular's build nor a DOM.
// `ng test` runs all other unit tests.
export default mergeConfig(base, {
  cacheDir: '.cache/vitest',
  test: {
    include: ['apps/local-platform/**/*.test.ts', 'libs/domain/**/*.test.ts'],
    setupFiles: 'tools/vitest-setup.ts',
    // Topics register seeds and listeners on import, so a shared worker would leak them into other files.
    isolate: true,
    maxWorkers: 2,
  },
});
