import { type Page, type Route, expect } from '@playwright/test';
import { clock } from '../apps/local-platform/src/clock.ts';
import {
  conversations,
  conversationsOf,
  isReadBy,
} from '../apps/local-platform/src/messaging/conversations.ts';
import { preferences } from '../apps/local-platform/src/session/preferences.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { advanceClock, openAnotherDevice, openAs, test, waitForPush } from './test.ts';

const [CLARA, MIRA, MATEO] = ['clara-whitlock', 'mira-solberg', 'mateo-vargas'];
const schoolOf = ({ regions }: Platform) => regions.find(one => one.country === 'USA')!.schools[0]!;
const signIn = (page: Page, platform: Platform, hash: string, path = '/messaging') =>
  openAs(page, schoolOf(platform).people.get(hash)!.email, path);

const previews = (page: Page) => page.locator('sl-conversation-preview');
const bubbles = (page: Page) => page.locator('sl-dm-conversation-message');
const dot = (page: Page) => page.locator('sl-layout-header [aria-label="Unread messages"]');
const composer = (page: Page) => page.getByLabel('Write a message');

const warnsOfReload = (page: Page) =>
  page.evaluate(() => !dispatchEvent(new Event('beforeunload', { cancelable: true })));

async function write(page: Page, text: string): Promise<void> {
  await composer(page).fill(text);
  await composer(page).press('Enter');
}

async function findPerson(page: Page, name: string) {
  await page.getByRole('button', { name: 'New message' }).click();
  await page.getByLabel('Search people').fill(name);
  return page.getByRole('dialog').getByRole('button', { name });
}

const picture = (name: string) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
});

test('a teacher writes, and the student answers with pictures @phone', async ({
  page,
  platform,
  browser,
}) => {
  const student = await openAnotherDevice(browser, platform);
  await signIn(student, platform, MATEO);
  await signIn(page, platform, CLARA);
  await Promise.all([CLARA, MATEO].map(hash => waitForPush(schoolOf(platform), hash)));
  await expect(previews(student)).toHaveCount(1);
  await expect(dot(student)).toBeHidden();

  await (await findPerson(page, 'Mateo Vargas')).click();
  await page.getByRole('button', { name: 'Start Conversation' }).click();
  await write(page, 'Is <b>this</b> yours?');
  await expect(dot(student)).toBeVisible();
  await expect(previews(student).first()).toContainText('Is <b>this</b> yours?');
  await previews(student).first().click();
  await expect(dot(student)).toBeHidden();

  await student.locator('sl-dm-composer input').setInputFiles(['a.png', 'b.png'].map(picture));
  await page.getByRole('button', { name: 'Image 2 of 2' }).click();
  await expect(page.getByText('Image 2 of 2')).toBeVisible();
  await student.context().close();
});

test('whoever has chosen several people for a message is asked before they are lost', async ({
  page,
  platform,
}) => {
  await signIn(page, platform, CLARA);
  const [first, ...others] = ['Mateo Vargas', 'Theo Lindqvist', 'Kofi Mensah'] as const;
  await (await findPerson(page, first)).click();
  expect(await warnsOfReload(page)).toBe(false);
  const dialog = page.getByRole('dialog', { name: 'Start A Conversation' });
  for (const name of others) {
    await page.getByLabel('Search people').fill(name);
    await dialog.getByRole('button', { name, pressed: false }).click();
  }
  expect(await warnsOfReload(page)).toBe(true);
  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Start Conversation' }).click();
  await expect(composer(page)).toBeVisible();
});

test('a failed message stays, and goes out once', async ({ page, platform }) => {
  await signIn(page, platform, CLARA);
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByPlaceholder('Search conversations').fill('linqvist');
  await page.getByRole('dialog').locator('sl-conversation-preview').click();
  await page.route('**/SendMessage', route => route.abort(), { times: 1 });
  await write(page, 'Well done');
  await expect(page.getByText('Not sent.')).toBeVisible();
  expect(await warnsOfReload(page)).toBe(true);
  await composer(page).fill('Half a thou');

  await page.getByRole('dialog').getByRole('button', { name: 'People' }).click();
  await expect(page.locator('li.person').filter({ hasText: 'You' })).toContainText('Clara');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(composer(page)).toHaveValue('Half a thou');
  await page.getByRole('button', { name: 'Try again' }).dblclick();
  await expect(page.locator('.sl-message-state-pending, .failed')).toHaveCount(0);
  expect(await warnsOfReload(page)).toBe(false);
  const [conversation] = conversationsOf(schoolOf(platform), 'theo-lindqvist');
  expect(conversation!.messages.filter(({ body }) => body === 'Well done')).toHaveLength(1);
  await page.reload();
  await expect(composer(page)).toHaveValue('Half a thou');
});

