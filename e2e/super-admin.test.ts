import { readdirSync } from 'node:fs';
import { type Locator, type Page, expect } from '@playwright/test';
import { openAnotherDevice, openAs, signInPage, test } from './test.ts';

const SUPER_ADMIN = 'robin.vale@mapleridge.example';
const OWNER = 'helen.marchetti@mapleridge.example';
const PICTURE = Buffer.from(
  '<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="500"><rect width="1200" height="500" fill="#246"/></svg>',
);

/** Writes an event on the banner with this keyword, and returns its card in the feed. */
async function publishEvent(page: Page, keyword: string): Promise<Locator> {
  const composer = page.getByRole('dialog');
  await openAs(page, OWNER, '/home/feed(o:content/m/create/event)');
  await composer.getByRole('button', { name: keyword }).click();
  const title = composer.getByRole('textbox', { name: 'Event title' });
  await expect(title).toBeEditable();
  await title.fill('Spring fair');
  await composer.getByRole('combobox', { name: 'Select a category' }).click();
  await page.getByRole('option', { name: 'Arts and music' }).click();
  await composer.getByRole('checkbox', { name: 'All-day' }).check();
  await composer.getByRole('combobox', { name: 'Start date' }).click();
  await page.getByRole('button', { name: /May 20,/ }).click();
  await composer.getByRole('button', { name: 'Preview', exact: true }).click();
  await composer.getByRole('button', { name: 'Publish', exact: true }).first().click();
  await expect(composer).toHaveCount(0);
  return page.getByRole('article').filter({ hasText: 'Spring fair' }).first();
}

test('adds a banner with its headline at the bottom right, which stays on an event when archived', async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  await openAs(page, SUPER_ADMIN, '/super-admin/banners');
  await page.getByRole('button', { name: 'Add banner' }).click();
  const editor = page.getByRole('dialog', { name: 'New banner' });
  await editor.getByRole('button', { name: 'Publish' }).click();
  await expect(page.getByText('You must supply an image')).toBeVisible();

  const file = { name: 'fair.svg', mimeType: 'image/svg+xml', buffer: PICTURE };
  await editor.locator('input[type=file]').setInputFiles(file);
  await expect(editor.getByText('The lazy fox jumped')).toBeVisible();
  await editor.getByRole('button', { name: 'Publish' }).click();
  await expect(page.getByText('Need to select at least 1 category')).toBeVisible();
  await editor.getByLabel('Art', { exact: true }).check();
  await editor.getByText('Headline position & alignment').click();
  await editor.getByRole('radio', { name: 'Bottom right' }).check();
  await editor.getByText('Keywords', { exact: true }).first().click();
  await editor.getByLabel('Keywords').fill('zebra,');
  await editor.getByRole('button', { name: 'Publish' }).click();
  await expect(editor).toBeHidden();

  await page.getByPlaceholder('Search by keyword').fill('zebra');
  const tile = page.locator('a.tile');
  await expect(tile).toHaveCount(1);
  await expect(tile.locator('.sl-banner-headline-preview')).toHaveCSS('bottom', /[1-9]/);

  const owner = await openAnotherDevice(browser, platform);
  const headline = (await publishEvent(owner, 'zebra')).locator('.banner-headline');
  await expect(headline).toHaveCSS('bottom', /[1-9]/);

  await tile.click();
  await page.getByRole('dialog').getByLabel('Archived').click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(tile).toHaveCount(0);
  await page.getByLabel('Show archived').check();
  await expect(tile).toContainText('Archived');

  await owner.reload();
  await expect(headline).toHaveCSS('bottom', /[1-9]/);
  await owner.goto('/home/feed(o:content/m/create/event)');
  const offered = owner.locator('sl-banner-select2').getByRole('button');
  await expect(offered.first()).toBeVisible();
  await expect(owner.getByRole('dialog').getByRole('button', { name: 'zebra' })).toHaveCount(0);
  await owner.context().close();
});

