import {
  type Browser,
  type Page,
  type Request,
  type Route,
  test as base,
  expect,
} from '@playwright/test';
import { SCHOOL_MORNING, clock } from '../apps/local-platform/src/clock.ts';
import { documents } from '../apps/local-platform/src/hosted/documents.ts';
import { loadServices } from '../apps/local-platform/src/load-services.ts';
import { PRESENCE } from '../apps/local-platform/src/notifications/notice-paths.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { type Platform, startPlatform } from '../apps/local-platform/src/start-platform.ts';

/** A violation of the content security policy, or an error that reached `SlErrorHandler`. */
const FAULT = /Content Security Policy|Trusted ?(Type|HTML|Script)|isUnhandled: true/i;

/** By how many milliseconds pages draw later than on this machine, as on old devices. */
const DRAWING_DELAY = Number(process.env['DRAWING_DELAY'] ?? 0);

interface Fixtures {
  platform: Platform;
  /**
   * In milliseconds. Outlasts what tests advance the clock by: a token that is being renewed when the
   * clock is advanced again would count as late, and the page's call would fail.
   */
  tokenLifetime: number;
  /** A test that provokes a fault on purpose adds a pattern for its message here. */
  allowedFaults: RegExp[];
}

/**
 * Gives each test its own platform, which also serves the built client, on a school-day morning.
 * The test fails on an uncaught error, a `FAULT` or a call that the platform does not implement.
 */
export const test = base.extend<Fixtures, { platformCode: undefined }>({
  // Each worker loads the platform's code once. With a time limit of its own, this doesn't count
  // towards the limit of the worker's first test.
  platformCode: [
    async ({}, use) => {
      await loadServices();
      await use(undefined);
    },
    { scope: 'worker', auto: true, timeout: 60_000 },
  ],
  tokenLifetime: [30 * 24 * 3_600_000, { option: true }],
  platform: async ({ tokenLifetime }, use) => {
    const platform = await startPlatform(0, tokenLifetime, SCHOOL_MORNING);
    await use(platform);
    platform.close();
  },
  baseURL: ({ platform }, use) => use(platform.url),
  allowedFaults: ({}, use) => use([]),
  context: async ({ context, platform, allowedFaults }, use) => {
    await context.clock.install({ time: clock.now() });
    if (DRAWING_DELAY) await context.addInitScript(delayDrawing, DRAWING_DELAY);
    const faults: string[] = [];
    context.on('weberror', event => faults.push(`Uncaught: ${event.error().message}`));
    context.on('console', message => {
      if (FAULT.test(message.text())) faults.push(message.text());
    });
    await use(context);
    faults.push(...[...platform.unimplemented].map(call => `Unimplemented: ${call}`));
    const unexpected = faults.filter(fault => !allowedFaults.some(allowed => allowed.test(fault)));
    expect(unexpected, 'Faults during the test').toEqual([]);
  },
});

/** Whatever waits for a frame or for a short timer waits longer, as a page does before it draws. */
function delayDrawing(delay: number): void {
  const startTimer = setTimeout;
  Object.assign(window, {
    setTimeout: (callback: TimerHandler, wait = 0, ...rest: unknown[]) =>
      startTimer(callback, Math.max(wait, delay), ...rest),
    requestAnimationFrame: (callback: FrameRequestCallback) =>
      startTimer(() => callback(performance.now()), delay),
    cancelAnimationFrame: clearTimeout,
  });
}

/** Moves the platform's clock and the clock of the page's browser context forward together. */
export async function advanceClock(page: Page, milliseconds: number): Promise<void> {
  clock.advance(milliseconds);
  await page.clock.fastForward(milliseconds);
}

/** The page waits only some seconds for certain answers, which may take longer on a busy machine. */
export const stopClock = (page: Page) =>
  // That moment may have passed when the page learns of it.
  expect(async () => page.clock.pauseAt(await page.evaluate(() => Date.now() + 500))).toPass();

export async function signIn(page: Page, email: string): Promise<void> {
  await page.getByLabel('Email address').fill(email);
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();
}

/**
 * Signs in while opening a page. Resolves when that is done, so that a test may load another page.
 */
export async function openAs(page: Page, email: string, path: string): Promise<void> {
  await page.goto(path);
  await signIn(page, email);
  await signInPage(page).waitFor({ state: 'hidden' });
}

/** Signs out and waits until the application has restarted, which would interrupt what follows. */
export async function logout(page: Page, isMobile: boolean): Promise<void> {
  if (isMobile) await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  const restart = page.waitForEvent('load');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Logout' }).click();
  await restart;
  await expect(signInPage(page)).toBeVisible();
}

export const signInPage = (page: Page) =>
  page.getByRole('heading', { name: 'Sign In', exact: true });

/**
 * Waits for a text that appears only for a moment, such as a celebration. Call it before the action
 * that shows it.
 */
export async function seeBriefly(page: Page, text: string): Promise<void> {
  await page.waitForFunction(wanted => document.body.textContent.includes(wanted), text);
}

/** A second person's browser. Close its context at the end of the test. */
export async function openAnotherDevice(browser: Browser, platform: Platform): Promise<Page> {
  const context = await browser.newContext({ baseURL: platform.url });
  await context.clock.install({ time: clock.now() });
  return context.newPage();
}

/**
 * Sends a request that the test has held back until the page was reloaded. So it arrives late, as it
 * does at a slow backend.
 */
export async function deliverLate(page: Page, request: Request): Promise<void> {
  const url = new URL(request.url());
  const headers = { ...request.headers(), host: url.host };
  // Only browsers find the regions' hosts.
  url.hostname = 'localhost';
  await page.request.post(url.href, { headers, data: request.postDataBuffer()! });
}

/** Lets the next call of this kind reach the backend, but not its answer the page. */
export async function loseNextAnswer(page: Page, call: RegExp): Promise<void> {
  const lose = async (route: Route) => {
    await deliverLate(page, route.request());
    await route.abort();
  };
  await page.route(call, lose, { times: 1 });
}

/** Waits until the person's page receives pushes, which starts a moment after sign-in. */
export async function waitForPush(school: School, personHash: string): Promise<void> {
  await expect.poll(() => documents(school.region).has(PRESENCE, personHash)).toBe(true);
}

/** On phones most of the navigation is in a drawer. */
export async function openNavigation(page: Page, isMobile: boolean): Promise<void> {
  if (isMobile) await page.getByRole('button', { name: 'More', exact: true }).click();
}