test('photos stay together when one fails while another is uploading', async ({
  page,
  platform,
}) => {
  await signIn(page, platform, CLARA);
  await previews(page).filter({ hasText: 'Ravi Menon' }).click();
  const held: Route[] = [];
  const failOrHold = (route: Route) => (held.length ? route.abort() : void held.push(route));
  await page.route('**/UploadChunk', failOrHold, { times: 2 });
  const stopped = page.waitForEvent('requestfailed', request => request === held[0]?.request());
  await page.locator('sl-dm-composer input').setInputFiles(['a.png', 'b.png'].map(picture));
  await stopped;
  await page.getByRole('button', { name: 'Try again' }).dblclick();
  await expect(bubbles(page).last().getByRole('button', { name: 'Image 2 of 2' })).toBeVisible();
  const sent = conversationsOf(schoolOf(platform), 'ravi-menon').flatMap(one => one.messages);
  expect(sent.filter(({ images }) => images.length)).toHaveLength(1);
});

test('a reload returns the texts of unsent messages to the field', async ({ page, platform }) => {
  await signIn(page, platform, CLARA);
  await previews(page).filter({ hasText: 'Ravi Menon' }).click();
  await page.route('**/SendMessage', route => route.abort(), { times: 1 });
  await write(page, 'Well done');
  await expect(page.getByText('Not sent.')).toBeVisible();
  await page.route('**/SendMessage', () => undefined);
  for (const text of ['On its way', 'Waiting']) await write(page, text);
  await composer(page).fill('Half a thou');
  page.on('dialog', dialog => void dialog.accept());
  await page.reload();
  await page.unroute('**/SendMessage');
  await expect(composer(page)).toHaveValue('Well done\nOn its way\nWaiting\nHalf a thou');

  await page.evaluate(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('No room is left', 'QuotaExceededError');
    };
  });
  await composer(page).press('Enter');
  await expect(bubbles(page).last()).toContainText('Half a thou');
  await expect(page.locator('.sl-message-state-pending')).toHaveCount(0);
  await page.reload();
  await expect(composer(page)).toHaveValue('');
});

test('tabs keep their failed messages apart', async ({ page, context, platform }) => {
  await signIn(page, platform, CLARA);
  await previews(page).filter({ hasText: 'Ravi Menon' }).click();
  await expect(composer(page)).toBeVisible();
  const other = await context.newPage();
  await other.goto(page.url());
  await context.route('**/SendMessage', route => route.abort(), { times: 2 });
  for (const [tab, text] of [
    [page, 'Well done'],
    [other, 'See you'],
  ] as const) {
    tab.on('dialog', dialog => void dialog.accept());
    await write(tab, text);
    await expect(tab.getByText('Not sent.')).toBeVisible();
  }
  await other.getByRole('button', { name: 'Try again' }).click();
  await expect(other.locator('.sl-message-state-pending, .failed')).toHaveCount(0);
  await other.reload();
  await expect(composer(other)).toHaveValue('');
  await page.reload();
  await expect(composer(page)).toHaveValue('Well done');
});

test('a late session check takes away neither names nor the field', async ({ page, platform }) => {
  await signIn(page, platform, CLARA);
  await previews(page).filter({ hasText: 'Ravi Menon' }).click();
  await expect(composer(page)).toBeEnabled();
  const held: Route[] = [];
  await page.route(/LoginManager\/validate$/i, route => void held.push(route));
  await page.reload();
  await expect(composer(page)).toBeEnabled();
  await expect.poll(() => held.length).toBe(1);

  // The answer has been applied once the page knows her new choice.
  preferences(schoolOf(platform).region).choose(CLARA, 'directMessaging', false);
  await held[0]!.continue();
  await expect(page.getByText('You have turned messaging off')).toBeVisible();
  await expect(page.getByRole('dialog', { name: 'Ravi Menon' })).toBeVisible();
  await expect(page.getByText('Former member')).toHaveCount(0);
});

