import { globSync, readFileSync } from 'node:fs';
import type { KnipConfig } from 'knip';

// The platform imports all files of its topics. Those that serve a call, react to an event or define a
// report need no other importer.
const platformEntries = globSync('apps/local-platform/src/*/**/*.ts', {
  exclude: ['**/*.test.ts'],
}).filter(file =>
  /\bplatformService\(|^\w+\.on\(|^(define\w+|seedContent)[(<]/m.test(readFileSync(file, 'utf8')),
);

export default {
  entry: [
    '{apps,libs}/**/*.test.ts',
    'tools/*.{ts,cjs}',
    'tools/bench/{decode-once,lists-page}.ts',
    'libs/platform/src/service-worker/sorla-sw.ts',
    'apps/app/proxy.config.js',
    'apps/app/src/old-browser.js',
    'apps/local-platform/src/main.ts',
    ...platformEntries,
  ],
  // A type may be exported for the sake of a signature. Mark a value whose first user is still to come
  // with `@public`.
  ignoreExportsUsedInFile: { interface: true, type: true },
  ignoreDependencies: [
    // Used as files by the build.
    'zxing-wasm',
    '@fontsource-variable/*',
    '@phosphor-icons/core',
    // Run by tools/check.ts.
    'dependency-cruiser',
    'oxlint',
    'oxlint-tsgolint',
  ],
} satisfies KnipConfig;
