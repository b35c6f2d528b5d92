import { devices, expect } from '@playwright/test';
import { addTeacher } from './add-teacher.ts';
import { connectHostedServices } from './hosted-services.ts';
import { openAs, signIn, signInPage, test } from './test.ts';

const CLARA = 'clara.whitlock@mapleridge.example';
const HELEN = 'helen.marchetti@mapleridge.example';

test.use({
  // Imitates a phone, on which the vendor's library would load Google's script at the start. The
  // script never arrives in this test, and must not be needed.
  userAgent: devices['Pixel 7'].userAgent,
  // The vendor's library renews tokens five minutes before they expire.
  tokenLifetime: 3_600_000,
  // The browser asks for this permission because the test changes the headers of the page.
  permissions: ['local-network-access'],
});

test('the hosted services sign people in, keep them signed in and change settings', async ({
  page,
  platform,
}) => {
  const errors: string[] = [];
  page.on('console', message => {
    if (message.type() === 'error') errors.push(message.text());
  });
  await connectHostedServices(page, platform);
  await openAs(page, CLARA, '/hall-pass/dashboard');
  await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();
  expect(errors).toEqual([]);
});

test('while somebody signs in again, other tabs show only what is not saved yet', async ({
  page,
  context,
  platform,
}) => {
  test.slow();
  const openTab = async () => {
    const tab = await context.newPage();
    await connectHostedServices(tab, platform);
    await tab.goto('/people');
    await expect(tab.getByRole('button', { name: 'Add person' })).toBeVisible();
    return tab;
  };
  await connectHostedServices(page, platform);
  await openAs(page, HELEN, '/people');
  const idle = await openTab();
  const form = await openTab();
  await addTeacher(form);

  platform.switches.add('expired');
  await page.getByPlaceholder('Search by name or ID').fill('Zuckmayer');
  await page.getByRole('button', { name: 'Sign in' }).click();
  for (const tab of [page, idle]) await expect(signInPage(tab)).toBeVisible();

  platform.switches.clear();
  await signIn(page, HELEN);
  await expect(page.getByRole('button', { name: 'Add person' })).toBeVisible();
  await expect(idle.getByRole('link', { name: 'People' }).first()).toBeVisible();
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('Person added successfully')).toBeVisible();
});

test('the last settings hold where no others can be fetched', async ({ page, platform }) => {
  const vendor = await connectHostedServices(page, platform);
  await page.goto('/');
  await expect(page.getByRole('link', { name: 'Kiosk sign-in' })).toBeVisible();
  vendor.settings = undefined;
  await page.reload();
  await expect(page.getByRole('link', { name: 'Kiosk sign-in' })).toBeVisible();
});

for (const old of [[], ['Old news']]) {
  test(`after a failed connection only new alerts open; there were ${old.length}`, async ({
    page,
    platform,
  }) => {
    const { database } = await connectHostedServices(page, platform);
    database.isDown = true;
    for (const heading of old) await database.addAlert(heading);
    await openAs(page, CLARA, '/hall-pass/dashboard');
    await database.fail();

    database.isDown = false;
    await database.addAlert('Fire drill');
    await expect(page.getByRole('alertdialog').first()).toContainText('Fire drill');
    await expect(page.getByText('Old news')).toHaveCount(0);
  });
}