test('a role pair that the owner switches off cannot write', async ({
  page,
  platform,
  browser,
}) => {
  await signIn(page, platform, 'helen-marchetti', '/sorla-manager/settings');
  const pair = page.getByRole('switch', { name: 'Staff with students' });
  await page.route('**/SetRoleMessaging', route => route.abort(), { times: 1 });
  await pair.click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await expect(pair).toBeChecked();
  await Promise.all([page.waitForResponse('**/SetRoleMessaging'), pair.click()]);

  const student = await openAnotherDevice(browser, platform);
  await signIn(student, platform, 'theo-lindqvist');
  const teacher = await findPerson(student, 'Dele Adeyemi');
  await expect(teacher).toBeDisabled();
  await expect(teacher).toContainText('You cannot message this person');
  await student.getByRole('button', { name: 'Cancel' }).click();
  await previews(student).click();
  await expect(composer(student)).toBeDisabled();

  await student.goto('/messaging(o:messaging/c/1)');
  await expect(student.getByRole('alert')).toContainText('This conversation could not be opened');
  await expect(student.getByRole('dialog')).not.toContainText('Amara');
  await student.context().close();
});

test('a message that was not pushed appears after 15 seconds', async ({ page, platform }) => {
  await signIn(page, platform, CLARA);
  await previews(page).filter({ hasText: 'Ravi Menon' }).click();
  await expect(composer(page)).toBeVisible();
  const loads: string[] = [];
  page.on('request', request => {
    if (request.url().endsWith('/GetMessages')) loads.push(request.url());
  });
  const check = () =>
    Promise.all([page.waitForResponse('**/GetConversation'), advanceClock(page, 15_000)]);
  await check();

  const store = conversations(schoolOf(platform));
  const conversation = store.between([CLARA, 'ravi-menon']);
  const answer = (body: string) =>
    store.add(conversation, { authorHash: 'ravi-menon', body, images: [], time: clock.now() });
  // Her page has marked the conversation as read before this message could arrive there.
  answer('The bus is late').readAt.set(CLARA, clock.now());
  await write(page, 'Are you coming?');
  await expect(page.locator('.sl-message-state-pending')).toHaveCount(0);
  await check();
  await expect(bubbles(page).getByText('The bus is late')).toBeVisible();

  answer('In a minute');
  await check();
  await expect(bubbles(page).last()).toContainText('In a minute');
  await expect.poll(() => isReadBy(conversation, CLARA)).toBe(true);
  expect(loads).toHaveLength(2);
});

test('a long conversation opens at its end and keeps a reader in place', async ({
  page,
  platform,
  browser,
}) => {
  const mira = await openAnotherDevice(browser, platform);
  await signIn(mira, platform, MIRA);
  await mira.getByRole('dialog').getByText('Maple Ridge Middle School').click();
  await mira.getByRole('link', { name: 'Messages' }).click();
  await previews(mira).click();
  await signIn(page, platform, CLARA);
  await waitForPush(schoolOf(platform), CLARA);
  await previews(page).filter({ hasText: 'Mira Solberg' }).click();
  await expect(bubbles(page).getByText('(2000)')).toBeInViewport();
  expect(await bubbles(page).count()).toBeLessThan(25);
  // Clara answers on another device, which the platform doesn't push to this one.
  const store = conversations(schoolOf(platform));
  const answer = { authorHash: CLARA, body: 'No, I am sorry', images: [], time: clock.now() };
  store.add(store.between([CLARA, MIRA]), answer);
  await write(mira, 'First');
  await expect(bubbles(page).getByText('First')).toBeInViewport();
  await expect(bubbles(page).getByText('No, I am sorry')).toBeInViewport();

  await page.locator('sl-dm-thread').hover();
  await page.mouse.wheel(0, -1000);
  const reading = bubbles(page).getByText('(1988)');
  await expect(reading).toBeInViewport();
  const { y } = (await reading.boundingBox())!;
  await write(mira, 'Second');
  await expect(previews(page).first()).toContainText('Second');
  expect(Math.abs((await reading.boundingBox())!.y - y)).toBeLessThan(2);

  await mira.keyboard.press('Escape');
  await mira.getByRole('button', { name: 'Switch Sorla' }).click();
  await mira.getByRole('dialog').getByText('Fairhollow Teaching Days').click();
  await expect(mira.getByText('Successfully switched to')).toBeVisible();
  await mira.getByRole('link', { name: 'Messages' }).click();
  await expect(mira.getByText('No messages yet')).toBeVisible();
  await mira.context().close();
});
