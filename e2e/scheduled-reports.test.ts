import { readFile } from 'node:fs/promises';
import { read, utils } from '@e965/xlsx';
import { type Page, expect } from '@playwright/test';
import { outbox } from '../apps/local-platform/src/outbox.ts';
import { storeNotification } from '../apps/local-platform/src/notifications/notify.ts';
import { pastReports } from '../apps/local-platform/src/scheduled-reports/past-reports.ts';
import { advanceClock, openAnotherDevice, openAs, test } from './test.ts';

const MANAGER = 'ravi.menon@mapleridge.example';
const CLARA = 'clara.whitlock@mapleridge.example';
const CONSOLE = '/sorla-manager/scheduled-reports';
const HOUR = 3_600_000;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function choose(page: Page, select: RegExp, option: string) {
  await page.getByRole('combobox', { name: select }).click();
  await page.getByRole('option', { name: option }).click();
}

test('a manager schedules what a report page shows, and its reader saves the file by the mailed link', async ({
  page,
  platform,
  browser,
}) => {
  test.slow();
  await openAs(page, MANAGER, '/hall-pass/reports/hall_pass_history');
  await button(page, 'Filters').click();
  await choose(page, /^Hall pass type/, 'Restroom');
  await page.keyboard.press('Escape');
  await button(page, 'Apply filters').click();
  await button(page, 'Schedule a report').click();

  const editor = page.getByRole('dialog', { name: 'Schedule a report' });
  await expect(editor.getByRole('combobox', { name: 'Hall pass type' })).toContainText('Restroom');
  await editor.getByLabel('Report name').fill('Restroom passes');
  await editor.getByLabel('Time').fill('11:00');
  await page.getByRole('combobox', { name: /^Name/ }).click();
  await page.getByRole('combobox', { name: 'Search', exact: true }).fill('Clara Whitlock');
  await expect(page.getByRole('option')).toHaveCount(1);
  await page.getByRole('option', { name: 'Clara Whitlock' }).click();
  await button(page, 'Create').dblclick();
  await button(page, 'View').click();
  await expect(page).toHaveURL(CONSOLE);
  await expect(page.getByRole('row', { name: 'Restroom passes' })).toHaveCount(1);

  await advanceClock(page, HOUR);
  const { link } = outbox(platform.regions.find(({ country }) => country === 'USA')!).find(
    ({ to }) => to === CLARA,
  )!;
  const reader = await openAnotherDevice(browser, platform);
  await openAs(reader, CLARA, link!);
  await expect(reader.getByText('Do you want to download Restroom passes report?')).toBeVisible();
  await expect(reader).not.toHaveURL(/download/);
  const download = reader.waitForEvent('download');
  await button(reader, 'Download').click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('hall_pass_history_2026-05-12.xlsx');
  const { Sheets } = read(await readFile(await file.path()));
  const rows = utils.sheet_to_json<Record<string, string>>(Object.values(Sheets)[0]!);
  expect(new Set(rows.map(row => row['Hall pass type']))).toEqual(new Set(['Restroom']));
  await reader.context().close();
});

test('a manager switches a report off, renames it and deletes it', async ({ page, platform }) => {
  await openAs(page, MANAGER, CONSOLE);
  const row = page.getByRole('row', { name: 'Tardies for attendance' });
  const active = row.getByRole('switch').or(row.getByRole('checkbox'));
  await expect(active).toBeChecked();
  platform.switches.add('failure');
  await active.click();
  await expect(page.getByText('Failed to update active status')).toBeVisible();
  await expect(active).toBeChecked();
  platform.switches.clear();
  await active.click();
  await expect(page.getByText('Scheduled report deactivated')).toBeVisible();
  await expect(active).not.toBeChecked();

  await button(page, 'Edit Tardies for attendance').click();
  await page.getByLabel('Report name').fill('Late arrivals');
  await button(page, 'Save').click();
  await expect(page.getByText('Scheduled report updated')).toBeVisible();
  await button(page, 'Edit Late arrivals').click();
  await button(page, 'Remove Late arrival').click();
  await expect(button(page, 'Remove Late arrival')).toHaveCount(0);
  await button(page, 'Delete').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Scheduled report deleted')).toBeVisible();
  await expect(page.getByRole('row', { name: 'Late arrivals' })).toHaveCount(0);
});

test('the next page of the history starts in view, below the schedules', async ({
  page,
  platform,
}) => {
  const past = pastReports(platform.regions[0]!.schools[0]!);
  const report = past.all.at(-1)!;
  for (let number = 1; number <= 150; number++) past.add({ ...report, name: `Run ${number}` });
  await page.setViewportSize({ width: 1280, height: 600 });
  await openAs(page, MANAGER, CONSOLE);
  const history = page.locator('sl-sm-sr-history-table');
  await history.getByRole('button', { name: 'Next page' }).click();
  await expect(history).toContainText('101–');
  await expect(history.locator('tr[aria-rowindex="2"]')).toBeInViewport();
});

test('an unknown file is refused once, and the URL forgets it', async ({ page }) => {
  await openAs(page, CLARA, '/hall-pass?downloadPastReport=999');
  await expect(page.getByText('The report could not be downloaded')).toBeVisible();
  await expect(page).toHaveURL(/hall-pass[^?]*$/);
});

test('the notification of a long export offers its file', async ({ page, platform }) => {
  const school = platform.regions
    .flatMap(({ schools }) => schools)
    .find(({ people }) => people.has('ravi-menon'))!;
  const { id, name, status } = pastReports(school).all.find(one => !one.scheduledReportId)!;
  storeNotification(school, 'ravi-menon', {
    notificationType: 'EXPORT_REPORT',
    title: 'Your report is ready',
    metadata: { id, name, status },
  });
  await openAs(page, MANAGER, '/tools/notifications');
  await page.getByRole('button', { name: 'Your report is ready' }).click();
  await expect(page.getByText(`Your ${name} report export is now available.`)).toBeVisible();
  const download = page.waitForEvent('download');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Download' }).click();
  expect((await download).suggestedFilename()).toMatch(/^hall_pass_history.*xlsx$/);
});
