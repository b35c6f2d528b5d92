import { type Page, expect } from '@playwright/test';
import { openAnotherDevice, openAs, test } from './test.ts';

const SUPER_ADMIN = 'robin.vale@mapleridge.example';
const OWNER = 'helen.marchetti@mapleridge.example';
const STUDENT = 'leila.haddad@mapleridge.example';
const PICTURE = {
  name: 'art.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    '<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400"><rect width="400" height="400" fill="#246"/></svg>',
  ),
};

const dialog = (page: Page) => page.getByRole('dialog');

/** Writes a post for the program that is shown. */
async function addPost(page: Page, text: string, day: string): Promise<void> {
  await page.getByRole('button', { name: 'Add content' }).click();
  await page.getByRole('menuitem', { name: 'Post', exact: true }).click();
  const field = dialog(page).getByRole('textbox', { name: 'Headline' });
  await expect(field).toBeEditable();
  await expect(async () => {
    await field.click();
    await expect(field).toBeFocused({ timeout: 500 });
  }).toPass();
  await page.keyboard.type(text);
  await dialog(page).getByRole('button', { name: 'Preview', exact: true }).click();
  await dialog(page).getByLabel('Day', { exact: true }).fill(day);
  // Late enough for the post to stand at the top of the feed, which draws only visible cards.
  await dialog(page).getByLabel('Time', { exact: true }).fill('09:30');
  await dialog(page).getByRole('button', { name: 'Publish', exact: true }).first().click();
}

async function seePost(page: Page, text: string): Promise<void> {
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.locator('sl-program-content-item').filter({ hasText: text })).toBeVisible();
}

test('a program is written, added to a Sorla, changed and removed again', async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  await openAs(page, SUPER_ADMIN, '/super-admin/programs');
  await page.getByRole('button', { name: 'Create program' }).click();
  await page.getByLabel('Program name').fill('Reading month');
  await page.getByRole('switch', { name: 'Active' }).click();
  await page.getByRole('button', { name: 'Create', exact: true }).click();
  await expect(page.getByText('cannot be saved as active without a banner')).toBeVisible();
  for (const index of [0, 1]) {
    const field = page.locator('sl-file-input-upload').nth(index);
    await field.locator('input[type=file]').setInputFiles(PICTURE);
    // Offered once the picture is uploaded.
    await expect(field.getByRole('button', { name: 'Reset to default' })).toBeVisible();
  }
  await page.getByRole('button', { name: 'Create', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Reading month' })).toBeVisible();
  await addPost(page, 'Pick your first book', '1');
  await seePost(page, 'Pick your first book');
  await addPost(page, 'Swap books today', '3');
  await seePost(page, 'Swap books today');

  const [owner, student] = [
    await openAnotherDevice(browser, platform),
    await openAnotherDevice(browser, platform),
  ];
  await openAs(owner, OWNER, '/home/programs');
  await owner.getByRole('link', { name: /Reading month/ }).click();
  await owner.getByRole('button', { name: 'Add to my Sorla' }).click();
  await dialog(owner).getByRole('button', { name: 'Add', exact: true }).click();
  await expect(owner.getByText('successfully added!')).toBeVisible();

  await openAs(student, STUDENT, '/home/feed');
  const card = (text: string) => student.getByRole('article').filter({ hasText: text });
  await expect(card('Pick your first book')).toBeVisible();
  await expect(card('Swap books today')).toHaveCount(0);

  await page.getByRole('button', { name: /^Day\s*3/ }).click();
  await dialog(page).getByLabel('Day', { exact: true }).fill('1');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: /^Day\s*3/ })).toHaveCount(0);
  await student.reload();
  await expect(card('Swap books today')).toBeVisible();

  await owner
    .getByRole('link', { name: /Reading month/ })
    .first()
    .click();
  await owner.getByRole('button', { name: 'Remove Program' }).click();
  await dialog(owner).getByRole('button', { name: 'Remove' }).click();
  await expect(owner.getByText('successfully removed!')).toBeVisible();
  await expect(owner).toHaveURL('/home/programs');
  await student.reload();
  await expect(card('School concert').first()).toBeVisible();
  await expect(card('Swap books today')).toHaveCount(0);
  await expect(card('Pick your first book')).toHaveCount(0);
  await owner.context().close();
  await student.context().close();
});

test('a blocked post joins its program once it is published anyway', async ({ page }) => {
  await openAs(page, SUPER_ADMIN, '/admin/program');
  await page.getByRole('button', { name: 'Create program' }).click();
  await dialog(page).getByLabel('Program name').fill('Plain words');
  await dialog(page).getByRole('button', { name: 'Create', exact: true }).click();
  await expect(page).toHaveURL(/\/admin\/program\/[^/]+$/);
  await addPost(page, 'No rudeword today', '1');
  await page.getByRole('button', { name: 'Publish this' }).click();
  await page.getByRole('button', { name: 'Override' }).click();
  await seePost(page, 'No rudeword today');
});

test('an owner finds the programs of the Sorla, but not the catalogue', async ({ page }) => {
  await openAs(page, OWNER, '/admin/sorla~programs');
  await expect(page).toHaveURL('/home/programs');
  await page
    .getByRole('link', { name: /Three weeks of kindness/ })
    .first()
    .click();
  await expect(page.getByText('What will you keep doing?')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Add content' })).toHaveCount(0);
  await page.locator('sl-program-content-item .date').first().click();
  await expect(dialog(page)).toBeVisible();
  for (const path of [
    '/admin/program',
    '/super-admin/programs/create',
    '/home/feed(o:program/create)',
  ]) {
    await page.goto(path);
    await expect(page.getByRole('link', { name: 'Settings' })).toBeVisible();
    await expect(page).not.toHaveURL(/admin|o:/);
  }
});
