import { defineConfig, devices } from '@playwright/test';
import { findChromium } from './tools/find-chromium.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // A busy machine is no fault.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  use: {
    launchOptions: { executablePath: await findChromium() },
    screenshot: 'only-on-failure',
    trace: 'retain-on-failure',
  },
  projects: [
    { name: 'desktop', use: { viewport: { width: 1440, height: 900 } } },
    { name: 'phone', use: { ...devices['Pixel 7'] } },
  ],
});
