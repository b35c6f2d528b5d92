import { expect } from '@playwright/test';
import { logout, openAs, signInPage, test } from './test.ts';

test('a second tab follows a change of Sorla, and saves nothing meanwhile', async ({
  page,
  context,
  platform,
}) => {
  await openAs(page, 'robin.vale@mapleridge.example', '/people');
  const other = await context.newPage();
  await other.goto('/people');
  await other.getByRole('button', { name: 'Add person' }).click();
  await other.getByLabel('First name').fill('Wilma');
  await other.getByLabel('Last name').fill('Zuckmayer');
  await other.getByRole('combobox', { name: 'Role' }).press('t');
  await other.getByRole('option', { name: 'Teacher', exact: true }).click();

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

  const restart = other.waitForEvent('load');
  finishLoading();
  await restart;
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
