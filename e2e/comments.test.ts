import { type Page, type Route, expect } from '@playwright/test';
import { commentKind } from '../apps/local-platform/src/comments/comment-manager.ts';
import { place, save } from '../apps/local-platform/src/content/content-store.ts';
import { findScript } from './find-script.ts';
import { logout, openAnotherDevice, openAs, test } from './test.ts';

const THEO = 'theo.lindqvist@mapleridge.example';
const AMARA = 'amara.okonkwo@mapleridge.example';
const HELEN = 'helen.marchetti@mapleridge.example';
const CLARA = 'clara.whitlock@mapleridge.example';
const SPIRIT_WEEK = '/home(o:view/spirit-ideas)';

/** The field once its editor has loaded. */
const field = (page: Page) => page.locator('sl-comment-input [contenteditable=true]');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const comment = (page: Page, text: string) =>
  page.locator('sl-comment-view > .row').filter({ hasText: text });
const count = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: /^\d+ comments$/ });

test('a student mentions a teacher, she replies, and her reply outlives his comment @phone', async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  await openAs(page, THEO, SPIRIT_WEEK);
  await count(page).click();
  await expect(field(page)).toBeFocused();
  await page.keyboard.type('Ask @nobodyatall');
  await expect(page.getByText('No matches')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('No matches')).toBeHidden();
  await page.keyboard.type(' or @whitlock');
  await expect(page.getByRole('option', { name: 'Clara Whitlock', selected: true })).toBeVisible();
  await page.keyboard.press('Enter');
  await page.keyboard.type('about <b>chess');
  await page.keyboard.press('Control+Enter');
  const own = comment(page, 'Ask @nobodyatall or @Clara Whitlock about <b>chess');
  await expect(own.locator('sl-mention')).toHaveAttribute('hash', 'clara-whitlock');
  await expect(field(page)).toBeEmpty();
  await expect(count(page)).toHaveAccessibleName('25 comments');

  const teacher = await openAnotherDevice(browser, platform);
  await openAs(teacher, CLARA, SPIRIT_WEEK);
  await comment(teacher, 'about <b>chess').getByRole('button', { name: 'Reply' }).click();
  await expect(field(teacher)).toBeFocused();
  await teacher.keyboard.type('Gladly');
  await teacher.locator('sl-comment-input').getByRole('button', { name: 'Reply' }).click();
  await expect(comment(teacher, '@Theo Lindqvist Gladly')).toBeVisible();
  await teacher.context().close();

  await page.reload();
  await own.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(own).toBeHidden();
  await expect(comment(page, 'Gladly')).toBeVisible();
  await expect(count(page)).toHaveAccessibleName('25 comments');

  // His comment has shifted the pages by one.
  await page.getByRole('button', { name: 'View 11 previous comments' }).click();
  await expect(page.getByRole('heading', { name: 'Comments' })).toBeVisible();
  await expect(page.locator('sl-comment-view')).toHaveCount(25 + 2);
});

test('a mention can hold a first and a last name, but not the rest of the sentence', async ({
  page,
}) => {
  await openAs(page, THEO, SPIRIT_WEEK);
  await field(page).pressSequentially('@Clara and I');
  await page.keyboard.press('Enter');
  await page.keyboard.type('and @Clara Whi');
  await expect(page.getByRole('option', { selected: true })).toHaveText('Clara Whitlock');
  await page.keyboard.press('Enter');
  await expect(field(page)).toHaveText(/^@Clara and I\s*and @Clara Whitlock\s*$/);
  await expect(field(page).locator('sl-mention')).toHaveCount(1);
});

test('each target keeps its draft through a failure and a reload, for its author only', async ({
  page,
  platform,
  isMobile,
}) => {
  test.slow();
  await openAs(page, THEO, SPIRIT_WEEK);
  await field(page).pressSequentially('For everybody');
  await comment(page, 'Crazy hat day').getByRole('button', { name: 'Reply' }).click();
  await expect(field(page)).toHaveText('@Ivo Petrov');
  await expect(field(page)).toBeFocused();
  await page.keyboard.type('for you');
  await button(page, 'Cancel').click();
  await expect(field(page)).toHaveText('For everybody');

  platform.switches.add('failure');
  await button(page, 'Post').click();
  await expect(page.getByText('Your comment could not be posted')).toBeVisible();
  await expect(field(page)).toHaveText('For everybody');
  platform.switches.delete('failure');

  await page.reload();
  await expect(field(page)).toHaveText('For everybody');
  await comment(page, 'Crazy hat day').getByRole('button', { name: 'Reply' }).click();
  await expect(field(page)).toHaveText('@Ivo Petrov for you');

  await page.keyboard.press('Escape');
  await logout(page, isMobile);
  await openAs(page, AMARA, SPIRIT_WEEK);
  await count(page).click();
  await expect(field(page)).toBeFocused();
  await expect(field(page)).toBeEmpty();
});

