import { brotliCompressSync } from 'node:zlib';
import type { Browser, Response } from '@playwright/test';

/** A stranger opens the application for the first time and can type their e-mail address. */
export async function measureFirstPage(browser: Browser, url: string) {
  const context = await browser.newContext();
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 40,
    downloadThroughput: 10e6 / 8,
    uploadThroughput: 10e6 / 8,
  });
  const responses: Response[] = [];
  page.on('response', response => responses.push(response));

  // The page itself tells when its field is painted: looking for it from outside would cost time.
  await devtools.send('Runtime.enable');
  await devtools.send('Runtime.addBinding', { name: 'tellUsable' });
  await page.addInitScript(() => {
    const observer = new MutationObserver(() => {
      if (!document.querySelector('input')) return;
      observer.disconnect();
      const tell = () =>
        (globalThis as unknown as Record<string, (time: string) => void>)['tellUsable']!(
          `${performance.now()}`,
        );
      requestAnimationFrame(() => setTimeout(tell));
    });
    observer.observe(document, { childList: true, subtree: true });
  });
  const usable = new Promise<number>(resolve =>
    devtools.once('Runtime.bindingCalled', ({ payload }) => resolve(Number(payload))),
  );

  await page.goto(url, { waitUntil: 'commit' });
  const usableAfter = await usable;
  const { metrics } = await devtools.send('Performance.getMetrics');
  const needed = [...responses];
  await page.waitForLoadState('networkidle');
  const firstPaint = await page.evaluate(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? NaN,
  );

  const size = async (files: Response[]) => {
    const scripts = files.filter(file => file.request().resourceType() === 'script');
    const bodies = await Promise.all(scripts.map(file => file.body()));
    return bodies.reduce((sum, body) => sum + brotliCompressSync(body).length / 1000, 0);
  };
  const figures = {
    'kB of JavaScript, brotli': await size(needed),
    'kB of JavaScript with what loads afterwards': await size(responses),
    'ms of work for the main thread':
      metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000,
    'ms until the first paint': firstPaint,
    'ms until the sign-in page can be used': usableAfter,
  };
  await context.close();
  return figures;
}
