import { type Page, expect } from '@playwright/test';
import { openAs, test } from './test.ts';

const AMARA = 'amara.okonkwo@mapleridge.example';
const RAVI = 'ravi.menon@mapleridge.example';

const picture = (name: string, content = '') => ({
  name,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30">${content}</svg>`,
  ),
});
const tiles = (page: Page) => page.locator('sl-gallery-feed').getByRole('button');
const viewer = (page: Page) => page.locator('sl-gallery-lightbox');

/** Chooses what the search finds first. Until then, Enter must not choose an older option. */
async function tag(page: Page, field: string, text: string): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  const search = page.getByPlaceholder('Type a name');
  await search.fill(text);
  await expect(async () => {
    if (await search.isVisible()) await search.press('Enter', { timeout: 1000 });
    await expect(search).toBeHidden({ timeout: 200 });
  }).toPass();
}

test('a student adds photos with tags to a group and deletes them', async ({ page, platform }) => {
  test.slow();
  await openAs(page, AMARA, '/home/gallery/group/garden-club');
  await expect(page.getByText('Photos of Garden Club')).toBeVisible();
  await page.getByRole('button', { name: 'Add photo' }).click();
  const form = page.getByRole('dialog', { name: 'Add photos' });
  await expect(form.getByText('Appears in Garden Club')).toBeVisible();
  const add = form.getByRole('button', { name: 'Add', exact: true });
  await expect(add).toBeDisabled();
  await form.locator('input[type=file]').setInputFiles([picture('a.svg'), picture('b.svg')]);
  await form.getByLabel('Description').fill('Carrots <3');
  await tag(page, 'Tag people and groups', 'Theo Lind');
  await tag(page, 'Tag events', 'Jazz');
  await add.click();
  await expect(form).toBeHidden();

  await page.getByRole('searchbox', { name: 'Search Gallery' }).fill('carrots theo');
  await expect(tiles(page)).toHaveCount(2);
  await expect(page.getByText('2 photos', { exact: true })).toBeVisible();
  await tiles(page).first().click();
  await expect(viewer(page)).toContainText('Image 1 of 2');
  const caption = viewer(page).locator('figure:not([inert])');
  await expect(caption).toContainText(/Carrots <3\s*Event:\s*Jazz night/);
  await expect(caption).toContainText(/With:\s*@Garden Club\s*@Theo Lindqvist/);
  await viewer(page).getByRole('button', { name: 'Delete this photo' }).click();
  await page.getByRole('button', { name: 'Delete Photo' }).click();
  await expect(viewer(page)).toContainText('Image 1 of 1');

  platform.switches.add('failure');
  await viewer(page).getByRole('button', { name: 'Delete this photo' }).click();
  await page.getByRole('button', { name: 'Delete Photo' }).click();
  await expect(page.getByText('The photo could not be deleted')).toBeVisible();
  platform.switches.clear();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(viewer(page)).toBeHidden();
  await expect(page.getByText('No photos match your search')).toBeVisible();
});

test('a good photo is published once, beside a blocked one', async ({ page }) => {
  await openAs(page, AMARA, '/home/gallery');
  await page.getByRole('button', { name: 'Add photo' }).click();
  const form = page.getByRole('dialog', { name: 'Add photos' });
  const blocked = picture('b.svg', '<!-- flagged-sample-picture -->');
  await form.locator('input[type=file]').setInputFiles([picture('a.svg'), blocked]);
  await form.getByLabel('Description').fill('Our stand at noon');
  await form.getByRole('button', { name: 'Add', exact: true }).click();
  const notice = page.getByRole('alertdialog');
  await expect(notice).toContainText('inappropriate');
  await expect(form).toBeHidden();
  await notice.getByRole('button', { name: 'Delete this' }).click();
  await expect(notice).toBeHidden();
  await page.getByRole('searchbox', { name: 'Search Gallery' }).fill('stand at noon');
  await expect(tiles(page)).toHaveCount(1);
});

