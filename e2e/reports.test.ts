import { readFile } from 'node:fs/promises';
import { type Locator, type Page, expect } from '@playwright/test';
import { openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const WEEK = 'start_date=2026-05-04&end_date=2026-05-08';

const rowsOf = (page: Page) => page.locator('tr[aria-rowindex]');
const results = (page: Page) => page.locator('sl-paginator');

test('a manager follows a student from the summary to the history, and exports it', async ({
  page,
}) => {
  await openAs(page, OWNER, `/hall-pass/reports/hall_pass_summary?${WEEK}`);
  await page.getByRole('button', { name: 'Number of Passes' }).click();
  const figures = page.getByRole('table', { name: 'Number of Passes' });
  await expect(figures.getByRole('rowheader')).toHaveText([4, 5, 6, 7, 8].map(day => `May ${day}`));
  await expect(figures.getByRole('columnheader').first()).toHaveText('Restroom (passes)');
  await expect(page.getByRole('button', { name: 'Column settings' })).toBeHidden();

  const top = page
    .getByRole('region', { name: 'Top Students' })
    .locator('tr[aria-rowindex]')
    .first();
  await top.waitFor();
  const name = await top.getByRole('rowheader').innerText();
  const [, passes, , denied] = await top.getByRole('cell').allInnerTexts();
  const count = Number(passes) + Number(denied);
  await top.getByRole('button', { name: 'History' }).click();
  await expect(page).toHaveURL(`/hall-pass/reports/hall_pass_history?${WEEK}`);
  await expect(rowsOf(page)).toHaveText(Array.from({ length: count }, () => new RegExp(name)));

  // Applying the form again must keep the student as the recipient.
  await page.getByRole('button', { name: 'Filters' }).click();
  await page.getByRole('button', { name: 'Apply filters' }).click();
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export data' }).click();
  const lines = (await readFile(await (await download).path(), 'utf8')).trim().split('\r\n');
  expect(lines.slice(1).map(line => line.split(',')[0])).toEqual(Array(count).fill(`"${name}"`));
});

test('the dates survive a reload, and Back restores the previous ones', async ({ page }) => {
  await openAs(page, OWNER, '/hall-pass/reports/hall_pass_history');
  const dates = page.locator('sl-form-date-range');
  await expect(dates).toContainText(/May 5, 2026.*May 12, 2026/);
  await dates.click();
  await page.getByText('Yesterday').click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(rowsOf(page).first()).toContainText('May 11, 2026');

  await page.reload();
  await expect(dates).toContainText(/May 11, 2026.*May 11, 2026/);
  await page.getByRole('link', { name: 'My Tools' }).first().click();
  await expect(dates).toBeHidden();
  await page.goBack();
  await expect(dates).toContainText(/May 11, 2026.*May 11, 2026/);
  await page.goBack();
  await expect(dates).toContainText(/May 5, 2026.*May 12, 2026/);
  await expect(rowsOf(page).first()).toContainText('May 12, 2026');

  await page.goForward();
  await expect(dates).toContainText(/May 11, 2026.*May 11, 2026/);
  await page.getByRole('button', { name: 'Filters' }).click();
  await page.getByRole('button', { name: 'Reset filters' }).click();
  await expect(dates).toContainText(/May 5, 2026.*May 12, 2026/);
  await expect(page).toHaveURL('/hall-pass/reports/hall_pass_history');
});

test('the names stay in view while a wide table scrolls, and a new order starts at its top', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 720 });
  await openAs(page, OWNER, '/hall-pass/reports/hall_pass_history');
  await page.getByRole('button', { name: 'Column settings' }).click();
  await page.getByRole('checkbox', { name: 'Denied by' }).click();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('columnheader', { name: 'Denied by' })).toBeAttached();
  const first = rowsOf(page).first();
  await first.hover();
  await page.mouse.wheel(2000, 0);
  const scrolled = () => page.locator('sl-report-table .wrapper').evaluate(box => box.scrollLeft);
  await expect.poll(scrolled).toBeGreaterThan(100);
  await expect(page.getByRole('columnheader', { name: 'Name' })).toBeInViewport({ ratio: 1 });
  await expect(first.getByRole('checkbox')).toBeInViewport({ ratio: 1 });
  await expect(first.getByRole('rowheader')).toBeInViewport({ ratio: 1 });

  await page.mouse.wheel(0, 2000);
  const top = page.locator('tr[aria-rowindex="2"]');
  await expect(top).not.toBeInViewport();
  await page.getByRole('columnheader', { name: 'Name' }).getByRole('button').click();
  await expect(top).toBeInViewport();
});

test('all rows of a page are printed, and nothing to press', async ({ page }) => {
  await openAs(page, OWNER, '/checkin/reports/checkin_history');
  await rowsOf(page).first().waitFor();
  expect(await rowsOf(page).count()).toBeLessThan(50);

  await page.emulateMedia({ media: 'print' });
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')));
  await expect(rowsOf(page)).toHaveCount(100);
  await expect(page.getByRole('heading', { name: 'Check in' })).toBeVisible();
  await expect(results(page)).toHaveText(/^\s*1–100 of [\d,]+ results\s*$/, { useInnerText: true });
  await expect(page.getByRole('button', { name: /Edit|Export|Next page/ })).toHaveCount(0);
  const leftOf = async (cell: Locator) => (await cell.boundingBox())!.x;
  const firstName = rowsOf(page).first().getByRole('rowheader');
  expect(await leftOf(firstName)).toBe(await leftOf(page.getByRole('columnheader').first()));
  const height = await page.evaluate(() => document.documentElement.scrollHeight);
  expect(height).toBeGreaterThan(4000);
});

test('archived passes leave the history, and a failure keeps the selection', async ({
  page,
  platform,
}) => {
  await openAs(page, OWNER, '/hall-pass/reports/hall_pass_history?start_date=2026-05-12');
  await expect(results(page)).toContainText(' 9 results');
  await page.getByRole('checkbox', { name: 'Select Sam Bellweather' }).check();
  await page.getByRole('checkbox', { name: 'Select Zuri Kamau' }).check();
  const archive = async () => {
    await page.getByRole('toolbar').getByRole('button', { name: 'Archive' }).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Archive' }).click();
  };

  platform.switches.add('failure');
  await archive();
  await expect(page.getByText('Failed to archive records')).toBeVisible();
  await expect(page.getByText('2 selected')).toBeVisible();

  platform.switches.clear();
  await archive();
  await expect(results(page)).toContainText(' 7 results');
  await expect(page.getByRole('row', { name: 'Zuri Kamau' })).toBeHidden();
});
