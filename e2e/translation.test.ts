import { expect } from '@playwright/test';
import { advanceClock, openAs, test } from './test.ts';
import { translatePage } from './translate-page.ts';

test.beforeEach(({ page }) => page.addInitScript(translatePage));

test('a translated list offers the people who were searched for', async ({ page }) => {
  await openAs(page, 'mei.tanaka@mapleridge.example', '/selection-assigner/hall-pass');
  await page.getByRole('button', { name: 'Library' }).click();
  const field = page.getByRole('combobox', { name: 'Approved by' });
  await field.click();
  await expect(page.getByRole('option', { name: 'Ada Ito' })).toBeVisible();
  await page.getByRole('combobox', { name: 'Search', exact: true }).fill('adeyemi');
  await expect(page.getByRole('option')).toHaveText(['Dele Adeyemi']);
  await page.getByRole('option').click();
  await expect(field).toContainText('Dele Adeyemi');
});

test('a translated dashboard shows that a pass has started and another is overdue', async ({
  page,
}) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  const theo = page.getByRole('row', { name: 'Theo Lindqvist' });
  const noor = page.getByRole('row', { name: 'Noor Al-Sayed' });
  await expect(theo).toContainText('Active');
  await expect(noor).toContainText(/Scheduled\s*Starts 10:35/);
  await advanceClock(page, 21 * 60_000);
  await expect(theo).toContainText(/Overdue\s*\+\d\d:\d\d/);
  await expect(noor).toContainText(/Active\s*\d\d:\d\d/);
});
