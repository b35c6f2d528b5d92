import { type Page, expect } from '@playwright/test';
import { clock } from '../apps/local-platform/src/clock.ts';
import { runningPassesOf } from '../apps/local-platform/src/hall-pass/pass-lifecycle.ts';
import { membershipLists } from '../apps/local-platform/src/membership-list/membership-lists.ts';
import { notificationsOf } from '../apps/local-platform/src/notifications/notify.ts';
import { getSetting, sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { changeMarks, marksOf } from '../apps/local-platform/src/student-id/id-marks.ts';
import { readCode } from './read-code.ts';
import { logout, openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const THEO = 'theo.lindqvist@mapleridge.example';
const PHOTO = 'apps/app/public/assets/student-id/placeholder-profile-pic.png';

const schoolOf = ({ regions }: Platform) => regions[0]!.schools[0]!;
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const card = (page: Page) => page.locator('sl-view-id-body');
const viewId = (page: Page) => page.getByRole('link', { name: 'View ID' }).click();

test('a student ends a pass, turns the card over, and has it without a connection', async ({
  page,
  platform,
  context,
}) => {
  test.slow();
  await openAs(page, THEO, '/tools/schedule');
  await viewId(page);
  await expect(button(page, 'English 7 118')).toBeVisible();
  const pass = page.locator('sl-view-id-hallpass');
  await expect(pass).toContainText(/Restroom\s*Approved by: Clara Whitlock\s*\d:\d\d/);
  expect(await readCode(page.locator('sl-view-id-code'))).toBe('20533');

  platform.switches.add('failure');
  await button(page, 'End').click();
  await expect(page.getByText('could not end hall pass')).toBeVisible();
  await expect(pass).toBeVisible();
  platform.switches.clear();
  await button(page, 'End').click();
  await expect(pass).toHaveCount(0);
  expect(runningPassesOf(schoolOf(platform), 'theo-lindqvist')).toEqual([]);

  await button(page, 'View back').click();
  await expect(page.getByRole('link', { name: 'Call 9-8-8' })).toHaveAttribute('href', 'tel:988');
  await expect(page.getByRole('link', { name: 'Llama 9-8-8' })).toBeHidden();
  await button(page, 'View front').click();
  await expect(page.getByAltText('ID photo')).toHaveAttribute('src', /^blob:/);
  await page.keyboard.press('Escape');

  const scripts = new Set<unknown>();
  page.on('request', request => request.resourceType() === 'script' && scripts.add(request));
  page.on('requestfinished', request => scripts.delete(request));
  page.on('requestfailed', request => scripts.delete(request));
  await expect(page).toHaveURL('/tools/schedule');
  const cardCode = page.waitForResponse(
    async response =>
      response.url().endsWith('.js') &&
      (await response.text().catch(() => '')).includes('sl-view-id-overlay'),
  );
  await page.reload();
  await cardCode;
  await expect.poll(() => scripts.size).toBe(0);
  await context.setOffline(true);
  await viewId(page);
  await expect(page.getByRole('heading', { name: 'Offline' })).toBeVisible();
  await expect(page.getByAltText('ID photo')).toHaveAttribute('src', /^blob:/);
  await expect(page.getByRole('img', { name: 'Barcode' }).locator('rect').nth(5)).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByRole('heading', { name: 'Student ID' })).toHaveText(/10:\d\d:\d\d/);

  await page.keyboard.press('Escape');
  await logout(page, false);
  await openAs(page, 'mei.tanaka@mapleridge.example', '/tools/schedule');
  await page.route(/ReadStudentId/, route => route.abort());
  await viewId(page);
  await expect(page.getByText('The ID could not be loaded')).toBeVisible();
  await expect(card(page)).toBeHidden();
});

test('in a school without a feed, students see their ID once they have signed in', async ({
  page,
  platform,
}) => {
  sorlaSettings(schoolOf(platform)).featureToggle.communityEnabled = false;
  await openAs(page, THEO, '/');
  await expect(card(page)).toContainText('Theo Lindqvist');
  await page.goBack();
  await expect(card(page)).toBeHidden();
  await expect(page).toHaveURL('/tools/my-tools');
});

test('a student uploads a temporary photo to a QR card, which is then locked', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const theo = () => school.people.get('theo-lindqvist')!;
  Object.assign(sorlaSettings(school).settings, {
    ID_UPLOAD_TEMP_PHOTO: true,
    ID_BARCODE_TYPE: 'QR Code',
    ID_CARD_LAYOUT: 'sorlalangelo',
  });
  const sticker = [...membershipLists(school).values()].find(one => one.name === 'Honor roll')!;
  membershipLists(school).set(sticker.id, { ...sticker, members: [theo().hash] });
  // With a sticker, a class and a pass above it, the code must show without scrolling.
  await page.setViewportSize({ width: 1280, height: 720 });
  // Imitates the phone shell, whose global `File` makes objects without data.
  await page.addInitScript(() => Object.assign(window, { File: Object }));
  await openAs(page, THEO, '/tools/schedule(o:view-id)');
  await expect(card(page)).toContainText('2025-26');
  await expect(page.getByAltText('Sticker')).toBeVisible();
  await expect(page.getByAltText('QR code')).toBeInViewport({ ratio: 1 });
  expect(JSON.parse((await readCode(page.getByAltText('QR code')))!)).toEqual({
    type: 'ID',
    data: { id: '20533' },
  });

  await button(page, 'Change photo').click();
  await expect(button(page, 'Save')).toBeEnabled();
  await button(page, 'Remove photo').click();
  const picker = page.locator('input[type=file]');
  const broken = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('a') };
  const refusal = page.getByText('This file could not be opened as a picture');
  await picker.setInputFiles(broken);
  await expect(refusal).toBeVisible();
  await expect(page.getByText('Saving now changes nothing')).toBeVisible();
  await button(page, 'Save').click();
  await expect(picker).toHaveCount(0);
  await expect(refusal).toHaveCount(0);
  expect(theo().photoFilename).toBe('theo-lindqvist.svg');

  await button(page, 'Change photo').click();
  await button(page, 'Remove photo').click();
  await picker.setInputFiles(broken);
  await expect(refusal).toBeVisible();
  await picker.setInputFiles(PHOTO);
  await expect(refusal).toHaveCount(0);
  await button(page, 'Rotate photo').click();
  await button(page, 'Save').click();
  await expect.poll(() => theo().photoFilename).toBe('theo-lindqvist.png');
  expect(marksOf(school, theo()).tempPhoto).toBe(true);
  await expect(page.getByAltText('ID photo')).toHaveJSProperty('naturalWidth', 256);

  changeMarks(school, theo(), { active: false });
  await page.reload();
  await expect(card(page)).toContainText('Your ID card is currently locked');
  await expect(page.locator('sl-view-id-code, sl-view-id-sticker')).toHaveCount(0);
});

