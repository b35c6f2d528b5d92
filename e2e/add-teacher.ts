import type { Page } from '@playwright/test';

/** Fills the form for a new person on the page "People", but doesn't save it. */
export async function addTeacher(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Add person' }).click();
  await page.getByLabel('First name').fill('Wilma');
  await page.getByLabel('Last name').fill('Zuckmayer');
  await page.getByRole('combobox', { name: 'Role' }).press('t');
  await page.getByRole('option', { name: 'Teacher', exact: true }).click();
}
