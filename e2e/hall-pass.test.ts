import { expect } from '@playwright/test';
import { test } from './test.ts';

test('a teacher sends a student out and back', async ({ page, isMobile }) => {
  await page.goto('/hall-pass/dashboard');
  await page.getByLabel('Email address').fill('clara.whitlock@mapleridge.example');
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();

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

  await mei.getByRole('button', { name: 'End' }).click();
  await expect(page.getByText('Hall pass ended successfully')).toBeVisible();
  await expect(mei).toContainText('Ended');

  if (isMobile) await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Logout' }).click();
  await expect(page.getByRole('heading', { name: 'Sign In' })).toBeVisible();
});
