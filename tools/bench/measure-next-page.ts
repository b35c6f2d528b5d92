import type { Browser } from '@playwright/test';
import { openAndTime, openNewDevice, waitForScripts } from './page-load.ts';

/** Pages that need much code, what shows that their content is there, and the budget in seconds. */
const PAGES = [
  ['My Class', '/tools/my-class', 'sl-my-class-sidebar sl-sa-tile', 1.4],
  ['User lists', '/people/user-lists', 'sl-people-user-lists [aria-busy="false"] tbody td', 1.7],
] as const;

/** An owner on a laptop. */
const OWNER = {
  email: 'helen.marchetti@mapleridge.example',
  viewport: { width: 1440, height: 900 },
};

/** In milliseconds. The page has failed if its content is not there by then. */
const LONGEST_WAIT = 60_000;

/** Somebody opens a page by its address, for example from an e-mail. */
export async function measureAddress(browser: Browser, url: string) {
  const { context, page, devtools } = await openNewDevice(browser, url, OWNER);
  const time = await openAndTime(page, devtools, `${url}/messaging`, 'sl-conversation-preview');
  await context.close();
  return { 's until Messages is shown by its address (budget 4.5)': time / 1000 };
}

/** Somebody who has Home open for the first time on a device opens another page. */
export async function measureNextPages(browser: Browser, url: string) {
  const figures: Record<string, number> = {};
  for (const [name, path, content, budget] of PAGES) {
    const { context, page, devtools, scripts } = await openNewDevice(browser, url, OWNER);
    await openAndTime(page, devtools, url, 'sl-any-short-card');
    await waitForScripts(page, scripts);
    const before = scripts.length;
    const time = await page.evaluate(
      async ([path, content, limit]) => {
        const start = performance.now();
        // The router follows it like a press on a link.
        history.pushState(null, '', path);
        dispatchEvent(new PopStateEvent('popstate'));
        while (!document.querySelector(content)) {
          if (performance.now() - start > limit) throw new Error(`${path} shows no content`);
          await new Promise(requestAnimationFrame);
        }
        return performance.now() - start;
      },
      [path, content, LONGEST_WAIT] as const,
    );
    figures[`s from the press to the content of ${name} (budget ${budget})`] = time / 1000;
    figures[`script requests for ${name}`] = scripts.length - before;
    await context.close();
  }
  return figures;
}
