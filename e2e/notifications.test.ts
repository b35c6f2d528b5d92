import { type Page, type Route, expect } from '@playwright/test';
import { hallPasses } from '../apps/local-platform/src/hall-pass/hall-passes.ts';
import { cancelPass } from '../apps/local-platform/src/hall-pass/pass-lifecycle.ts';
import { announce } from '../apps/local-platform/src/hall-pass/pass-notices.ts';
import { inboxOf } from '../apps/local-platform/src/notifications/inbox.ts';
import { notify, storeNotification } from '../apps/local-platform/src/notifications/notify.ts';
import { outbox } from '../apps/local-platform/src/outbox.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { advanceClock, openAnotherDevice, openAs, test, waitForPush } from './test.ts';

const AMARA = 'amara-okonkwo';
const items = (page: Page) => page.locator('sl-notification');
const schoolsOf = ({ regions }: Platform) => regions.find(one => one.country === 'USA')!.schools;
const emailOf = (platform: Platform, hash: string) =>
  schoolsOf(platform)[0]!.people.get(hash)!.email;

test('a dot leads to the list, where opening the unread ones skips none', async ({
  page,
  platform,
}) => {
  const school = schoolsOf(platform)[0]!;
  for (let number = 1; number <= 45; number++) {
    storeNotification(school, AMARA, { title: `Note ${number}.`, body: '&lt;b&gt;' });
  }
  await page.setViewportSize({ width: 1280, height: 400 });
  await openAs(page, emailOf(platform, AMARA), '/');
  await page.getByRole('link', { name: 'My Tools New notifications' }).first().click();
  await expect(items(page).first()).toContainText('<b>');
  await expect(page.getByRole('img', { name: 'New notifications' })).toBeHidden();

  const filtered = page.waitForResponse(call => !!call.request().postData()?.includes('unread'));
  await page.getByRole('radiogroup').getByText('Unread').click();
  await (await filtered).finished();
  for (let number = 45; number > 15; number--) {
    const item = items(page).filter({ hasText: `Note ${number}.` });
    await item.getByRole('button').evaluate(button => button.scrollIntoView());
    await item.getByRole('button').click();
    await expect(item).toHaveClass(/read/);
  }
  const unread = () => inboxOf(school, school.people.get(AMARA)!).filter(({ read }) => !read);
  await expect.poll(() => unread().length).toBe(15 + 3);
});

test('a new notification leaves a reader in place', async ({ page, platform }) => {
  const school = schoolsOf(platform)[0]!;
  for (let number = 1; number <= 45; number++) {
    storeNotification(school, AMARA, { title: `Note ${number}.` });
  }
  await page.setViewportSize({ width: 1280, height: 400 });
  await openAs(page, emailOf(platform, AMARA), '/tools/notifications');
  await waitForPush(school, AMARA);
  const reading = items(page).filter({ hasText: 'Note 20.' });
  await items(page).first().hover();
  await expect(async () => {
    await page.mouse.wheel(0, 300);
    await expect(reading).toBeInViewport({ timeout: 100 });
  }).toPass();

  const { y } = (await reading.boundingBox())!;
  const reloaded = page.waitForResponse('**/GetNotifications');
  notify(school, [AMARA], { title: 'Note 46.' });
  await (await reloaded).finished();
  await expect(items(page).filter({ hasText: 'Note 46.' })).toHaveCount(0);
  expect(Math.abs((await reading.boundingBox())!.y - y)).toBeLessThan(2);
});

test('a withdrawn notification says so when it is pressed, or leaves the open list', async ({
  page,
  platform,
}) => {
  const school = schoolsOf(platform)[0]!;
  const scheduled = hallPasses(school).passes.find(({ id }) => id === 7)!;
  const student = scheduled.recipientPersonView!.personHash;
  announce(school, scheduled, 'granted');
  let isPlaced = true;
  const flexTime = { notificationType: 'FLEX_TIME_ACTIVITY_ASSIGNED', title: 'Chess' } as const;
  storeNotification(school, student, () => (isPlaced ? flexTime : undefined));
  await openAs(page, emailOf(platform, student), '/tools/notifications');
  const granted = items(page).filter({ hasText: 'Hall pass granted' });
  const placed = items(page).filter({ hasText: 'Chess' });
  await expect(placed).toBeVisible();
  isPlaced = false;
  let answer = (): void => undefined;
  const answered = new Promise<void>(resolve => (answer = resolve));
  await page.route('**/GetNotifications', route => answered.then(() => route.continue()));
  await placed.getByRole('button').click();
  // Nobody waits for the question whether it is still true.
  await expect(page.getByRole('alertdialog').getByText('Chess')).toBeVisible();
  answer();
  await expect(page.getByText('This notification no longer applies')).toBeVisible();
  await expect(placed).toHaveCount(0);

  await expect(granted).toBeVisible();
  cancelPass(school, scheduled, school.people.get('clara-whitlock')!);
  await expect(async () => {
    // The page may not be listening yet.
    announce(school, scheduled, 'ended');
    await expect(granted).toHaveCount(0, { timeout: 1000 });
  }).toPass();
});

