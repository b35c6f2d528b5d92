import { defineConfig, devices } from '@playwright/test';
import { findChromium } from './tools/find-chromium.ts';

// A test may give the browser a time zone of its own. What it then shows must not depend on where
// the tests run.
process.env['TZ'] = 'UTC';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // A busy machine is no fault.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  // Node runs the platform from its source; no worker needs to translate it first.
  build: { external: ['**/apps/local-platform/**', '**/libs/{domain,generated-grpc-web,wire}/**'] },
  use: {
    launchOptions: { executablePath: await findChromium() },
    // A worker would answer requests before a test's `page.route` sees them.
    serviceWorkers: 'block',
    // Recording a trace costs half as much again as the test: ask for one with `--trace on`.
    screenshot: 'only-on-failure',
  },
  projects: [
    { name: 'desktop', use: { viewport: { width: 1440, height: 900 } } },
    // A test runs on the phone too if its title ends in "@phone".
    { name: 'phone', grep: /@phone/, use: { ...devices['Pixel 7'] } },
  ],
});
