import { type Page, expect } from '@playwright/test';
import { findScript } from './find-script.ts';
import { openAs, signIn, signInPage, test } from './test.ts';

const OFFICE = 'helen.marchetti@mapleridge.example';
const question = (page: Page) => page.getByRole('alertdialog');

async function answer(page: Page, button: 'Cancel' | 'Discard'): Promise<void> {
  await question(page).getByRole('button', { name: button }).click();
  await expect(question(page)).toBeHidden();
}

async function expectUnloadWarning(page: Page): Promise<void> {
  const warning = page.waitForEvent('dialog');
  void page.evaluate(() => location.reload());
  await (await warning).dismiss();
}

test('a changed form asks before any way of leaving it, an unchanged one does not', async ({
  page,
}) => {
  await openAs(page, OFFICE, '/people/user-lists');
  const editor = page.getByRole('dialog', { name: 'Create User List' });
  const title = editor.getByLabel('Title');
  await page.getByRole('button', { name: 'Create list' }).click();
  await title.fill('Deb');
  await title.fill('');
  await page.goBack();
  await expect(editor).toBeHidden();

  await page.getByRole('button', { name: 'Create list' }).click();
  await title.fill('Debate team');
  for (const leave of [
    () => title.press('Escape'),
    () => page.goBack(),
    () => editor.getByRole('button', { name: 'Close' }).click(),
    () => editor.getByRole('button', { name: 'Cancel' }).click(),
  ]) {
    await leave();
    await answer(page, 'Cancel');
  }
  await expectUnloadWarning(page);
  await expect(title).toHaveValue('Debate team');

  await page.goBack();
  await answer(page, 'Discard');
  await expect(editor).toBeHidden();
  await expect(page).toHaveURL(/user-lists/);
});

test('Back closes the topmost layer and never reopens one', async ({ page }) => {
  await openAs(page, OFFICE, '/people/user-lists');
  const pages = page.getByRole('navigation', { name: 'Pages' });
  await pages.getByRole('link', { name: 'People' }).click();
  const form = page.getByRole('dialog').first();
  const openForm = () => page.getByRole('button', { name: 'Add person' }).click();
  await openForm();
  await form.getByLabel('First name').fill('Ida');
  await form.getByRole('combobox', { name: 'Role' }).click();
  await expect(page.getByRole('listbox')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('listbox')).toBeHidden();

  await page.goBack();
  await answer(page, 'Cancel');
  await expect(page).toHaveURL(/o:/);
  await expectUnloadWarning(page);
  await page.goBack();
  await answer(page, 'Discard');
  await expect(form).toBeHidden();
  await expect(page).toHaveURL(/people$/);

  await openForm();
  await form.getByRole('button', { name: 'Cancel' }).click();
  await expect(form).toBeHidden();
  await page.goBack();
  await expect(page).toHaveURL(/user-lists/);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('Back closes a menu, and never returns to the sign-in', async ({ page }) => {
  await openAs(page, OFFICE, '/');
  await page.getByRole('button', { name: 'Add post' }).click();
  await expect(page.getByRole('menu')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('menu')).toBeHidden();
  await expect(page).toHaveURL('/home/feed');
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

test('leaving a page with a changed form asks first', async ({ page }) => {
  await openAs(page, OFFICE, '/people/rostering');
  await page.getByLabel(/URL/).first().fill('https://sis.example/changed');
  await page.getByRole('link', { name: 'User Lists' }).click();
  await answer(page, 'Cancel');
  await expect(page).toHaveURL(/rostering/);
  await page.getByRole('link', { name: 'User Lists' }).click();
  await answer(page, 'Discard');
  await expect(page).toHaveURL(/user-lists/);
});

test('Back in a sheet leaves its inner levels one by one, and keeps what was chosen', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 664 });
  await openAs(page, OFFICE, '/people');
  const sheet = page.getByRole('dialog');
  const press = (name: string) => sheet.getByRole('button', { name }).click();
  await page.getByRole('button', { name: 'Filters' }).click();
  await press('Role');
  await sheet.getByRole('option', { name: 'Student Leader' }).click();
  await press('Done');

  await press('User list');
  await press('My lists');
  const category = sheet.getByRole('option', { name: 'All lists (current term)' });
  await category.click();
  await expect(category).toBeHidden();
  await page.goBack();
  await expect(category).toBeVisible();
  await page.goBack();
  await expect(sheet.getByRole('button', { name: 'Role' })).toContainText('Student Leader');
  await page.goBack();
  await expect(sheet).toBeHidden();
  await expect(page).toHaveURL(/people$/);
});

test('the focus returns to a button whose page could not be loaded', async ({ page }) => {
  await page.route(findScript('sl-dm-new-conversation'), route => route.abort());
  await openAs(page, OFFICE, '/messaging');
  const button = page.getByRole('button', { name: 'New message' });
  await button.press('Enter');
  await page.keyboard.type('theo');
  await expect(page.getByText('This page could not be loaded')).toBeVisible();
  await expect(button).toBeFocused();
});

for (const [key, what] of [
  ['Escape', 'is given up with Escape'],
  ['Tab', 'stays behind at a sign-out'],
] as const) {
  test(`what is typed before a page has loaded ${what}`, async ({ page, platform }) => {
    let release = (): void => undefined;
    const released = new Promise<void>(resolve => (release = resolve));
    await page.route(findScript('sl-dm-new-conversation'), async route => {
      await released;
      await route.continue();
    });
    await openAs(page, OFFICE, '/messaging');
    const newMessage = page.getByRole('button', { name: 'New message' });
    const search = page.getByRole('dialog').getByRole('textbox');
    await newMessage.press('Enter');
    await page.keyboard.type('theo');
    await page.keyboard.press(key);
    release();
    await search.waitFor();
    await page.keyboard.press('Escape');
    await expect(search).toBeHidden();
    if (key === 'Tab') {
      platform.switches.add('expired');
      await page.getByRole('link', { name: 'People' }).first().click();
      await page.getByRole('button', { name: 'Sign in' }).first().click();
      await signInPage(page).waitFor();
      platform.switches.clear();
      await signIn(page, 'clara.whitlock@mapleridge.example');
      await page.getByRole('link', { name: 'Messages' }).first().click();
    }
    await newMessage.click();
    await expect(search).toBeFocused();
    await page.keyboard.type('ivo');
    await expect(search).toHaveValue('ivo');
  });
}

test('Escape takes back a word that is being composed, and leaves its dialog open', async ({
  page,
}) => {
  await openAs(page, OFFICE, '/messaging');
  await page.getByRole('button', { name: 'New message' }).click();
  const search = page.getByRole('dialog').getByRole('textbox');
  await search.pressSequentially('theo ');
  const browser = await page.context().newCDPSession(page);
  const compose = (text: string) =>
    browser.send('Input.imeSetComposition', { text, selectionStart: 0, selectionEnd: text.length });
  await compose('に');
  await expect(search).toHaveValue('theo に');
  // Browsers report this code for every key that belongs to an input method.
  const escape = { key: 'Escape', windowsVirtualKeyCode: 229 };
  await browser.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...escape });
  await compose('');
  await expect(search).toHaveValue('theo ');
  await expect(search).toBeFocused();
});