test('points are celebrated once, and invitations are announced together', async ({
  page,
  platform,
}) => {
  const school = schoolsOf(platform)[0]!;
  await openAs(page, emailOf(platform, 'ivo-petrov'), '/');
  await expect(page.getByText('For tidying the art room')).toBeVisible();
  const newest = () => inboxOf(school, school.people.get('ivo-petrov')!).slice(0, 2);
  await expect.poll(() => newest()[0]!.read).toBe(true);

  await waitForPush(school, 'ivo-petrov');
  for (const title of ['Concert', 'Book fair']) {
    notify(school, ['ivo-petrov'], { notificationType: 'EVENT_INVITE', title });
  }
  await expect.poll(() => newest().every(({ read }) => read)).toBe(true);
  await advanceClock(page, 5000);
  await expect(page.getByRole('dialog', { name: 'You have 2 Event invitations' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a behavior is shown on arrival, and again from the list', async ({ page, platform }) => {
  const school = schoolsOf(platform)[0]!;
  await openAs(page, emailOf(platform, AMARA), '/tools/notifications');
  await waitForPush(school, AMARA);
  notify(school, [AMARA], { notificationType: 'BM_PRAISE', title: 'Kindness', body: 'Thank you' });
  const alert = page.getByRole('alertdialog', { name: 'Praise' });
  await expect(alert).toContainText('Thank you');
  await page.keyboard.press('Escape');
  await expect(alert).toBeHidden();

  const item = items(page).filter({ hasText: 'Kindness' }).getByRole('button');
  await item.evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await expect(alert).toContainText('Thank you');
  await page.keyboard.press('Escape');
  await expect(alert).toBeHidden();
});

test('an alert survives a failure, and reaches only this Sorla', async ({
  page,
  platform,
  browser,
}) => {
  const [school, other] = schoolsOf(platform);
  const student = await openAnotherDevice(browser, platform);
  await openAs(student, emailOf(platform, AMARA), '/');
  await waitForPush(school!, AMARA);

  await openAs(page, emailOf(platform, 'helen-marchetti'), '/tools/notifications');
  await page.getByRole('button', { name: 'Alert', exact: true }).click();
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await expect(send).toBeDisabled();
  await page.getByLabel('Alert headline').fill('x'.repeat(121));
  await page.getByLabel('Alert headline').blur();
  await expect(page.getByText('max length is 120, you have 121')).toBeVisible();
  await expect(send).toBeDisabled();
  await page.getByLabel('Alert headline').fill('Snow <day>');
  await page.getByText('Send as email as well?').click();
  // The page is reloaded before the answer arrives.
  const held: Route[] = [];
  await page.route('**/sendBroadcast', route => void held.push(route), { times: 1 });
  await send.click();
  await expect.poll(() => held).toHaveLength(1);
  page.once('dialog', dialog => void dialog.accept());
  await page.reload();
  await expect(page.getByText('This may have been sent')).toBeVisible();

  await page.route('**/sendBroadcast', route => route.abort(), { times: 1 });
  await send.click();
  await expect(page.getByText('This may have been saved')).toBeVisible();

  // The next alert is begun while a slow backend still sends this one.
  await page.route('**/sendBroadcast', route => void held.push(route), { times: 1 });
  await send.click();
  await expect.poll(() => held).toHaveLength(2);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Alert', exact: true }).click();
  await page.getByLabel('Alert headline').fill('Bus 7 is late');
  await held[1]!.continue();
  await expect(page.getByText('Alert Sent!')).toBeVisible();
  await expect(page.getByLabel('Alert headline')).toHaveValue('Bus 7 is late');
  await expect(student.getByRole('alertdialog')).toContainText('Snow <day>');
  const mails = outbox(school!.region).filter(({ to }) => to === emailOf(platform, AMARA));
  expect(mails).toMatchObject([{ subject: 'Snow <day>' }]);
  expect(inboxOf(other!, other!.people.get('mira-solberg')!)[0]!.title).not.toContain('Snow');

  await student.goto('/tools/notifications(o:broadcast)');
  await expect(student).not.toHaveURL(/broadcast/);
  await student.context().close();
});

test('what came while the connection was gone is there when it returns', async ({
  page,
  context,
  platform,
}) => {
  const school = schoolsOf(platform)[0]!;
  await openAs(page, emailOf(platform, AMARA), '/tools/notifications');
  await waitForPush(school, AMARA);
  await context.setOffline(true);
  notify(school, [AMARA], { title: 'Meanwhile' });
  // After this time, old events aren't pushed any more.
  await advanceClock(page, 600_000);
  await context.setOffline(false);
  await expect(items(page).first()).toContainText('Meanwhile');
});
