import { readFile } from 'node:fs/promises';
import { read, utils } from '@e965/xlsx';
import { type Locator, type Page, expect } from '@playwright/test';
import { districts } from '../apps/local-platform/src/sorla/directory.ts';
import { sorlaRecord } from '../apps/local-platform/src/sorla/sorla-record.ts';
import { openAs, test } from './test.ts';

const ROBIN = 'robin.vale@mapleridge.example';
const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

const button = (scope: Page | Locator, name: string) =>
  scope.getByRole('button', { name, exact: true });
const field = (scope: Page | Locator, name: string) =>
  scope.getByRole('textbox', { name, exact: true });
const rows = (page: Page) => page.locator('tbody tr[aria-rowindex]');

async function choose(page: Page, scope: Page | Locator, select: string, option: string) {
  await scope.getByRole('combobox', { name: select }).click();
  await page.getByRole('option', { name: option }).click();
}

async function uploadLogo(page: Page) {
  await page
    .locator('input[type=file]')
    .first()
    .setInputFiles({ name: 'logo.png', mimeType: 'image/png', buffer: PIXEL });
  await expect(page.locator('sl-file-input-upload img[src^="blob:"]')).toBeVisible();
  await expect(page.locator('sl-file-input-upload').getByRole('progressbar')).toBeHidden();
}

/** The rows of the workbook that "Export list" saves. */
async function exportList(page: Page): Promise<unknown[]> {
  const download = page.waitForEvent('download');
  await button(page, 'Export list').click();
  const { Sheets } = read(await readFile(await (await download).path()));
  return utils.sheet_to_json(Object.values(Sheets)[0]!);
}

test('a super administrator creates a Sorla in a new district, exports it and destroys it', async ({
  page,
  platform,
}) => {
  test.slow();
  const sheet = page.getByRole('dialog').first();
  const addNew = page.getByRole('dialog', { name: 'Add new' });
  await openAs(page, ROBIN, '/sorla-manager/districts');
  await button(page, 'Add district').click();
  await field(sheet, 'District name').fill('Oak District');
  await button(sheet, 'Create').click();
  await button(page, 'Edit Oak District').click();
  await field(sheet, 'Hubspot ID').fill('88300');
  await button(sheet, 'Save').click();
  await expect(page.getByText('District updated')).toBeVisible();
  const district = [...districts(platform.regions[0]!).byId.values()].at(-1);
  expect(district).toMatchObject({ hubspotId: '88300', createdAt: { day: expect.any(Number) } });
  expect(await exportList(page)).toContainEqual(expect.objectContaining({ Name: 'Oak District' }));

  await page.getByRole('link', { name: 'Dashboard' }).click();
  await button(page, 'Add new').click();
  await button(addNew, 'Partner').click();
  await field(sheet, 'Name').fill('Oak Partners');
  await button(sheet, 'Create').click();
  await expect(page.getByText('Partner created')).toBeVisible();

  await button(page, 'Add new').click();
  await button(addNew, 'Sorla').click();
  await field(sheet, 'Name').fill('Oak Hill');
  await uploadLogo(page);
  await choose(page, sheet, 'Partner', 'Oak Partners');
  await choose(page, sheet, 'District', 'Oak District');
  await field(sheet, 'First Name').fill('Ada');
  await field(sheet, 'Last Name').fill('Oak');
  await field(sheet, 'Administrator email').fill('ada@oak.example');
  await button(sheet, 'Create').dblclick();
  await expect(page.getByText('Successfully created sorla')).toBeVisible();
  const created = platform.regions[0]!.schools.filter(
    ({ seededName }) => seededName === 'Oak Hill',
  );
  expect(created.map(school => sorlaRecord(school).imageUrl)).toEqual([
    expect.stringMatching(/png$/),
  ]);

  await choose(page, page.locator('.filters'), 'Partner', 'Oak Partners');
  await page.keyboard.press('Escape');
  await expect(rows(page)).toHaveCount(1);
  await page.getByText('Health', { exact: true }).click();
  const lines = await exportList(page);
  expect(lines).toMatchObject([
    { Name: 'Oak Hill', District: 'Oak District', 'SIS Sync Score': 0 },
  ]);
  expect(lines[0]).not.toHaveProperty('Status');

  await page.getByRole('cell', { name: 'Oak District' }).click();
  await button(sheet, 'Delete').click();
  await page.getByLabel("Enter 'Oak Hill' to confirm").fill('oak hill');
  await expect(button(page, 'Destroy')).toBeDisabled();
  await page.getByLabel("Enter 'Oak Hill' to confirm").fill('Oak Hill');
  await button(page, 'Destroy').click();
  await expect(page.getByText('No sorlas found')).toBeVisible();
});

