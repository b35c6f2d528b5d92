import type { Browser } from '@playwright/test';
import {
  brotliKilobytes,
  openAndTime,
  recordScripts,
  slowDown,
  waitForScripts,
} from './page-load.ts';

/** A signed-out visitor opens the application for the first time, until they can type their e-mail address. */
export async function measureFirstPage(browser: Browser, url: string) {
  const context = await browser.newContext();
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  await slowDown(devtools, { megabits: 10, latency: 40 });
  const scripts = recordScripts(page);

  const usableAfter = await openAndTime(page, devtools, url, 'input');
  const { metrics } = await devtools.send('Performance.getMetrics');
  const needed = [...scripts];
  await waitForScripts(page, scripts);
  const firstPaint = await page.evaluate(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? NaN,
  );

  const figures = {
    'kB of JavaScript, brotli': await brotliKilobytes(needed),
    'kB of JavaScript until the network is idle (budget 185)': await brotliKilobytes(scripts),
    'ms of work for the main thread':
      metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000,
    'ms until the first paint': firstPaint,
    'ms until the sign-in page can be used': usableAfter,
  };
  await context.close();
  return figures;
}
