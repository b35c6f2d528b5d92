import { type Page, expect } from '@playwright/test';
import { openAs, test } from './test.ts';

const owner = 'helen.marchetti@mapleridge.example';

async function choose(page: Page, field: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

test('the office finds people and adds one, whose ID number must be free', async ({ page }) => {
  await openAs(page, owner, '/people');
  const search = page.getByPlaceholder('Search by name or ID');
  await search.fill('20533');
  await expect(page.getByRole('row', { name: 'Theo' })).toBeVisible();
  await expect(page.getByRole('row', { name: 'Abbott' })).toHaveCount(0);
  await search.fill('');

  await page.getByRole('button', { name: 'Add person' }).click();
  const form = page.getByRole('dialog');
  await form.getByLabel('First name').fill('Wilma');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Form invalid. Cannot save person')).toBeVisible();
  await form.getByLabel('Last name').fill('Zuckmayer');
  await choose(page, 'Role', 'Student');
  await choose(page, 'Grade', '7');
  await form.getByLabel('ID number').fill('20533');
  await form.getByRole('button', { name: 'Save' }).click();
  // What was typed stays for another try.
  await expect(page.getByText('This ID number belongs to another person')).toBeVisible();
  await form.getByLabel('ID number').fill('29999');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Person added successfully!')).toBeVisible();
  await expect(form).toBeHidden();

  await search.fill('zuckm');
  await expect(page.getByRole('row', { name: 'Wilma' })).toBeVisible();
});

test('the office edits and archives a person', async ({ page, isMobile }) => {
  await openAs(page, owner, '/people');
  await page.getByPlaceholder('Search by name or ID').fill('20533');
  const form = page.getByRole('dialog');
  // On phones a row is a card, which stays open.
  if (isMobile) await page.getByRole('button', { name: 'Show all of Theo Lindqvist' }).click();
  await page.getByRole('button', { name: 'Edit Theo Lindqvist' }).click();
  await form.getByLabel('First name').fill('Teo');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Person updated!')).toBeVisible();

  await page.getByRole('button', { name: 'Edit Teo Lindqvist' }).click();
  await form.getByRole('button', { name: 'Archive' }).click();
  await page.getByRole('dialog').last().getByRole('button', { name: 'Archive' }).click();
  await expect(page.getByText('person archived successfully')).toBeVisible();
  await expect(page.getByRole('row', { name: 'Lindqvist' })).toHaveCount(0);
});

test('filters narrow the table, and a failed search says so', async ({
  page,
  platform,
  isMobile,
}) => {
  await openAs(page, owner, '/people');
  if (isMobile) {
    const filters = ['Filters', 'Role', 'Student Leader', 'Done', 'Apply filters'];
    for (const name of filters) await page.getByText(name, { exact: true }).last().click();
  } else {
    await choose(page, 'Role', 'Student Leader');
  }
  await expect(page.getByText('24 results')).toBeVisible();
  await page.getByText('Unregistered').click();
  await expect(page.getByText('People not found')).toBeVisible();

  platform.close();
  await page.getByText('All people').click();
  await expect(page.getByText('This report could not be loaded')).toBeVisible();
});

test('unsaved changes are not lost by accident', async ({ page }) => {
  await openAs(page, owner, '/people');
  await page.getByRole('button', { name: 'Add person' }).click();
  await page.getByLabel('First name').fill('Wilma');
  const questions: string[] = [];
  page.once('dialog', question => {
    questions.push(question.message());
    void question.dismiss();
  });
  await page.keyboard.press('Escape');
  await expect.poll(() => questions).toEqual([expect.stringContaining('not saved')]);
  await expect(page.getByLabel('First name')).toHaveValue('Wilma');
});