test('a reply that follows a posted comment starts with the name that it answers', async ({
  page,
}) => {
  await openAs(page, THEO, SPIRIT_WEEK);
  await field(page).pressSequentially('How many beans?');
  await button(page, 'Post').click();
  await expect(comment(page, 'How many beans?')).toBeVisible();
  await comment(page, 'Crazy hat day').getByRole('button', { name: 'Reply' }).click();
  await expect(field(page)).toHaveText('@Ivo Petrov');
  await page.keyboard.type('with a feather?');
  await expect(field(page)).toHaveText('@Ivo Petrov with a feather?');
});

test('after posting, a student also sees what others have written meanwhile', async ({
  page,
  platform,
}) => {
  const school = platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;
  const write = (text: string, hash = 'spirit-ideas') =>
    place(school, save(school, commentKind, { hash: 'kofi-mensah' }, text), {
      type: 'context',
      hash,
    });
  await openAs(page, THEO, SPIRIT_WEEK);
  await page.getByRole('button', { name: /previous comments/ }).click();
  const shown = page.locator('sl-comment-view');
  await expect(shown).toHaveCount(25);
  const known = await shown.last().getAttribute('data-comment');
  write('The same as Ivo', known!);
  // More than one page.
  for (const number of Array(12).keys()) write(`Idea ${number + 1}`);

  await field(page).pressSequentially('Backwards day');
  await button(page, 'Post').click();
  await expect(shown).toHaveCount(25 + 1 + 12 + 1);
  await expect(count(page)).toHaveAccessibleName('38 comments');
  await expect(comment(page, 'Backwards day')).toBeInViewport();
});

test('a comment can be written while the editor loads', async ({ page }) => {
  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  await page.route(findScript('ProseMirrorClipboard'), async route => {
    await released;
    await route.continue();
  });
  const early = page.locator('sl-comment-input [contenteditable=plaintext-only]');
  await openAs(page, THEO, SPIRIT_WEEK);
  await early.pressSequentially('For everybody');
  await comment(page, 'Crazy hat day').getByRole('button', { name: 'Reply' }).click();
  await expect(early).toHaveText('@Ivo Petrov');
  await expect(early).toBeFocused();
  await page.keyboard.type('with a feather?');
  await page.keyboard.press('Control+Enter');
  await expect(comment(page, '@Ivo Petrov with a feather?')).toBeVisible();

  await page.reload();
  // Without the browser's cache, which a route switches off, a busy machine takes long.
  await early.waitFor();
  await expect(early).toHaveText('For everybody');
  await count(page).click();
  await expect(early).toBeFocused();
  await page.keyboard.press('Enter');
  await page.keyboard.type('Ask @whitlock');
  await page.keyboard.press('Home');
  await page.keyboard.type('Just now');
  await page.keyboard.press('Control+Shift+ArrowLeft');
  release();
  await expect(field(page)).toBeFocused();
  await page.keyboard.type('do ');
  await page.keyboard.press('End');
  await expect(page.getByRole('option', { name: 'Clara Whitlock', selected: true })).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(field(page)).toHaveText(/^For everybody\s*Just do Ask @Clara Whitlock\s*$/);
  await expect(field(page).locator('br:not(.ProseMirror-trailingBreak)')).toHaveCount(1);
});

test('a reply can be written before the post has loaded @phone', async ({ page }) => {
  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  await openAs(page, CLARA, '/home');
  await page.route('**/loadContent', async route => {
    await released;
    await route.continue();
  });
  const asked = page.locator('sl-feed-comment-view').filter({ hasText: 'Who is watering' });
  const press = (reply: HTMLElement) => {
    reply.focus();
    reply.click();
    return document.activeElement!.matches('textarea');
  };
  // Phones open their keyboard only for a field that gets the focus within the press.
  expect(await asked.getByRole('button', { name: 'Reply' }).evaluate(press)).toBe(true);
  await page.keyboard.type('I am,\n');
  const early = page.locator('sl-comment-input [role=textbox]');
  await expect(early).toHaveText('@Theo Lindqvist I am,');
  await page.keyboard.type('with ');
  release();
  await page.keyboard.type('Ivo');
  await expect(comment(page, 'Who is watering')).toBeVisible();
  await expect(field(page)).toBeFocused();
  await expect(field(page)).toHaveText('@Theo Lindqvist I am, with Ivo', { useInnerText: true });
  await page.keyboard.press('Escape');
  await expect(asked.getByRole('button', { name: 'Reply' })).toBeFocused();
});

