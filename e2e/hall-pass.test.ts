import { expect } from '@playwright/test';
import { advanceClock, logout, openAs, test } from './test.ts';

test('a teacher sends a student out and back @phone', async ({ page, isMobile }) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');

  const mei = page.getByRole('row', { name: 'Mei Tanaka' });
  await expect(page.getByRole('row', { name: 'Jonas Kowalczyk' })).toContainText(/\+0\d:\d\d/);
  await expect(mei).toBeHidden();

  await page.getByRole('button', { name: 'Assign hall pass' }).click();
  const sheet = page.getByRole('dialog');
  await sheet.getByRole('combobox', { name: 'Student' }).click();
  await page.getByRole('option', { name: 'Mei Tanaka' }).click();
  await sheet.getByRole('combobox', { name: 'Pass' }).click();
  await page.getByRole('option', { name: 'Library' }).click();
  await sheet.getByRole('button', { name: 'Assign hall pass' }).click();
  await expect(page.getByText('Hall pass assigned')).toBeVisible();
  await expect(mei).toContainText(/24:\d\d/);

  await advanceClock(page, 10 * 60_000);
  await expect(mei).toContainText(/14:\d\d/);

  await mei.getByRole('button', { name: 'End' }).click();
  await expect(page.getByText('Hall pass ended successfully')).toBeVisible();
  await expect(mei).toContainText('Ended');

  await logout(page, isMobile);
});