test('the office finds, locks and prints an ID', async ({ page, platform }) => {
  const school = schoolOf(platform);
  const urls: string[] = [];
  page.on('request', request => urls.push(request.url()));
  await page.addInitScript(() => (window.print = () => undefined));
  await openAs(page, OWNER, '/id');
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(page.locator('sl-paginator')).toContainText('101');
  await page.getByRole('radiogroup').getByText('Temp photo').click();
  await expect(page.locator('sl-paginator')).not.toContainText('101');
  const row = page.locator('tbody tr:has(sl-chip)').first();
  await expect(row.getByRole('button', { name: 'Temp photo' })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  expect(urls.filter(url => url.includes('/thumb/')).length).toBeLessThan(150);

  const locked = () =>
    [...school.people.values()].filter(one => !marksOf(school, one).active).length;
  const before = locked();
  platform.switches.add('failure');
  await row.getByRole('switch').click();
  await expect(page.getByText('Error updating ID')).toBeVisible();
  await expect(row.getByRole('switch')).toBeChecked();
  platform.switches.clear();
  await row.getByRole('switch').click();
  await expect(page.getByText('Successfully disabled ID')).toBeVisible();
  await expect(page.getByRole('radio', { name: `Inactive ${before + 1}` })).toBeAttached();

  const name = (await row.getByRole('rowheader').first().textContent())!;
  await row.getByRole('button', { name: 'View ID' }).click();
  await expect(card(page)).toContainText(new RegExp(`${name}.*Inactive ID`));
  await expect(page.getByAltText('ID photo')).toHaveCount(0);
  await page.keyboard.press('Escape');

  await page
    .getByRole('button', { name: /^View ID/ })
    .nth(1)
    .click();
  for (const flip of ['View back', 'View front']) {
    await button(page, 'Print').click();
    await expect(page.locator('.print-sheet')).toBeAttached();
    const pdf = (await page.pdf({ preferCSSPageSize: true })).toString('latin1');
    // One page of 2.125 by 3.385 inches.
    expect(pdf.match(/\/MediaBox \[[^\]]*\]/g)).toEqual([
      expect.stringMatching(/0 0 15[23]\S* 24[34]/),
    ]);
    await button(page, flip).click();
    await expect(button(page, flip)).toBeHidden();
  }
});