test('what is typed while the page loads waits for the person to whom it goes', async ({
  page,
}) => {
  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  await page.route(findScript('sl-content-view'), async route => {
    await released;
    await route.continue();
  });
  await page.setViewportSize({ width: 1440, height: 2400 });
  await openAs(page, CLARA, '/home');
  const replyTo = (text: string) =>
    page.locator('sl-feed-comment-view').filter({ hasText: text }).getByRole('button', {
      name: 'Reply',
    });
  await replyTo('Who is watering').click();
  await page.keyboard.type('I am ');
  const browser = await page.context().newCDPSession(page);
  const touch = (
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    ...touchPoints: { x: 9; y: number }[]
  ) => browser.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', { x: 9, y: 900 });
  await touch('touchMove', { x: 9, y: 800 });
  await touch('touchEnd');
  await page.keyboard.type('here');
  await replyTo('Nobody wants').click();
  await page.keyboard.type('Be kind');
  release();
  const answer = page.locator('sl-comment-input [role=textbox]');
  await expect(answer).toHaveText('@Ivo Petrov Be kind');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: '5 comments', exact: true }).click();
  await expect(comment(page, 'Who is watering')).toBeVisible();
  await expect(field(page)).toBeFocused();
  await expect(field(page)).toBeEmpty();
  await page.keyboard.press('Escape');
  await replyTo('Who is watering').click();
  await expect(answer).toHaveText('@Theo Lindqvist I am here');
});

test('a reply that was given up before the post has loaded stays out of the next comment', async ({
  page,
  platform,
}) => {
  await openAs(page, CLARA, '/home');
  const asked = page.locator('sl-feed-comment-view').filter({ hasText: 'Who is watering' });
  const reply = asked.getByRole('button', { name: 'Reply' });
  await reply.waitFor();
  platform.switches.add('delay');
  await reply.click();
  await page.keyboard.type('I am');
  await expect(page.locator('sl-comment-input [role=textbox]')).toHaveText('@Theo Lindqvist I am');
  await page.keyboard.press('Escape');
  await expect(reply).toBeFocused();
  platform.switches.delete('delay');
  const card = page.locator('sl-short-card').filter({ has: asked });
  await card.getByRole('button', { name: '5 comments', exact: true }).click();
  await expect(comment(page, 'Who is watering')).toBeVisible();
  await expect(field(page)).toBeFocused();
  await expect(field(page)).toBeEmpty();
});

test('a reply that is posted before the post has loaded appears in it', async ({ page }) => {
  await openAs(page, CLARA, '/home');
  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  const load = async (route: Route) => {
    const url = new URL(route.request().url());
    const headers = { ...route.request().headers(), host: url.host };
    // Only browsers find the regions' hosts.
    url.hostname = 'localhost';
    const response = await route.fetch({ url: url.href, headers });
    await released;
    // The page may not wait for this answer any more.
    await route.fulfill({ response }).catch(() => undefined);
  };
  await page.route('**/loadContent', load, { times: 1 });
  const loaded = page.waitForRequest('**/loadContent');
  const asked = page.locator('sl-feed-comment-view').filter({ hasText: 'Who is watering' });
  await asked.getByRole('button', { name: 'Reply' }).click();
  await loaded;
  await page.keyboard.type('I am');
  await expect(page.locator('sl-comment-input [role=textbox]')).toHaveText('@Theo Lindqvist I am');
  await page.keyboard.press('Control+Enter');
  await expect(page.locator('sl-comment-input [role=textbox]')).toBeEmpty();
  release();
  await expect(comment(page, '@Theo Lindqvist I am')).toBeVisible();
});

test('a comment that was posted in one tab is gone in the other', async ({ page, context }) => {
  await openAs(page, THEO, SPIRIT_WEEK);
  const other = await context.newPage();
  await other.goto(SPIRIT_WEEK);
  await expect(field(other)).toBeEmpty();
  await field(page).fill('Slipper day');
  await expect(field(other)).toHaveText('Slipper day');
  await button(page, 'Post').click();
  await expect(field(other)).toBeEmpty();
});

test('a comment can be started before the roles have loaded', async ({ page }) => {
  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  await page.route('**/getRoles', async route => {
    await released;
    await route.continue();
  });
  await openAs(page, HELEN, '/home/my-content');
  await page.getByRole('article').filter({ hasText: 'The library stays' }).click();
  await count(page).click();
  release();
  await expect(field(page)).toBeFocused();
});

test('a teacher publishes her blocked comment from the notice', async ({ page }) => {
  await openAs(page, CLARA, SPIRIT_WEEK);
  await field(page).pressSequentially('No rudeword on the posters');
  await button(page, 'Post').click();
  await expect(page.getByText('rudeword is a potentially inappropriate word.')).toBeVisible();
  await expect(comment(page, 'on the posters')).toBeHidden();
  await button(page, 'Edit this').click();
  await expect(field(page)).toHaveText('No rudeword on the posters');
  await button(page, 'Post').click();
  await button(page, 'Publish this').click();
  await button(page, 'Override').click();
  await expect(comment(page, 'on the posters')).toBeVisible();
  await expect(count(page)).toHaveAccessibleName('25 comments');
});