test('a photo leads on to those that are still to load, by keys and by swiping @phone', async ({
  page,
}) => {
  test.slow();
  await openAs(page, AMARA, '/home/gallery');
  await tiles(page).nth(2).click();
  await expect(viewer(page)).toContainText(/Image 3 of 1\d\d/);
  // This photo belongs to a classmate.
  await expect(viewer(page).getByRole('button', { name: 'Report this photo' })).toBeVisible();
  for (let index = 4; index <= 70; index++) {
    await page.keyboard.press('ArrowRight');
    await expect(viewer(page)).toContainText(`Image ${index} of`);
  }
  expect(await viewer(page).locator('figure').count()).toBe(3);

  const { width, height } = page.viewportSize()!;
  await page.mouse.move(width * 0.3, height / 2);
  await page.mouse.down();
  await page.mouse.move(width * 0.95, height / 2, { steps: 5 });
  await page.mouse.up();
  await expect(viewer(page)).toContainText('Image 69 of');
  await page.keyboard.press('Escape');
  await expect(viewer(page)).toBeHidden();
  await expect(page).toHaveURL('/home/gallery');
});

test('a moderator publishes a blocked photo', async ({ page }) => {
  test.slow();
  await openAs(page, RAVI, '/home/moderation/content');
  const item = page.getByRole('article').filter({ hasText: 'The banner of our stand' });
  await item.getByRole('button', { name: 'View', exact: true }).click();
  await expect(viewer(page)).toContainText('The banner of our stand');
  await expect(viewer(page).getByRole('button', { name: 'Delete this photo' })).toBeHidden();
  await viewer(page).getByRole('button', { name: 'Publish' }).click();
  await page.getByRole('button', { name: 'Override' }).click();
  await expect(viewer(page)).toBeHidden();
  await page.goto('/home/gallery?query=banner');
  await tiles(page).first().waitFor();
  await expect(tiles(page)).toHaveCount(1);
});

test('a reported photo can be resolved', async ({ page }) => {
  test.slow();
  await openAs(page, RAVI, '/home/gallery');
  const resolve = viewer(page).getByRole('button', { name: 'Resolve' });
  const report = viewer(page).getByRole('button', { name: 'Report this photo' });
  await tiles(page).first().click();
  await expect(viewer(page).getByRole('button', { name: 'Close' })).toBeFocused();
  await expect(resolve).toBeHidden();
  await report.click();
  await page.getByRole('button', { name: 'Send Report' }).click();
  await expect(page).toHaveURL('/home/gallery');

  await tiles(page).first().click();
  await resolve.click();
  await expect(viewer(page)).toBeHidden();
  await tiles(page).first().click();
  await expect(report).toBeVisible();
  await expect(resolve).toBeHidden();
});

test('the tag and the page of an event lead to its photos', async ({ page }) => {
  test.slow();
  await openAs(page, AMARA, '/home/gallery');
  const photos = page.locator('sl-gallery-feed');
  await photos
    .getByRole('button', { name: /^Ice cream/ })
    .first()
    .click();
  await viewer(page).getByRole('button', { name: 'Ice cream social' }).click();
  await expect(page.getByText('Photos of Ice cream social')).toBeVisible();
  await expect(viewer(page)).toBeHidden();

  await page.goto('/home/feed(o:view/ice-cream-social)');
  await page.locator('sl-gallery-photo-event-stream').getByRole('button').nth(1).click();
  await expect(viewer(page)).toContainText(/Image 2 of \d+/);
  await page.keyboard.press('Escape');
  await expect(page.getByText('Photos of Ice cream social')).toBeVisible();
  await expect(page).toHaveURL('/home/gallery/event/ice-cream-social');

  // She may see the photos of this group, but isn't a member.
  await page.goto('/home/gallery/group/student-council');
  await page.getByText('No photos have been added to the gallery yet').waitFor();
  await expect(page.getByRole('button', { name: 'Add photo' })).toBeHidden();
});

test('the gallery says that the connection is lost, and comes back with it', async ({
  page,
  context,
}) => {
  test.slow();
  await openAs(page, AMARA, '/home/gallery');
  await tiles(page).first().click();
  await context.setOffline(true);
  await viewer(page).locator('figure:not([inert]) .picture').click({ button: 'right' });
  await expect(page.getByText('The photo could not be downloaded')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(viewer(page)).toBeHidden();
  await page.getByRole('searchbox', { name: 'Search Gallery' }).fill('track');
  await expect(page.getByText('There is no connection')).toBeVisible();

  await context.setOffline(false);
  await expect(tiles(page).first()).toBeVisible();
  await expect(page.getByText(/^\d+ photos$/)).toBeVisible();
});
