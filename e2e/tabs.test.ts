import { expect } from '@playwright/test';
import { logout, openAs, signInPage, test } from './test.ts';

test('other tabs follow a change of Sorla, but ask before they lose a form', async ({
  page,
  context,
  platform,
}) => {
  test.slow();
  await openAs(page, 'robin.vale@mapleridge.example', '/people');
  const other = await context.newPage();
  await other.goto('/people');
  await other.getByRole('button', { name: 'Add person' }).click();
  await other.getByLabel('First name').fill('Wilma');
  await other.getByLabel('Last name').fill('Zuckmayer');
  await other.getByRole('combobox', { name: 'Role' }).press('t');
  await other.getByRole('option', { name: 'Teacher', exact: true }).click();
  const idle = await context.newPage();
  await idle.goto('/people');
  await expect(idle.getByRole('button', { name: 'Add person' })).toBeVisible();

  // The backend has already changed the Sorla, but the first tab is still loading it.
  let finishLoading!: (value?: unknown) => void;
  const loading = new Promise(resolve => (finishLoading = resolve));
  await page.route(/getSorlaSettings/i, route => loading.then(() => route.continue()));
  const isChanged = page.waitForRequest(/getSorlaSettings/i);
  await page.getByRole('button', { name: 'Switch Sorla' }).click();
  await page.getByRole('dialog').getByRole('combobox').click();
  await page.getByRole('combobox', { name: 'Search', exact: true }).fill('Fair');
  await page.getByRole('option', { name: 'Fairhollow High School' }).click();
  await isChanged;
  await other.getByRole('button', { name: 'Save' }).click();
  await expect(other.getByText('Unable to')).toBeVisible();

  const restart = idle.waitForEvent('load');
  finishLoading();
  await restart;
  await expect(idle.getByText('Fairhollow High School').first()).toBeVisible();

  await expect(other.getByLabel('First name')).toHaveValue('Wilma');
  await other.evaluate(() => window.dispatchEvent(new Event('focus')));
  await other.getByRole('button', { name: 'Go on there' }).click();
  await other.getByRole('button', { name: 'Discard' }).click();
  await expect(other.getByText('Fairhollow High School').first()).toBeVisible();
  const people = platform.regions.flatMap(({ schools }) =>
    schools.flatMap(school => [...school.people.values()]),
  );
  expect(people.map(({ lastName }) => lastName)).not.toContain('Zuckmayer');
});

test('a second tab follows a sign-out and the next sign-in', async ({ page, context }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people');
  const other = await context.newPage();
  await other.goto('/people');
  await expect(other.getByRole('button', { name: 'Add person' })).toBeVisible();

  await logout(page, false);
  await expect(signInPage(other)).toBeVisible();
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass');
  await expect(other.getByRole('button', { name: 'Logout' })).toBeVisible();
});

test('two tabs show one draft, which is gone once it is published', async ({ page, context }) => {
  const url = '/home(o:content/m/create/announcement)';
  await openAs(page, 'helen.marchetti@mapleridge.example', url);
  const other = await context.newPage();
  await other.goto(url);
  const headline = other.getByRole('textbox', { name: 'Headline' });
  await expect(headline).toBeEditable();
  await page.getByRole('textbox', { name: 'Headline' }).fill('No school on Monday');
  await expect(headline).toHaveText('No school on Monday');

  await page.getByRole('button', { name: 'Preview', exact: true }).click();
  await page.getByRole('button', { name: 'Publish', exact: true }).first().click();
  await expect(headline).toHaveText('');
});