test('a bulk upload with an unknown number ends in a notification and a report', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  await openAs(page, OWNER, '/id');
  await button(page, 'Upload photos').click();
  await page
    .locator('[data-test=id-upload-photos] input')
    .setInputFiles(['apps/local-platform/samples/id-photos.zip', 'README.md']);
  await expect(page.getByRole('alert').filter({ hasText: 'README.md' }).first()).toBeVisible();

  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  await page.route(/\/temp\//, route => released.then(() => route.continue()));
  await button(page, 'Upload').click();
  await expect(page.getByText('Uploading 0 of 1')).toBeVisible();
  await button(page, 'Cancel').last().click();
  await button(page, 'Cancel upload').click();
  release();

  await button(page, 'Upload').click();
  await expect(page.getByRole('alertdialog')).toContainText('Upload complete');
  clock.advance(2000);
  const results = notificationsOf(school, 'helen-marchetti');
  expect(results.filter(one => one.notificationType === 'ID_UPLOADS')).toHaveLength(1);

  await page.goto('/tools/notifications');
  await page.getByRole('button', { name: 'Some ID photos could not be matched' }).click();
  await expect(page.getByRole('alertdialog')).toContainText(
    /Successful uploads\W*2\s*Failed uploads\W*1/,
  );
  const download = page.waitForEvent('download');
  await button(page, 'Download report').click();
  expect((await download).suggestedFilename()).toBe('photo-upload-errors.xlsx');
});

test('the owner restyles the card and creates a sticker', async ({ page, platform }) => {
  const school = schoolOf(platform);
  await openAs(page, OWNER, '/id/settings');
  await page.getByRole('switch', { name: 'Enable custom colors per grade' }).click();
  await button(page, '6 background color').click();
  await page.getByRole('dialog').locator('input').fill('#aa0000');
  await button(page, 'Apply').click();
  await expect(card(page)).toHaveCSS('background-color', 'rgb(170, 0, 0)');

  await page.getByLabel('School name').fill('<b>Maple</b>');
  await page.getByRole('link', { name: 'Sticker Types' }).click();
  await expect.poll(() => getSetting(school, 'ID_SCHOOL_NAME')).toBe('<b>Maple</b>');

  await button(page, 'Create sticker').click();
  await page.getByLabel('Name').fill('Library helper');
  await button(page, 'Create').click();
  await expect(page.getByText('A sticker needs an image.')).toBeVisible();
  await button(page, 'Select an image').click();
  await page.locator('sl-mlt-image-edit button[aria-pressed]').first().click();
  await button(page, 'Select').click();
  await button(page, 'Create').click();
  await expect(page.getByRole('row', { name: 'Library helper' }).locator('img')).toBeVisible();
  const stickerNamed = (name: string) =>
    [...membershipLists(school).values()].find(one => one.name === name)!;
  expect(stickerNamed('Library helper').priority).toBe(6);

  await button(page, 'Edit Honor roll').click();
  await page.getByLabel('Priority (optional)').fill('9');
  await button(page, 'Save').click();
  await expect(page.getByText('Sticker updated')).toBeVisible();
  expect(stickerNamed('Honor roll')).toMatchObject({
    priority: 9,
    bannerHash: 'star',
    members: { length: 32 },
  });
});
