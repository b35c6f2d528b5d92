import { type Page, type Route, expect } from '@playwright/test';
import { accounts } from '../apps/local-platform/src/session/accounts.ts';
import { getSetting } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { addTeacher } from './add-teacher.ts';
import { schoolOf } from './composer.ts';
import { openAs, signIn, signInPage, test } from './test.ts';

const HELEN = 'helen.marchetti@mapleridge.example';

const question = (page: Page) => page.getByRole('alertdialog');

async function confirmLogout(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Logout' }).click();
  await question(page).getByRole('button', { name: 'Logout' }).click();
}

test('a sign-out waits for what another tab is saving', async ({ page, context, platform }) => {
  await openAs(page, HELEN, '/home');
  const other = await context.newPage();
  await other.goto('/hall-pass/settings');
  const saving = new Promise<Route>(resolve => {
    void other.route(/updateUserSorlaSettings$/i, resolve, { times: 1 });
  });
  for (const name of [/^Allow notes/, /^Allow Teachers to assign/, /^Allow Staff to assign/])
    await other.getByRole('switch', { name }).uncheck();
  const save = await saving;
  await confirmLogout(page);
  await page.waitForFunction(async () => (await navigator.locks.query()).pending?.length);
  await save.continue();

  for (const tab of [page, other]) await expect(signInPage(tab)).toBeVisible();
  const keys = ['PASS_ALLOW_NOTE', 'PASS_TEACHERS_GRANT', 'PASS_STAFF_GRANT'] as const;
  expect(keys.map(key => getSetting(schoolOf(platform), key))).toEqual([false, false, false]);
});

test('a sign-out asks before it loses a form in another tab', async ({ page, context }) => {
  await openAs(page, HELEN, '/home');
  const other = await context.newPage();
  await other.goto('/people');
  await addTeacher(other);
  // In tests, every page seems to keep the focus.
  await other.evaluate(() => window.dispatchEvent(new Event('blur')));

  await confirmLogout(page);
  await expect(question(page)).toContainText('Another tab has unsaved changes');
  await question(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(other.getByLabel('First name')).toHaveValue('Wilma');

  await confirmLogout(page);
  await question(page).getByRole('button', { name: 'Discard' }).click();
  for (const tab of [page, other]) await expect(signInPage(tab)).toBeVisible();
});

test('a sign-out for a new member asks before it loses a form in another tab', async ({
  page,
  context,
}) => {
  await openAs(page, HELEN, '/people');
  await addTeacher(page);
  await page.evaluate(() => window.dispatchEvent(new Event('blur')));
  const other = await context.newPage();
  await other.goto('/landing2/join/choice');
  await other.getByLabel('Enter Join/Invite Code').fill('umrms');
  await other.getByRole('button', { name: 'Next' }).click();
  await expect(question(other)).toContainText('Another tab has unsaved changes');
  await question(other).getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByLabel('First name')).toHaveValue('Wilma');

  await other.getByRole('button', { name: 'Next' }).click();
  await question(other).getByRole('button', { name: 'Discard' }).click();
  await expect(other.getByRole('button', { name: 'This is correct' })).toBeVisible();
  await expect(signInPage(page)).toBeVisible();
});

test('a form stays open while its user signs in again in another tab', async ({
  page,
  context,
  platform,
}) => {
  await openAs(page, HELEN, '/people');
  await addTeacher(page);
  platform.switches.add('expired');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();

  const other = await context.newPage();
  await other.goto('/people');
  await other.getByRole('button', { name: 'Sign in' }).click();
  await expect(signInPage(other)).toBeVisible();
  platform.switches.clear();
  await signIn(other, HELEN);
  await expect(other.getByRole('link', { name: 'People' }).first()).toBeVisible();

  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Person added successfully')).toBeVisible();
});

test('the application starts again for a person who replaces another one', async ({
  page,
  platform,
}) => {
  await openAs(page, HELEN, '/people');
  await expect(page.getByRole('button', { name: 'Add person' })).toBeVisible();
  const token = accounts(platform.regions[0]!).createResetToken('clara-whitlock');
  // On phones, a link from a mail opens in the running application.
  await page.evaluate(url => {
    history.pushState(null, '', url);
    dispatchEvent(new PopStateEvent('popstate'));
  }, `/landing/reset/${token}`);
  await page.getByLabel('Enter your password').fill('Walnut42!');
  const restart = page.waitForEvent('load');
  await page.getByRole('button', { name: 'Next' }).click();
  await restart;
  await expect(page.getByRole('link', { name: 'Home' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Settings' })).toHaveCount(0);
});
