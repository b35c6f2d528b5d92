import { type Page, expect } from '@playwright/test';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { openAs, seeBriefly, test } from './test.ts';

const owner = 'grace.thornbury@fairhollow.example';

const peopleIn = ({ regions }: Platform) =>
  regions
    .flatMap(({ schools }) => schools)
    .find(({ seededName }) => seededName === 'Fairhollow High School')!.people;

const archivedIds = (platform: Platform) =>
  [...peopleIn(platform).values()]
    .filter(({ isArchived }) => isArchived)
    .map(({ studentId }) => studentId);

/**
 * Opens the selector from the archive, whose button exists only on wide screens. The selector
 * itself works on any.
 */
async function openArchive(page: Page) {
  const size = page.viewportSize()!;
  await page.setViewportSize({ width: 1440, height: size.height });
  await openAs(page, owner, '/people');
  await page.getByRole('button', { name: 'Archive' }).click();
  const selector = page.getByRole('dialog', { name: 'Archive people' });
  await expect(selector.getByText('Start your search')).toBeVisible();
  await page.setViewportSize(size);
  return selector;
}

async function confirmArchive(page: Page, whom: string): Promise<void> {
  await expect(page.getByText(`You are about to archive ${whom}.`)).toBeVisible();
  const completed = seeBriefly(page, 'Archiving complete');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await completed;
}

test('the office chooses people by search and by list, and archives them @phone', async ({
  page,
  platform,
  isMobile,
}) => {
  const before = archivedIds(platform).length;
  const selector = await openArchive(page);
  const search = selector.getByLabel('Name, ID or Email');
  // He has no e-mail address.
  await search.fill('owen park');
  await selector.getByRole('row', { name: '00123' }).click();
  await search.fill('');
  await expect(selector.getByText('Start your search')).toBeVisible();

  if (isMobile) {
    await selector.getByRole('button', { name: 'Filters' }).click();
    const sheet = page.getByRole('dialog', { name: 'Filters' });
    for (const name of ['User list', 'Chess club', 'Done', 'Apply filters'])
      await sheet.getByText(name, { exact: true }).click();
  } else {
    await selector.getByRole('combobox', { name: 'User list' }).click();
    await page.getByRole('option', { name: 'Chess club' }).click();
    await page.keyboard.press('Escape');
    await selector.getByRole('button', { name: 'Apply filters' }).click();
  }
  await selector.getByRole('checkbox', { name: 'Select / Deselect All' }).click();
  const chips = selector.getByRole('button', { name: 'Deselect' });
  await expect(chips.nth(5)).toBeAttached();
  const count = (await chips.count()) - 1;
  await chips.first().click();
  await expect(selector.getByText(`${count} selected`)).toBeVisible();

  await selector.getByRole('button', { name: 'Archive', exact: true }).click();
  await confirmArchive(page, `${count} people`);
  expect(archivedIds(platform)).toHaveLength(before + count);
  expect(archivedIds(platform)).toContain('00123');

  await page.keyboard.press('Escape');
  await selector.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/people');
  expect(await page.evaluate(() => Object.keys(sessionStorage).join())).not.toContain('selector');
});

test('a typed ID acts on its holder alone, also after a reload', async ({ page, platform }) => {
  const selector = await openArchive(page);
  await page.reload();
  await selector.getByRole('button', { name: 'Scanner' }).click();
  await expect(selector.getByLabel('Search by barcode')).toBeFocused();
  const scan = (id: string) => page.keyboard.type(`${id}\n`);

  await scan('123');
  await expect(page.getByText('No person found for ID: 123')).toBeVisible();
  await scan('1234');
  await confirmArchive(page, '1 person');
  expect(archivedIds(platform)).toContain('1234');

  // The next card is scanned while the dialog still shows the first one. Only 12345 is left as a
  // match.
  await scan('1234');
  await expect(page.getByText("Sofia Reyes can't be selected: Archived")).toBeVisible();
  expect(archivedIds(platform)).not.toContain('12345');
});

test('a file finds people by any of its columns, and a failure keeps them selected', async ({
  page,
  platform,
}) => {
  const people = peopleIn(platform);
  const owen = [...people.values()].find(({ lastName }) => lastName === 'Park')!;
  people.set('namesake', { ...owen, hash: 'namesake', studentId: '99997' });
  const selector = await openArchive(page);
  const rows = [
    'Name,Email,Student ID',
    '"Park, Owen",,',
    `,${owner},`,
    ',,1234',
    'Tariq Nasser,,',
    ',,99998',
  ];
  const upload = async () => {
    await selector.locator('[type=file]').setInputFiles({
      name: 'leavers.csv',
      mimeType: 'text/csv',
      buffer: Buffer.from(rows.join('\n')),
    });
    await page.getByRole('dialog').last().getByRole('button', { name: 'Import' }).click();
    await expect(selector.getByRole('row')).toHaveCount(6);
  };
  await upload();
  await expect(selector.getByText('Not found from your file (1): 99998')).toBeVisible();
  await expect(selector.getByText('More than one person has this name: Owen Park')).toBeVisible();

  await selector.getByRole('row', { name: '1234' }).click();
  await selector.getByRole('button', { name: 'Archive', exact: true }).click();
  await confirmArchive(page, '1 person');
  await selector.getByRole('button', { name: 'Remove leavers.csv' }).click();
  await upload();
  await expect(selector.getByRole('row', { name: '1234' })).toContainText('Archived');
  await expect(selector.getByText('Not found from your file (1): 99998')).toBeVisible();

  await selector.getByRole('checkbox', { name: 'Select Tariq Nasser' }).click();
  await selector.getByRole('button', { name: 'Archive', exact: true }).click();
  await expect(page.getByText('You are about to archive')).toBeVisible();
  platform.close();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await expect(selector.getByText('1 selected')).toBeVisible();
});

test('no row moves under the pointer, and a selection is not lost without a question', async ({
  page,
}) => {
  const selector = await openArchive(page);
  await selector.getByLabel('Name, ID or Email').fill('ma');
  const rows = selector.getByRole('row').filter({ hasText: /@/ });
  await expect(rows.nth(3)).toBeVisible();
  const names = (await rows.locator('.name').allTextContents()).slice(0, 3);
  const boxes = await Promise.all(names.map((_, index) => rows.nth(index).boundingBox()));
  for (const [index, box] of boxes.entries()) {
    await page.mouse.click(box!.x + 100, box!.y + box!.height / 2);
    await expect(selector.getByText(`${index + 1} selected`)).toBeVisible();
  }

  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await selector.getByRole('button', { name: 'Archive', exact: true }).click();
  await expect(page.getByRole('alertdialog')).toContainText(names.join(', '));
});
