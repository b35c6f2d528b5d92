import { type Page, expect } from '@playwright/test';
import { openAs, openNavigation, test } from './test.ts';

async function pick(page: Page, names: readonly string[], action: string): Promise<void> {
  const selector = page.getByRole('dialog').last();
  for (const name of names) {
    await selector.getByLabel('Name, ID or Email').fill(name);
    await selector.getByRole('checkbox', { name: `Select ${name}` }).click();
  }
  await selector.getByRole('button', { name: action, exact: true }).click();
}

async function closeSelector(page: Page): Promise<void> {
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await page.getByRole('dialog').last().getByRole('button', { name: 'Close' }).click();
}

test('the office creates a list, finds it by its ID and changes its members @phone', async ({
  page,
  isMobile,
}) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/user-lists');
  await page.getByRole('button', { name: 'Next page' }).click();
  await page.getByRole('button', { name: 'Create list' }).click();
  const editor = page.getByRole('dialog', { name: 'Create User List' });
  await editor.getByLabel('Title').fill('Debate team');
  await editor.getByLabel('List ID').fill('70401');
  await editor.getByRole('button', { name: 'Add' }).click();
  await pick(page, ['Clara Whitlock'], 'Add');
  await closeSelector(page);
  await expect(editor.getByRole('button', { name: 'Manage (1)' })).toBeVisible();

  await editor.getByRole('button', { name: 'Create' }).click();
  await expect(page.getByText('Another list has this List ID')).toBeVisible();
  await expect(editor.getByLabel('Title')).toHaveValue('Debate team');
  await editor.getByLabel('List ID').fill('90210');
  await editor.getByRole('button', { name: 'Create' }).click();
  await expect(page.getByText('User list created successfully')).toBeVisible();
  const first = page.getByRole('row', { name: /Debate team|Art 6/ }).first();
  await expect(first).toContainText('Debate');
  await expect(first).toBeInViewport();

  await page.getByPlaceholder('Search by title or list id').fill('90210');
  await expect(page).toHaveURL(/90210/);
  await expect(page.getByRole('row', { name: 'Art 6, period 1' })).toHaveCount(0);
  await page.reload();
  await expect(page.getByPlaceholder('Search by title or list id')).toHaveValue('90210');

  // On phones a row is a card, which stays unfolded.
  if (isMobile) await page.getByRole('button', { name: 'Show all of Debate team' }).click();
  await page.getByRole('button', { name: 'Members Debate team: Add' }).click();
  await pick(page, ['Theo Lindqvist', 'Amara Okonkwo'], 'Add');
  await closeSelector(page);
  await page.getByRole('button', { name: 'Members Debate team: 2' }).click();
  await pick(page, ['Theo Lindqvist'], 'Remove');
  await closeSelector(page);
  await expect(page.getByRole('button', { name: 'Members Debate team: 1' })).toBeVisible();

  await page.getByRole('button', { name: 'Create list' }).click();
  await editor.getByLabel('Title').fill('Chess finals');
  await editor.getByRole('button', { name: 'Create' }).click();
  await expect(page.getByRole('row', { name: 'Chess finals' })).toBeVisible();
  await expect(page.getByPlaceholder('Search by title or list id')).toHaveValue('');
});

test('the managers of a list are saved at once', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/user-lists?title=Chess');
  await page.getByRole('button', { name: 'Edit Chess club' }).click();
  const editor = page.getByRole('dialog', { name: 'Edit User List' });
  await editor.getByRole('button', { name: 'Add' }).click();
  await pick(page, ['Clara Whitlock'], 'Add');
  await closeSelector(page);
  await expect(editor.getByRole('button', { name: 'Manage (1)' })).toBeVisible();
  await editor.getByRole('button', { name: 'Cancel' }).click();
  await expect(editor).toBeHidden();
  await page.getByRole('button', { name: 'Edit Chess club' }).click();
  await expect(editor.getByRole('button', { name: 'Manage (1)' })).toBeVisible();
});

test('a teacher comes to her own lists, and sees what she cannot change @phone', async ({
  page,
  platform,
  isMobile,
}) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass');
  await openNavigation(page, isMobile);
  await page.getByRole('link', { name: 'People' }).click();
  await expect(page.getByRole('row', { name: 'Reading group' })).toBeVisible();
  await expect(page.getByRole('row', { name: 'Chess club' })).toHaveCount(0);
  await page.getByText('All lists').click();
  await page.getByPlaceholder('Search by title or list id').fill('Chess');
  if (isMobile) await page.getByRole('button', { name: 'Show all of Chess club' }).click();
  await expect(page.getByRole('button', { name: 'Edit Chess club' })).toBeDisabled();
  await expect(page.getByRole('checkbox', { name: 'Select Chess club' })).toBeDisabled();

  await page.getByPlaceholder('Search by title or list id').clear();
  await page.getByText('My lists').click();
  if (isMobile) await page.getByRole('button', { name: 'Show all of Reading group' }).click();
  const active = page.getByRole('switch', { name: 'Active Reading group' });
  platform.close();
  await active.click();
  await expect(page.getByText('Failed to update Reading group')).toBeVisible();
  await expect(active).toBeChecked();
});
