import { type Request, expect } from '@playwright/test';
import { sendRealtimeEvent } from '../apps/local-platform/src/notifications/notify.ts';
import { findScript } from './find-script.ts';
import { openAs, signInPage, test } from './test.ts';

test('the application starts and works without any of the optional services', async ({ page }) => {
  await page.route('**/local-platform/remote-config', route => route.abort());
  await page.route('**/local-platform/documents/**', route => route.abort());
  await page.route('**/LoginManager/OnStartup', route => route.abort());
  await page.route('**/*AnalyticsClient/*', route => route.abort());
  await page.goto('/hall-pass/dashboard');
  await page.getByLabel('Email address').fill('clara.whitlock@mapleridge.example');
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();

  // The data stored by the last visit makes no difference.
  await page.reload();
  await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();
});

test('a name that could not be loaded at first appears later', async ({ page }) => {
  await openAs(page, 'mei.tanaka@mapleridge.example', '/tools/my-tools');
  const name = page.getByRole('main').getByRole('heading', { name: 'Mei Tanaka' });
  await expect(name).toBeVisible();
  let failures = 0;
  await page.route(/LoginManager\/validate$/i, route =>
    failures++ < 2 ? route.abort() : route.continue(),
  );
  await page.reload();
  await expect.poll(() => failures).toBeGreaterThan(1);
  await page.clock.fastForward(2000);
  await expect(name).toBeVisible();
});

test('after minutes without a connection, its return verifies the session', async ({ page }) => {
  await openAs(page, 'mei.tanaka@mapleridge.example', '/tools/my-tools');
  const name = page.getByRole('main').getByRole('heading', { name: 'Mei Tanaka' });
  let failures = 0;
  await page.route(/LoginManager\/validate$/i, route => {
    failures++;
    return route.abort();
  });
  await page.reload();
  // The next attempt is scheduled only some time after the last one has failed.
  const countLater = async () => {
    await page.clock.fastForward(32_000);
    return failures;
  };
  await expect.poll(countLater).toBeGreaterThanOrEqual(8);
  await page.unroute(/LoginManager\/validate$/i);
  await expect(async () => {
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect(name).toBeVisible({ timeout: 2000 });
  }).toPass();
});

test('a page that was opened while the backend restarted completes itself', async ({
  page,
  platform,
}) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/home');
  const post = page.getByText('Early dismissal on Wednesday');
  await expect(post).toBeVisible();
  platform.switches.add('failure');
  await page.reload();
  const failure = page.getByText('Error fetching content');
  await expect(failure).toBeVisible();
  platform.switches.clear();
  await expect(async () => {
    await page.clock.fastForward(32_000);
    await expect(post).toBeVisible({ timeout: 2000 });
  }).toPass();
  await expect(failure).toBeHidden();
});

for (const fault of ['config missing', 'config broken'] as const) {
  test(`people sign in with the ${fault}`, async ({ page, platform }) => {
    platform.switches.add(fault);
    await page.goto('/hall-pass/dashboard');
    await page.getByLabel('Email address').fill('clara.whitlock@mapleridge.example');
    await page.getByLabel('Password').fill('maple');
    await page.getByRole('button', { name: 'Next' }).click();
    await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();
  });
}

test('a message for everybody’s eyes opens at once', async ({ page, platform }) => {
  await page.goto('/hall-pass/dashboard');
  await page.getByLabel('Email address').fill('clara.whitlock@mapleridge.example');
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('heading', { name: 'Hall Pass' }).first()).toBeVisible();

  const school = platform.regions[0]!.schools[0]!;
  const alert = page.getByRole('alertdialog').first();
  // An event reaches only pages that already listen, and a page doesn't show when it starts
  // listening.
  await expect(async () => {
    sendRealtimeEvent(school, ['clara-whitlock'], 'GENERIC_NOTIFICATION', {
      systemAlertData: {
        heading: 'Fire drill',
        message: 'Leave by the nearest exit.',
        detailedMessage: '[["Meeting point","Sports field"]]',
      },
    });
    await expect(alert).toContainText('Sports field', { timeout: 2000 });
  }).toPass();
});

test('an application whose main script does not arrive can be started again', async ({ page }) => {
  await page.route('**/main-*.js', route => route.abort(), { times: 1 });
  await page.goto('/');
  await expect(page.getByRole('alert')).toContainText('Sorla could not start');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(signInPage(page)).toBeVisible();
});

test('a page whose code does not arrive can be tried again', async ({ page }) => {
  let isBlocked = true;
  await page.route(findScript('sl-landing-forgot'), route =>
    isBlocked ? route.abort() : route.continue(),
  );
  await page.goto('/landing/forgot');
  await expect(page.getByText('This page could not be loaded')).toBeVisible();

  isBlocked = false;
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { name: 'Forgot Password' })).toBeVisible();
});

test('a page opens without an error when the code of the session check does not arrive', async ({
  page,
}) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  const theo = page.getByRole('row', { name: 'Theo Lindqvist' });
  await expect(theo).toBeVisible();
  const check = findScript('The page has unsaved changes in another Sorla');
  await page.route(check, route => route.abort());
  const isCheck = (request: Request) => request.url().endsWith(check.replace('**', ''));
  const failed = page.waitForEvent('requestfailed', isCheck);
  // The code that the check needs arrives after the failure.
  await page.route(findScript('No sorla info in auth response'), async route => {
    await failed;
    await route.continue();
  });
  await page.reload();
  await expect(theo).toBeVisible();
});

test('a page that could not be loaded opens when the connection returns', async ({
  page,
  context,
}) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();
  await context.setOffline(true);
  await page.getByRole('link', { name: 'People', exact: true }).click();
  const message = page.getByText('This page could not be loaded');
  await expect(message).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(message).toBeVisible();

  await context.setOffline(false);
  await expect(page).toHaveURL(/\/people/);
  await expect(message).toBeHidden();
});

test('a page that could not be loaded does not interrupt somebody who goes on working', async ({
  page,
  context,
}) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  const jonas = page.getByRole('row', { name: 'Jonas Kowalczyk' });
  const end = jonas.getByRole('button', { name: 'End', exact: true });
  // The dialog's code has then arrived.
  await end.click();
  await expect(page.getByRole('button', { name: 'End Pass' })).toBeVisible();
  await page.keyboard.press('Escape');

  await context.setOffline(true);
  await page.getByRole('link', { name: 'People', exact: true }).click();
  await expect(page.getByText('This page could not be loaded')).toBeVisible();
  await end.click();
  await context.setOffline(false);
  await page.clock.fastForward(10_000);
  await page.getByRole('button', { name: 'End Pass' }).click();
  await expect(jonas).toContainText('Ended');
});
