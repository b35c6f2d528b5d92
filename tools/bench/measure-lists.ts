import { execFileSync } from 'node:child_process';
import { existsSync, mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { extname, join } from 'node:path';
import type { Browser, Page } from '@playwright/test';

const ORIGIN = 'http://bench.localhost';

/** Builds the page that shows the lists, and returns the folder with it. */
export function buildListsPage(): string {
  const folder = mkdtempSync(join(tmpdir(), 'lists-'));
  const options = ['--configuration=development', '--optimization', '--output-path', folder];
  const page = ['--browser=tools/bench/lists-page.ts', '--ts-config=tools/bench/tsconfig.json'];
  execFileSync('npx', ['ng', 'build', ...options, ...page], { stdio: 'ignore' });
  return join(folder, 'browser');
}

/** A phone's screen, on a processor slowed four times. */
export async function measureLists(browser: Browser, folder: string) {
  const page = await browser.newPage({ viewport: { width: 390, height: 800 } });
  await page.route(`${ORIGIN}/**`, route => {
    const { pathname } = new URL(route.request().url());
    const path = join(folder, extname(pathname) ? pathname : 'index.html');
    return existsSync(path) ? route.fulfill({ path }) : route.abort();
  });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  await page.goto(ORIGIN);
  await page.locator('sl-bench-post').first().waitFor();
  await page.waitForTimeout(500);
  const drawn = await page.evaluate('countRowsDrawnForOneChange()');
  const { rows, blank } = await page.evaluate(scrollThrough);
  const task = await measureReport(page);
  await page.close();
  return {
    'rows in the page at most, of 100,000': rows,
    'blank frames while scrolling through them': blank,
    'rows drawn for one changed entry': drawn as number,
    'ms of the longest task while a report of 500 rows opens': task,
  };
}

async function measureReport(page: Page): Promise<number> {
  await page.addInitScript(() => {
    const tasks: number[] = [];
    new PerformanceObserver(list => {
      for (const { duration } of list.getEntries()) tasks.push(duration);
    }).observe({ type: 'longtask' });
    Object.assign(globalThis, { tasks });
  });
  await page.goto(`${ORIGIN}/?report`);
  await page.locator('.skeleton').first().waitFor();
  await page.waitForTimeout(500);
  await page.evaluate('tasks.length = 0; openReport()');
  await page.locator('tbody [aria-rowindex]').first().waitFor();
  await page.waitForTimeout(500);
  return Number(await page.evaluate('Math.max(0, ...tasks)'));
}

/** Runs in the page: flicks, then leaps through the list, and looks at every frame. */
async function scrollThrough() {
  const main = document.querySelector('main')!;
  let [rows, blank] = [0, 0];
  for (let step = 0; step < 200; step++) {
    main.scrollTop += step < 150 ? 400 : main.scrollHeight / 60;
    await new Promise(requestAnimationFrame);
    await new Promise(resolve => setTimeout(resolve)); // the frame is painted
    const boxes = [...main.querySelectorAll('[role=listitem]')].map(row =>
      row.getBoundingClientRect(),
    );
    rows = Math.max(rows, boxes.length);
    const isCovered = (y: number) => boxes.some(({ top, bottom }) => top <= y && bottom >= y);
    if (![1, 400, 799].every(isCovered)) blank++;
  }
  return { rows, blank };
}
