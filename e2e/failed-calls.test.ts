import { type Page, expect } from '@playwright/test';
import { openAs, signInPage, test } from './test.ts';

async function openDashboard(page: Page) {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  const theo = page.getByRole('row', { name: 'Theo Lindqvist' });
  await expect(theo).toContainText('Active');
  return { theo, end: theo.getByRole('button', { name: 'End' }) };
}

test('a lost connection is told, and taken up again', async ({ page, context }) => {
  const { theo, end } = await openDashboard(page);

  await context.setOffline(true);
  await expect(page.getByText('Network Error')).toBeVisible();
  await expect(theo).toContainText('Active');
  await end.click();
  await expect(page.getByText('could not end hall pass. There is no connection')).toBeVisible();

  await context.setOffline(false);
  await expect(page.getByText('Network Error')).toBeHidden();
  await end.click();
  await expect(theo).toContainText('Ended');
});

test('icons that are first drawn without a connection are there', async ({ page, context }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people');
  const add = page.getByRole('button', { name: 'Add person' });
  const close = page.getByRole('dialog').getByRole('button', { name: 'Close' });
  await add.click();
  await close.click();
  await expect(close).toBeHidden();

  await context.setOffline(true);
  await add.click();
  await expect(close.locator('svg > *')).toBeVisible();
});

test('a refused call is told, and works once it is allowed', async ({ page, platform }) => {
  const { theo, end } = await openDashboard(page);
  const { people } = platform.regions[0]!.schools[0]!;
  const clara = people.get('clara-whitlock')!;

  people.set(clara.hash, { ...clara, role: 'PARENT' });
  await end.click();
  await expect(page.getByText('could not end hall pass. You do not have permission')).toBeVisible();

  people.set(clara.hash, clara);
  await end.click();
  await expect(theo).toContainText('Ended');
});

test.describe(() => {
  test.use({ tokenLifetime: 3000 });

  test('an expired sign-in is told, and renewed once that is possible', async ({ page }) => {
    const { theo, end } = await openDashboard(page);

    await page.route('**/id-token', route => route.abort());
    await page.waitForTimeout(3000);
    await end.click();
    await expect(page.getByText('Your sign-in has expired')).toBeVisible();

    await page.unroute('**/id-token');
    await end.click();
    await expect(theo).toContainText('Ended');
  });
});

test('a token that only the backend takes for expired is told and replaced', async ({
  page,
  platform,
}) => {
  const { theo, end } = await openDashboard(page);

  platform.switches.add('expired');
  const isRenewed = page.waitForResponse('**/id-token');
  await end.click();
  await expect(page.getByText('Your sign-in has expired')).toBeVisible();
  await isRenewed;

  platform.switches.clear();
  await end.click();
  await expect(theo).toContainText('Ended');
});

test('the message about an expired sign-in leads to the sign-in page', async ({
  page,
  platform,
}) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people');
  await expect(page.getByRole('row', { name: 'Abbott' }).first()).toBeVisible();
  platform.switches.add('expired');
  await page.getByPlaceholder('Search by name or ID').fill('Theo');
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(signInPage(page)).toBeVisible();
});
