import type { Browser } from '@playwright/test';
import {
  brotliKilobytes,
  openAndTime,
  recordScripts,
  signIn,
  slowDown,
  waitForScripts,
} from './page-load.ts';

/** A card whose code has loaded. */
const CARD = 'sl-any-short-card > :not(sl-load-status)';

/** A signed-in teacher opens the feed with an empty cache, as after a release, and then again. */
export async function measureSignedInPage(browser: Browser, url: string) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const signInPage = await context.newPage();
  await signIn(signInPage, url, 'clara.whitlock@mapleridge.example');
  await signInPage.close();

  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Network.clearBrowserCache');
  await devtools.send('Storage.clearDataForOrigin', {
    origin: new URL(url).origin,
    storageTypes: 'service_workers,cache_storage',
  });
  await slowDown(devtools, { megabits: 1.6, latency: 150 });
  const scripts = recordScripts(page);

  const shownAfter = await openAndTime(page, devtools, url, CARD);
  const needed = [...scripts];
  await waitForScripts(page, scripts);
  const firstVisit = {
    'kB of JavaScript until the first card is shown (budget 400)': await brotliKilobytes(needed),
    'script requests until then (budget 40)': needed.length,
    'kB of JavaScript until the network is idle': await brotliKilobytes(scripts),
    'script requests until the network is idle': scripts.length,
    'ms until the first card is shown (budget 3300)': shownAfter,
  };

  const shownAgainAfter = await openAndTime(page, devtools, url, CARD);
  await waitForScripts(page, scripts);
  const downloadedAgain = await page.evaluate(
    () =>
      (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).filter(
        ({ name, transferSize }) => name.endsWith('.js') && transferSize > 0,
      ).length,
  );
  await context.close();
  return {
    ...firstVisit,
    'scripts downloaded on the next visit (budget 0)': downloadedAgain,
    'ms until the first card is shown on the next visit (budget 1800)': shownAgainAfter,
  };
}