test('asks the web-font service for the font of a headline, but not for every letter', async ({
  page,
}) => {
  const asked: (string | null)[] = [];
  await page.route('/config.json', async route => {
    const config = (await (await route.fetch()).json()) as object;
    await route.fulfill({ json: { ...config, webFontUrl: '/fonts?family=' } });
  });
  const file = readdirSync('dist/browser/media').find(name => name.endsWith('.woff2'));
  await page.route('/fonts?*', route => {
    asked.push(new URL(route.request().url()).searchParams.get('family'));
    const body = `@font-face { font-family: "Lobster Two"; src: url(/media/${file}) }`;
    return route.fulfill({ contentType: 'text/css', body });
  });
  await openAs(page, SUPER_ADMIN, '/super-admin/banners');
  await page.getByRole('button', { name: 'Add banner' }).click();
  await page.getByText('Headline font', { exact: true }).click();
  await page.getByLabel('Font weight').fill('700');
  await page.getByLabel('Font family').pressSequentially('Lobster Two');
  const loaded = () =>
    page.evaluate(() =>
      [...document.fonts].some(
        ({ family, status }) => family.includes('Lobster Two') && status === 'loaded',
      ),
    );
  await expect.poll(loaded).toBe(true);
  expect(asked).toEqual(['Lobster Two:700']);
});

test('archives an owner of another Sorla, who can then no longer sign in', async ({
  page,
  browser,
  platform,
}) => {
  const { people } = platform.regions
    .flatMap(({ schools }) => schools)
    .find(school => school.people.has('grace-thornbury'))!;
  const names = { firstName: 'Nell', lastName: 'Harker' };
  // The last owner could not be archived.
  people.set('nell-harker', {
    ...people.get('grace-thornbury')!,
    ...names,
    hash: 'nell-harker',
    email: '',
  });
  people.set('grace-thornbury', { ...people.get('grace-thornbury')!, displayName: 'Mrs. T' });
  await openAs(page, SUPER_ADMIN, '/super-admin/people');
  await page.getByPlaceholder('Search People').fill('grace thornbury');
  const row = page.getByRole('row', { name: 'Grace Thornbury' });
  await expect(row).toContainText('Fairhollow High School');
  await row.getByRole('link', { name: 'Grace Thornbury' }).click();
  const person = page.getByRole('dialog');
  await expect(person.getByLabel('Last name')).toHaveValue('Thornbury');
  await person.getByRole('button', { name: 'Close' }).click();
  await expect(person).toBeHidden();

  await row.getByRole('button', { name: 'Archive' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Archive' }).click();
  await expect(page.getByText('person archived successfully')).toBeVisible();
  await expect(row.getByRole('button', { name: 'Archive' })).toBeDisabled();

  const other = await openAnotherDevice(browser, platform);
  await other.goto('/');
  await other.getByLabel('Email address').fill('grace.thornbury@fairhollow.example');
  await other.getByLabel('Password').fill('maple');
  await other.getByRole('button', { name: 'Next' }).click();
  await expect(other.getByRole('alert').first()).toBeVisible();
  await expect(signInPage(other)).toBeVisible();
  await other.context().close();
});

test('keeps an owner out, also by address', async ({ page }) => {
  await openAs(page, OWNER, '/home/feed');
  await expect(page.getByRole('link', { name: 'Settings' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Super Admin' })).toHaveCount(0);
  for (const path of [
    '/super-admin/banners',
    '/super-admin/dev-area/tools',
    '/home/feed(o:banner/editor)',
    '/home/feed(o:banner/view/event-bus)',
    '/home/feed(o:poll-style/editor/1)',
    '/home/feed(o:test/overlay)',
    '/home/feed(o:program/sorlas/first-days)',
  ]) {
    await page.goto(path);
    await expect(page.getByRole('link', { name: 'Settings' })).toBeVisible();
    await expect(page).not.toHaveURL(/super-admin|o:/);
  }
});
