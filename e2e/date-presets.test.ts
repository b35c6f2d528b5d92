import { type Page, expect } from '@playwright/test';
import { sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { openAnotherDevice, openAs, test } from './test.ts';

const REPORT = '/hall-pass/reports/hall_pass_history';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function openPicker(page: Page) {
  await page.locator('sl-form-date-range').getByRole('combobox').click();
  await expect(button(page, 'Last 7 Days')).toBeVisible();
}

test("what an owner changes in a picker shows in a teacher's", async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  sorlaSettings(platform.regions[0]!.schools[0]!).settings.PASS_STAFF_VIEW_REPORTS = true;
  await openAs(page, 'helen.marchetti@mapleridge.example', REPORT);
  await openPicker(page);
  await button(page, 'Add custom range').click();
  const form = page.getByRole('dialog', { name: 'Add Custom Date Range' });
  await form.getByLabel('Title (optional)').fill('Spring concert');
  await form.getByRole('button', { name: 'Create' }).click();
  await expect(form.getByText('Please complete the missing information')).toBeVisible();
  await form.getByRole('checkbox', { name: 'Set end date to today' }).check();
  await expect(form.getByRole('combobox')).toContainText('Today');
  await form.getByRole('combobox').click();
  const calendar = page.getByRole('dialog', { name: 'Start date' });
  await calendar.getByRole('button', { name: 'May 6, 2026' }).click();
  await expect(form.getByRole('combobox')).toContainText('May 6, 2026 – Today');
  await form.getByRole('button', { name: 'Create' }).click();
  await expect(page.getByText('New custom date range added')).toBeVisible();

  await button(page, 'Manage Date Ranges').click();
  const yesterday = page.getByRole('switch', { name: 'Yesterday' });
  await yesterday.click();
  await expect(page.getByText('Custom date range deactivated')).toBeVisible();
  await expect(yesterday).not.toBeChecked();
  await button(page, 'Back').click();
  await expect(button(page, 'Spring concert')).toBeVisible();
  await expect(button(page, 'Yesterday')).toBeHidden();

  const other = await openAnotherDevice(browser, platform);
  await openAs(other, 'clara.whitlock@mapleridge.example', REPORT);
  await openPicker(other);
  await expect(button(other, 'Yesterday')).toBeHidden();
  await expect(button(other, 'Add custom range')).toBeHidden();
  await expect(button(other, 'Manage Date Ranges')).toBeHidden();
  await button(other, 'Spring concert').click();
  await button(other, 'Done').click();
  await expect(other.locator('sl-form-date-range')).toContainText(/May 6, 2026.*May 12, 2026/);
  await other.context().close();
});
