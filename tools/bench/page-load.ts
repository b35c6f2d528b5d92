import { brotliCompressSync } from 'node:zlib';
import type { Browser, BrowserContextOptions, CDPSession, Page, Response } from '@playwright/test';

/** Whatever page the router has put into the frame. */
const PAGE = 'main router-outlet + *';

export interface Network {
  readonly megabits: number;
  /** Milliseconds. */
  readonly latency: number;
}

/** Slows the page's processor four times, and its network to the given speed. */
export async function slowDown(devtools: CDPSession, { megabits, latency }: Network) {
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: (megabits * 1e6) / 8,
    uploadThroughput: (megabits * 1e6) / 8,
  });
}

/** Returns a list that grows with every script that the page receives. */
export function recordScripts(page: Page): Response[] {
  const scripts: Response[] = [];
  page.on('response', response => {
    if (response.request().resourceType() === 'script') scripts.push(response);
  });
  return scripts;
}

export async function brotliKilobytes(scripts: readonly Response[]): Promise<number> {
  const bodies = await Promise.all(scripts.map(script => script.body()));
  return bodies.reduce((sum, body) => sum + brotliCompressSync(body).length / 1000, 0);
}

/**
 * Opens the URL and returns the milliseconds until an element that matches the selector is painted. The
 * page reports that itself, because polling from outside would slow it down.
 */
export async function openAndTime(page: Page, devtools: CDPSession, url: string, selector: string) {
  await devtools.send('Runtime.enable');
  await devtools.send('Runtime.addBinding', { name: 'reportPainted' });
  await page.addInitScript(selector => {
    const bindings = globalThis as unknown as { reportPainted(time: string): void };
    const observer = new MutationObserver(() => {
      if (!document.querySelector(selector)) return;
      observer.disconnect();
      requestAnimationFrame(() => setTimeout(() => bindings.reportPainted(`${performance.now()}`)));
    });
    observer.observe(document, { childList: true, subtree: true });
  }, selector);
  const painted = new Promise<number>(resolve =>
    devtools.once('Runtime.bindingCalled', ({ payload }) => resolve(Number(payload))),
  );
  await page.goto(url, { waitUntil: 'commit' });
  return painted;
}

/** Longer than the pause after which Home loads the code of later pages. In milliseconds. */
const QUIET_TIME = 4000;

/** Waits until no more scripts arrive. Playwright's "networkidle" never comes while a live list is open. */
export async function waitForScripts(page: Page, scripts: readonly Response[]): Promise<void> {
  let count;
  do {
    count = scripts.length;
    await page.waitForTimeout(QUIET_TIME);
  } while (scripts.length > count);
}

async function signIn(page: Page, url: string, email: string): Promise<void> {
  await page.goto(url);
  await page.getByLabel('Email address').fill(email);
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('heading', { name: 'Sign In', exact: true }).waitFor({ state: 'hidden' });
  await page.locator(PAGE).first().waitFor({ state: 'attached' });
}

/** Opens an empty page for somebody who is signed in on a slowed device, with nothing in its cache. */
export async function openNewDevice(
  browser: Browser,
  url: string,
  { email, ...options }: BrowserContextOptions & { email: string },
) {
  const context = await browser.newContext(options);
  const signInPage = await context.newPage();
  await signIn(signInPage, url, email);
  await signInPage.close();

  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Network.clearBrowserCache');
  await devtools.send('Storage.clearDataForOrigin', {
    origin: new URL(url).origin,
    storageTypes: 'service_workers,cache_storage',
  });
  await slowDown(devtools, { megabits: 1.6, latency: 150 });
  return { context, page, devtools, scripts: recordScripts(page) };
}
