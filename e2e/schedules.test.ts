import { type Page, expect } from '@playwright/test';
import { archivePerson } from '../apps/local-platform/src/people/archive-person.ts';
import { logout, openAs, test } from './test.ts';

const MANAGER = 'ravi.menon@mapleridge.example';
const OWNER = 'helen.marchetti@mapleridge.example';
const THEO = 'theo.lindqvist@mapleridge.example';
const SECTION = '/sorla-manager/bell-schedule';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const row = (page: Page, name: string) => page.getByRole('row').filter({ hasText: name });

async function openPage(page: Page, name: string) {
  await page.getByRole('navigation', { name: 'Pages' }).getByText('Bell Schedule').click();
  await page.getByRole('link', { name, exact: true }).click();
  await expect(page.getByRole('heading', { name, level: 2 })).toBeVisible();
}

async function choose(page: Page, select: ReturnType<Page['locator']>, name: string) {
  await select.click();
  await page.getByRole('option', { name, exact: true }).click();
}

for (const timezoneId of ['Pacific/Auckland', 'America/Los_Angeles']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('a new schedule given to a date changes that day for a student', async ({ page }) => {
      await openAs(page, MANAGER, SECTION);
      await expect(page).toHaveURL(/bell-schedule\/terms$/);
      await openPage(page, 'Schedules');

      await button(page, 'Create schedule').click();
      await button(page, 'Create').click();
      await expect(page.getByText('Short code is required')).toBeVisible();
      await expect(page.getByText('You must select at least 1 day')).toBeVisible();
      await page.getByLabel('Bell schedule name').fill('Exam day');
      await choose(page, page.getByRole('combobox', { name: 'Short Code' }), '3');
      await page.getByRole('dialog').getByRole('button', { name: 'Thursday' }).click();
      await button(page, 'Create').dblclick();
      await expect(page.getByText('Schedule created')).toBeVisible();
      await expect(row(page, 'Exam day')).toHaveCount(1);

      await openPage(page, 'Calendar');
      const thursday = row(page, 'Thu, May 14, 2026');
      await choose(page, thursday.getByRole('combobox'), 'Exam day');
      await expect(thursday.getByRole('img', { name: 'Custom schedule' })).toBeVisible();
      expect(await page.getByRole('row').count()).toBeLessThan(40);

      await logout(page, false);
      await openAs(page, THEO, '/tools/schedule?day=4');
      await expect(row(page, 'English 7')).toContainText('7:30 am');
      await expect(page.getByRole('row')).toHaveCount(2);
      await page.getByText('Fri', { exact: true }).click();
      await expect(row(page, 'English 7')).toContainText('10:00 am');
    });
  });
}

test('both editors link terms and schedules, and refuse a shared weekday', async ({ page }) => {
  await openAs(page, MANAGER, `${SECTION}/schedules`);
  await button(page, 'Edit Late start').click();
  const terms = page.getByRole('combobox', { name: 'Term' });
  await choose(page, terms, 'Spring 2026');
  await expect(page.getByText('One or more days are already being used')).toBeVisible();
  await page.getByRole('option', { name: 'Spring 2026' }).click();
  await page.getByRole('option', { name: 'Orientation 2026' }).click();
  await page.keyboard.press('Escape');
  await button(page, 'Save').click();
  await expect(page.getByText('Schedule updated')).toBeVisible();
  await button(page, 'Copy Late start').dblclick();
  await expect(page.getByText('Schedule duplicated')).toBeVisible();
  await expect(row(page, 'Late start (Copy)')).toHaveCount(1);

  await openPage(page, 'Terms');
  await expect(row(page, 'Orientation 2026')).toContainText('Late start');
  await button(page, 'Edit Orientation 2026').click();
  await choose(page, page.getByRole('combobox', { name: 'Bell schedule' }), 'Regular day');
  await expect(page.getByText("Two schedules can't use the same days")).toBeVisible();
  await page.getByRole('option', { name: 'Late start', exact: true }).click();
  await page.keyboard.press('Escape');
  await button(page, 'Save').click();
  await expect(page.getByText('Term updated')).toBeVisible();

  await button(page, 'Edit Orientation 2026').click();
  await button(page, 'Delete').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(row(page, 'Orientation 2026')).toBeHidden();

  await openPage(page, 'Calendar');
  await row(page, 'May 14').getByRole('combobox').click();
  await expect(page.getByRole('option', { name: 'Late start (Copy)' })).toHaveCount(1);
});

test('failures are shown, undone and can be retried', async ({ page, platform }) => {
  await openAs(page, MANAGER, `${SECTION}/calendar`);
  const select = row(page, 'May 14').getByRole('combobox');
  await expect(select).toHaveText('Regular day');
  platform.switches.add('failure');
  await choose(page, select, 'No schedule');
  await expect(page.getByText('Failed to override bell schedule')).toBeVisible();
  await expect(select).toHaveText('Regular day');

  await openPage(page, 'Terms');
  await expect(page.getByText('There was an error fetching terms')).toBeVisible();
  await expect(page.getByText('Terms could not be imported')).toBeHidden();
  platform.switches.delete('failure');
  await button(page, 'Try again').click();
  await expect(row(page, 'Spring 2026')).toBeVisible();

  platform.switches.add('failure');
  await button(page, 'Edit Spring 2026').click();
  await expect(page.getByText('There was an problem fetching the term')).toBeVisible();
  platform.switches.delete('failure');
  await button(page, 'Try again').click();
  await expect(page.getByLabel('Term name')).toHaveValue('Spring 2026');
  await expect(button(page, 'Delete')).toBeHidden();
});

test('the profile of a student who has left keeps only the past', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  archivePerson(school, school.people.get('theo-lindqvist')!);
  await openAs(page, OWNER, '/people/profile/theo-lindqvist');
  await expect(page.locator('sl-tools-groups')).toContainText('Garden Club');
  await expect(page.locator('sl-tools-today')).toBeHidden();
  await page.locator('a[href$="theo-lindqvist/schedule"]').click();
  await expect(page.getByText("You don't currently have any classes scheduled")).toBeVisible();
  await page.getByText('Mon', { exact: true }).click();
  await expect(row(page, 'English 7')).toBeVisible();
  await page.locator('a[href$="theo-lindqvist/flextime"]').click();
  await page.getByText('Unregistered', { exact: true }).click();
  await expect(page.getByText('No periods found')).toBeVisible();
});

test('a profile shows the classes of its own person and day', async ({ page, platform }) => {
  await openAs(page, OWNER, '/people/profile/theo-lindqvist');
  await expect(page.locator('sl-student-schedule-widget')).toContainText('English 7');
  await button(page, 'Full schedule').click();
  await page.locator('sl-student-schedule-table input').first().fill('engl');
  await expect(page.getByRole('row')).toHaveCount(2);

  // Opens another profile without reloading the page.
  await page.evaluate(() => {
    history.pushState(null, '', '/people/profile/kofi-mensah/schedule');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await expect(row(page, 'English 6')).toBeVisible();

  platform.switches.add('failure');
  await page.getByText('Mon', { exact: true }).click();
  await expect(page.getByText('There was a problem fetching schedule')).toBeVisible();
  await expect(page.getByRole('row')).toHaveCount(0);
});
