// Walks every page that the navigation offers. `PAGES=hall-pass` limits it to matching URLs.
import { type Page, expect } from '@playwright/test';
import axe from 'axe-core';
import { openAs, test } from './test.ts';

const PEOPLE = {
  'an owner': 'helen.marchetti@mapleridge.example',
  'a teacher': 'clara.whitlock@mapleridge.example',
  'a student': 'leila.haddad@mapleridge.example',
  'a parent': 'karin.lindqvist@home.example',
  'a super administrator': 'robin.vale@mapleridge.example',
};
const WANTED = new RegExp(process.env['PAGES'] ?? '');
const WCAG_22_AA = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];
const LINKS = ':is(nav, sl-layout-header, sl-layout-primary-nav) a[href^="/"]';
const MENUS = 'sl-layout-header nav button[aria-haspopup]';
const LOADING = 'sl-spinner, sl-placeholder-skeleton, [aria-busy="true"]';

// Axe takes most of the time, so it skips pages whose components were checked for an earlier role.
// The tests share one worker for that reason.
const audited = new Set<string>();
test.describe.configure({ mode: 'default' });
test.use({ contextOptions: { reducedMotion: 'reduce' } });

for (const [role, email] of Object.entries(PEOPLE)) {
  test(`every page of ${role} opens, is accessible and fits a phone`, async ({ page }) => {
    const problems: string[] = [];
    const settle = watchLoading(page);
    page.on('console', message => {
      if (message.type() === 'error') problems.push(`${page.url()}: ${message.text()}`);
    });
    const visit = async (url: string) => {
      test.setTimeout(test.info().timeout + 20_000);
      await navigate(page, url);
      await settle();
      problems.push(...(await findProblems(page)).map(problem => `${url} ${problem}`));
    };

    await openAs(page, email, '/');
    const modules = page.getByRole('navigation', { name: 'Modules' });
    await expect(modules.or(page.getByRole('dialog')).first()).toBeAttached();
    await settle();
    await page.evaluate(axe.source);

    // The loop also visits URLs that are added while it runs.
    const urls = new Set(await findLinks(page));
    for (const url of urls) {
      await visit(url);
      for (const link of await findLinks(page)) urls.add(link);
    }
    await page.setViewportSize({ width: 390, height: 844 });
    for (const url of urls) await visit(url);

    if (!process.env['PAGES']) expect(urls.size).toBeGreaterThan(1);
    expect(problems).toEqual([]);
  });
}

/** Changes the page through the router, which is much faster than starting the application again. */
function navigate(page: Page, url: string): Promise<void> {
  return page.evaluate(url => {
    history.pushState(null, '', url);
    dispatchEvent(new PopStateEvent('popstate'));
  }, url);
}

/** Returns a function that waits until the page has its code, shows no spinner and stops changing. */
function watchLoading(page: Page): () => Promise<void> {
  const scripts = new Set<unknown>();
  page.on('request', request => request.resourceType() === 'script' && scripts.add(request));
  page.on('requestfinished', request => scripts.delete(request));
  page.on('requestfailed', request => scripts.delete(request));

  return async () => {
    let lastSize: number | undefined;
    const isSettled = async () => {
      // A new control gets its label when the page is next drawn.
      await page.evaluate(() => new Promise(requestAnimationFrame));
      const size = await page.evaluate(() => document.querySelectorAll('*').length);
      const isSame = size === lastSize;
      const isLoading = scripts.size + (await page.locator(LOADING).visible().count()) > 0;
      lastSize = isLoading ? undefined : size;
      return isSame && !isLoading;
    };
    await expect.poll(isSettled, { message: `${page.url()} loads`, intervals: [150] }).toBe(true);
  };
}

/** The URLs in the navigation and its menus. An overlay counts once, whichever page is beneath it. */
async function findLinks(page: Page): Promise<string[]> {
  const read = () =>
    page.locator(LINKS).evaluateAll(links => links.map(link => link.getAttribute('href')!));
  const urls = await read();
  if (!page.url().includes('(')) {
    for (const menu of await page.locator(MENUS).all()) {
      await menu.click();
      await page.locator('nav.menu').waitFor();
      urls.push(...(await read()));
      await page.keyboard.press('Escape');
      await page.locator('nav.menu').waitFor({ state: 'detached' });
    }
  }
  return urls
    .map(url => url.replace(/^.*?\(?(?:\/\/)?\b(o:[^)]+)\).*$/, '/($1)'))
    .filter(url => WANTED.test(url));
}

async function findProblems(page: Page): Promise<string[]> {
  const { width } = page.viewportSize()!;
  const { problems, components } = await page.evaluate(() => {
    const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
    const tags = all('*').map(({ localName }) => localName);
    return {
      components: [...new Set(tags.filter(tag => tag.includes('-')))].sort().join(),
      problems: [
        ...(/^\/(access-denied|not-found|server-error)/.exec(location.pathname)?.slice(1) ?? []),
        ...all('sl-failure').map(({ innerText }) => `shows "${innerText}"`),
        ...all('html, main')
          .filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)
          .map(({ localName }) => `<${localName}> scrolls sideways`),
      ],
    };
  });
  const key = [new URL(page.url()).pathname, width, components].join();
  if (!audited.has(key)) problems.push(...(await audit(page)));
  audited.add(key);
  return problems.map(problem => `at ${width} px: ${problem}`);
}

function audit(page: Page): Promise<string[]> {
  return page.evaluate(async tags => {
    // Half-faded text would fail the contrast rule.
    for (const animation of document.getAnimations()) {
      if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish();
    }
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run({
      runOnly: tags,
      resultTypes: ['violations'],
      preload: false,
      elementRef: true,
    });
    /**
     * Elements partly hidden under a bar can be scrolled into view, so their visible size doesn't
     * matter.
     */
    const isAtBar = (element: Element) => {
      const { left, right, top, bottom } = element.getBoundingClientRect();
      return [top - 12, bottom + 12].some(y => {
        let cover = document.elementFromPoint((left + right) / 2, y);
        while (cover && !cover.contains(element)) {
          if (/fixed|sticky/.test(getComputedStyle(cover).position)) return true;
          cover = cover.parentElement;
        }
        return false;
      });
    };
    return violations
      .map(({ id, nodes }) => ({
        id,
        nodes: nodes.filter(({ element }) => id !== 'target-size' || !isAtBar(element!)),
      }))
      .filter(({ nodes }) => nodes.length)
      .map(
        ({ id, nodes }) => `${id} (${nodes.length}×) ${nodes[0]!.html} ${nodes[0]!.failureSummary}`,
      );
  }, WCAG_22_AA);
}
