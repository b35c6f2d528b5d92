import { type Page, type Route, expect } from '@playwright/test';
import { findScript } from './find-script.ts';
import { connectHostedServices } from './hosted-services.ts';
import { openAs, signInPage, test } from './test.ts';

test.use({
  // The browser asks for this permission because the test changes the headers of the page.
  permissions: ['local-network-access'],
  tokenLifetime: 3_600_000,
});

const DASHBOARD = '/hall-pass/dashboard';
const PASS = { role: 'row', name: 'Theo Lindqvist' } as const;

/** What fails when a signed-in person opens a page, and what they see there nevertheless. */
const FAILURES = [
  {
    what: 'config.json cannot be reached',
    fail: (page: Page) => page.route('/config.json', route => route.abort()),
    sees: PASS,
  },
  {
    what: 'config.json is the page of a captive portal',
    fail: (page: Page) => page.route('/config.json', route => route.fulfill({ body: '<p>Log in' })),
    sees: PASS,
  },
  {
    what: 'config.json is missing',
    fail: (page: Page) => page.route('/config.json', route => route.fulfill({ status: 404 })),
    sees: PASS,
  },
  {
    what: 'config.json never arrives',
    fail: (page: Page) => page.route('/config.json', () => undefined),
    sees: PASS,
  },
  {
    what: 'the sign-in service answers late',
    fail: (page: Page) =>
      page.route(
        /accounts:lookup/,
        async route => {
          await signInPage(page).waitFor();
          await route.fallback();
        },
        { times: 1 },
      ),
    sees: { role: 'heading', name: 'Welcome Back!' },
  },
  {
    what: 'the service worker is blocked',
    fail: (page: Page) =>
      page.addInitScript(() => {
        navigator.serviceWorker.register = () => Promise.reject(new Error('Blocked'));
      }),
    // An error message would fail the test too.
    sees: { role: 'link', name: 'New notifications' },
  },
  {
    what: 'the remote configuration fails once',
    path: '/landing/email',
    fail: (page: Page) => page.route(/firebase:fetch/, route => route.abort(), { times: 1 }),
    sees: { role: 'link', name: 'Kiosk sign-in' },
  },
] as const;

for (const { what, fail, sees, ...rest } of FAILURES) {
  test(`${what}: the ${sees.role} "${sees.name}" appears`, async ({ page, platform }) => {
    const vendor = await connectHostedServices(page, platform);
    vendor.settings = undefined;
    await openAs(page, 'clara.whitlock@mapleridge.example', DASHBOARD);
    await expect(page.getByRole(PASS.role, PASS)).toBeVisible();

    vendor.settings = { kioskEnabled: 'true' };
    await fail(page);
    await page.goto('path' in rest ? rest.path : DASHBOARD, { waitUntil: 'commit' });
    await expect(async () => {
      await page.clock.fastForward(5000);
      await expect(page.getByRole(sees.role, sees)).toBeVisible({ timeout: 1000 });
    }).toPass();
  });
}

test('Google is not linked to a session that is restored after somebody else has begun', async ({
  page,
  platform,
}) => {
  await connectHostedServices(page, platform);
  await openAs(page, 'clara.whitlock@mapleridge.example', DASHBOARD);
  await expect(page.getByRole(PASS.role, PASS)).toBeVisible();
  const restoring = new Promise<Route>(resolve => {
    void page.route(/accounts:lookup/, resolve, { times: 1 });
  });
  await page.goto(DASHBOARD, { waitUntil: 'commit' });
  await expect(async () => {
    await page.clock.fastForward(5000);
    await expect(signInPage(page)).toBeVisible({ timeout: 1000 });
  }).toPass();

  await page.getByLabel('Email address').pressSequentially('d');
  const restored = page.waitForRequest(/LoginManager\/validate$/i);
  await (await restoring).fallback();
  await restored;
  const google = page.waitForRequest(/auth\/handler/);
  await page.getByRole('button', { name: 'Sign in with Google' }).click();
  expect((await google).url()).toContain('signInViaRedirect');
});

test('config.json fails at the first visit: the person can sign in', async ({ page, platform }) => {
  await connectHostedServices(page, platform);
  // The page asks for it twice at once.
  await page.route('/config.json', route => route.abort(), { times: 2 });
  await openAs(page, 'clara.whitlock@mapleridge.example', DASHBOARD);
  await expect(page.getByRole(PASS.role, PASS)).toBeVisible();
});

test('the script of the background work fails once: new notifications are marked', async ({
  page,
  allowedFaults,
}) => {
  // Parts of the feed need the same script.
  allowedFaults.push(/dynamically imported module|NG0750/);
  await openAs(page, 'clara.whitlock@mapleridge.example', '/home');
  const notifications = page.getByRole('link', { name: 'New notifications' });
  await expect(notifications).toBeVisible();
  await page.route(findScript('onStartup({'), route => route.abort(), { times: 1 });
  await page.reload();
  await expect(notifications).toBeVisible();
});
