import type { Browser } from '@playwright/test';
import { brotliKilobytes, openAndTime, openNewDevice, waitForScripts } from './page-load.ts';

/** A card whose code has loaded. */
const CARD = 'sl-any-short-card > :not(sl-load-status)';

/** A signed-in teacher opens the feed with an empty cache, as after a release, and then again. */
export async function measureSignedInPage(browser: Browser, url: string) {
  const { context, page, devtools, scripts } = await openNewDevice(browser, url, {
    email: 'clara.whitlock@mapleridge.example',
    viewport: { width: 390, height: 844 },
  });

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
