import { readFile } from 'node:fs/promises';
import { expect } from '@playwright/test';
import { assets } from '../apps/local-platform/src/file-upload/assets.ts';
import { openAs, seeBriefly, test } from './test.ts';

const HELEN = 'helen.marchetti@mapleridge.example';
const AMARA = 'amara.okonkwo@mapleridge.example';

const text = (name: string) => ({ name, mimeType: 'text/plain', buffer: Buffer.from(name) });

test('a manager renames and uploads files, one of them at the second attempt', async ({ page }) => {
  test.slow();
  await openAs(page, HELEN, '/home/files');
  await page
    .locator('input[type=file]')
    .setInputFiles([text('notes.txt'), text('map.txt'), text('map.txt')]);
  const overlay = page.getByRole('dialog', { name: 'Upload files' });
  const names = overlay.getByLabel('File name');
  await expect(names).toHaveCount(3);
  await expect(names.nth(2)).toHaveValue('map(1)');

  await names.first().fill('a/b');
  await expect(overlay.getByText('invalid characters')).toBeVisible();
  const upload = overlay.getByRole('button', { name: 'Upload', exact: true });
  await expect(upload).toBeDisabled();
  await names.first().fill('minutes');

  let isRefused = false;
  await page.route('**/NewAsset', async route => {
    const isMap = route.request().postDataBuffer()?.includes('map(1)');
    if (!isMap || isRefused) return route.continue();
    isRefused = true;
    return route.abort();
  });
  await upload.click();
  await overlay.getByRole('button', { name: 'Upload failed' }).click();
  await expect(upload).toBeDisabled();
  const success = seeBriefly(page, 'Files Successfully Uploaded');
  await page.getByRole('button', { name: 'Try again' }).click();
  await success;
  await expect(overlay).toBeHidden();
  await expect(page.getByText('An error occurred while uploading')).toBeHidden();
  const files = page.getByRole('listitem');
  await expect(files.filter({ hasText: 'Helen Marchetti' }).first()).toContainText('minutes');
});

test('a student downloads a file, and can change none', async ({ page, platform }) => {
  await openAs(page, AMARA, '/home/files');
  const download = page.waitForEvent('download');
  await page.getByRole('link', { name: 'Supply list' }).click();
  const school = platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;
  const { bytes } = assets(school).get('local-platform/assets/seed-file-4.pdf')!;
  expect((await download).suggestedFilename()).toBe('Supply list.pdf');
  expect(await readFile(await (await download).path())).toEqual(Buffer.from(bytes));
  await expect(page.getByRole('button', { name: /Delete|Add file/ })).toHaveCount(0);
});

test('a file that cannot be deleted comes back', async ({ page, platform }) => {
  await openAs(page, HELEN, '/home/files');
  const file = page.getByRole('listitem').filter({ hasText: 'Supply list' });
  await file.getByRole('button', { name: 'Delete "Supply list"' }).click();
  platform.switches.add('failure');
  const question = page.getByRole('dialog');
  await expect(question).toContainText('"Supply list"? This action cannot be undone.');
  await question.getByRole('button', { name: 'Delete' }).click();
  const alert = page.getByText('uh oh, an error occurred');
  await expect(alert).toBeVisible();
  await expect(page.getByRole('listitem').last()).toContainText('Supply list');

  platform.switches.clear();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(file).toHaveCount(0);
});