test("a super administrator changes another Sorla's modules and SMS quota, and opens it", async ({
  page,
}) => {
  await openAs(page, ROBIN, '/sorla-manager');
  await field(page, 'Search by name').fill('bayview high');
  await button(page, 'Bayview High School').click();
  const module = (name: string) => page.getByRole('group', { name }).getByRole('button');
  let release = (): void => undefined;
  const bothPressed = new Promise<void>(resolve => (release = resolve));
  await page.route('**/UpdateSorlaFeatureToggles', async route => {
    await bothPressed;
    await route.continue();
  });
  await module('Student ID').click();
  await module('FlexTime').click();
  release();
  await expect(module('Hall Pass')).toHaveText('Disabled');
  await expect(module('FlexTime')).toHaveText('Disabled');

  await button(page, 'Add block').click();
  await page.getByLabel('Block Size').fill('100');
  await button(page.locator('sl-sms-block-dialog'), 'Add block').click();
  await expect(page.getByText('Messages: 0/19,980')).toBeVisible();

  await button(page, 'Open sorla').click();
  await expect(page.getByText('Successfully switched to Bayview High School')).toBeVisible();
  await expect(page.getByRole('link', { name: 'People' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Hall Pass' })).toBeHidden();
});

test('a district manager sees only their Sorlas, and cannot edit them', async ({ page }) => {
  await openAs(page, 'dana.whitfield@aldercreek.example', '/sorla-manager');
  await button(page, 'Alder Creek Middle School').click();
  await expect(rows(page)).toHaveCount(3);
  await expect(button(page, 'Add new')).toBeHidden();
  await expect(rows(page).locator('button.name')).toHaveCount(0);
  await expect(page.getByRole('columnheader', { name: 'Partner' })).toHaveCount(0);

  // Cells are drawn when they scroll into view, and must stand below their own header.
  const header = page.getByRole('columnheader', { name: 'Total People' });
  await header.scrollIntoViewIfNeeded();
  const cell = rows(page).first().locator('[data-label="Total People"]');
  await expect(cell).toBeInViewport();
  expect((await cell.boundingBox())!.x).toBe((await header.boundingBox())!.x);
});

for (const [name, url] of [
  ['helen.marchetti', /sorla-manager\/reports$/],
  ['piotr.zielinski', /scheduled-reports$/],
  ['clara.whitlock', /home\/feed$/],
] as const) {
  test(`${name} lands on the first page open to them`, async ({ page }) => {
    await openAs(page, `${name}@mapleridge.example`, '/sorla-manager');
    await expect(page).toHaveURL(url);
  });
}

test('a failed dashboard and failed modules offer nothing but another try', async ({
  page,
  platform,
}) => {
  await openAs(page, ROBIN, '/sorla-manager');
  await expect(rows(page).first()).toBeVisible();
  platform.switches.add('failure');
  await button(page, 'Refresh dashboard').click();
  await expect(page.getByText('Failed to load the sorlas')).toBeVisible();
  platform.switches.clear();
  await button(page, 'Try again').click();

  await page.route('**/GetSorlaFeatureToggles', route => route.abort());
  await button(page, 'Bayview High School').click();
  const modules = page.locator('sl-sm-dashboard-modules');
  await expect(modules.getByRole('button')).toHaveText(['Try again']);
});

test('an owner lets teachers add groups and resets the user lists', async ({ page }) => {
  const modules = page.getByRole('navigation', { name: 'Modules' });
  async function expectChessClubInSelector(count: number) {
    await modules.getByRole('link', { name: 'People' }).click();
    await button(page, 'Archive').click();
    const selector = page.getByRole('dialog', { name: 'Archive people' });
    await selector.getByRole('combobox', { name: 'User list' }).click();
    const settled = count ? page.getByRole('option').first() : page.getByText('No results found');
    await expect(settled).toBeVisible();
    await expect(page.getByRole('option', { name: 'Chess club' })).toHaveCount(count);
    await page.keyboard.press('Escape');
    await button(selector, 'Close').click();
  }
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people');
  await expectChessClubInSelector(1);

  await modules.getByRole('link', { name: 'Settings' }).click();
  await expect(page).toHaveURL(/sorla-manager/);
  await page.getByRole('navigation', { name: 'Pages' }).getByText('Settings').click();
  const teacher = page
    .getByRole('group', { name: 'add groups' })
    .getByRole('button', { name: 'Teacher' });
  await expect(teacher).toHaveAttribute('aria-pressed', 'false');
  await teacher.click();
  await expect(teacher).toHaveAttribute('aria-pressed', 'true');

  await button(page.getByRole('group', { name: 'User Lists' }), 'Reset').click();
  await expect(page.getByRole('dialog')).toContainText('Deletes all user lists. The people stay.');
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Success!')).toBeVisible();
  await expectChessClubInSelector(0);
});

test('a manager edits the profile, and what was typed survives adding a link', async ({ page }) => {
  await openAs(page, 'ravi.menon@mapleridge.example', '/sorla-profile');
  await button(page, 'Edit profile').click();
  await field(page, 'Name').fill('Maple Ridge Academy');
  await page.getByRole('combobox', { name: 'Address' }).click();
  await page.keyboard.type('orchard');
  await page.getByRole('option', { name: '250 Orchard Avenue' }).click();

  await button(page, '555-0134').click();
  await field(page, 'Phone').fill('555-0199');
  await field(page, 'Phone').press('Enter');
  await button(page, 'Add new link').click();
  await page.getByLabel('Link (ex:').fill('javascript:alert(1)');
  await field(page, 'Link Title').fill('Tickets');
  await expect(page.getByText('invalid url')).toBeVisible();
  await page.getByLabel('Link (ex:').fill('tickets.example');
  await page.getByLabel('Link (ex:').press('Enter');
  await expect(page.getByRole('button', { name: 'Tickets' })).toBeVisible();

  await button(page.locator('sl-sorla-details-form'), 'Save').click();
  await expect(page.getByText('250 Orchard Avenue, Denver, CO')).toBeVisible();
  await expect(page.getByRole('link', { name: 'Maple Ridge Academy' })).toBeVisible();
  await expect(button(page, '555-0199')).toBeVisible();
});

test('a student reads the profile, where a script link does nothing', async ({
  page,
  platform,
}) => {
  sorlaRecord(platform.regions[0]!.schools[0]!).links[0]!.url = 'javascript:alert(1)';
  await openAs(page, 'theo.lindqvist@mapleridge.example', '/');
  await page.getByRole('link', { name: 'Maple Ridge Middle School' }).click();
  await page.getByRole('button', { name: 'Lunch menu' }).click();
  await expect(button(page, 'Edit profile')).toBeHidden();
  expect(page.context().pages()).toHaveLength(1);
});

test('the bars of a count add up to its tile, and a failure keeps both', async ({
  page,
  platform,
}) => {
  const dates = 'start_date=2026-05-04&end_date=2026-05-08';
  await openAs(page, 'helen.marchetti@mapleridge.example', `/sorla-manager/reports?${dates}`);
  await expect(page.locator('sl-count-tile')).toHaveCount(6);
  await expect(page.getByRole('combobox', { name: 'District' })).toBeHidden();
  const tile = page.getByRole('button', { name: 'Check-ins' });
  await tile.click();
  const bars = page.getByRole('table', { name: 'Check-ins' });
  await expect(bars.getByRole('rowheader')).toHaveText([4, 5, 6, 7, 8].map(day => `May ${day}`));
  const toNumber = (text: string) => Number(text.replace(/\D/g, ''));
  const expectSum = () =>
    expect(async () => {
      const counts = (await bars.getByRole('cell').allTextContents()).map(toNumber);
      const total = toNumber(await tile.innerText());
      expect(total).toBeGreaterThan(0);
      expect(counts.reduce((sum, count) => sum + count)).toBe(total);
    }).toPass();
  await expectSum();

  platform.switches.add('failure');
  await button(page, 'Apply filters').click();
  await expect(page.getByText('Failed to fetch the counts')).toBeVisible();
  await expect(page.getByText('Failed to fetch graph data')).toBeVisible();
  await expectSum();

  // The bars of the check-ins must not stand under another title.
  await page.getByRole('button', { name: 'Behaviors' }).click();
  await expect(page.locator('sl-bar-chart')).toBeHidden();
});
