import { create } from '@bufbuild/protobuf';
import { type Page, expect } from '@playwright/test';
import { hallPasses } from '../apps/local-platform/src/hall-pass/hall-passes.ts';
import { issuePasses } from '../apps/local-platform/src/hall-pass/issue-passes.ts';
import { denyPass, endPass, stateOf } from '../apps/local-platform/src/hall-pass/pass-lifecycle.ts';
import { announce } from '../apps/local-platform/src/hall-pass/pass-notices.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { userLists } from '../apps/local-platform/src/user-lists/user-lists.ts';
import { CreateHallPassRequestSchema } from '#generated/hall_pass';
import { advanceClock, openAs, test, waitForPush } from './test.ts';

const TEACHER = 'clara-whitlock';
const LIBRARY = 3;
const REFRESH = 10_000;
const MINUTE = 60_000;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const section = (page: Page, heading: string) =>
  page
    .locator('sl-tt-students-section')
    .filter({ has: page.getByRole('heading', { name: heading }) });
const cardIn = (page: Page, heading: string, hash: string) =>
  section(page, heading).locator(`[data-hash="${hash}"]`);

/** The choir has two students who may not be out at the same time. */
async function openChoir(page: Page, school: School): Promise<void> {
  const { id: value, title: label } = userLists(school).find(one => one.title === 'Concert choir')!;
  const lists = [{ value, label, category: { value: 'myLists' } }];
  const query = new URLSearchParams({ lists: JSON.stringify(lists) }).toString();
  await openAs(page, 'clara.whitlock@mapleridge.example', `/tools/my-class?${query}`);
  await expect(cardIn(page, 'Out of class', 'theo-lindqvist')).toBeVisible();
}

const passOf = (school: School, hash: string) =>
  hallPasses(school).passes.findLast(one => one.recipientPersonView!.personHash === hash)!;

test('students leave with their passes, and return when somebody ends them', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openChoir(page, school);
  for (const name of ['Leila Haddad', 'Jun Harper', 'Yuki Watanabe']) {
    await button(page, new RegExp(`^${name}`)).click();
  }
  await page.locator('sl-sa-tile').filter({ hasText: 'Restroom' }).getByRole('button').click();
  await button(page, 'Assign selected students').click();
  await expect(page.getByRole('alertdialog')).toContainText('Yuki Watanabe');
  // Until it is answered, other tabs can change the Sorla.
  const locks = () => page.evaluate(async () => (await navigator.locks.query()).held);
  await expect.poll(locks).toEqual([]);
  await page.keyboard.press('Escape');
  await expect(page.getByText('Hall pass assigned to 2 of 3 students')).toBeVisible();

  const leila = cardIn(page, 'Out of class', 'leila-haddad');
  await expect(leila).toContainText(/0[78]:\d\d/);
  await expect(cardIn(page, 'Out of class', 'jun-harper')).toContainText(/0[78]:\d\d/);
  await expect(cardIn(page, 'In class', 'yuki-watanabe')).toBeVisible();

  await leila.getByRole('button', { name: 'End hall pass' }).click();
  await expect(cardIn(page, 'In class', 'leila-haddad')).toBeVisible();
  expect(stateOf(passOf(school, 'leila-haddad'))).toBe('Ended');

  endPass(school, passOf(school, 'jun-harper'), school.people.get('dele-adeyemi')!);
  await advanceClock(page, REFRESH);
  await expect(cardIn(page, 'In class', 'jun-harper')).toBeVisible();
});

test('the second half of a double click ends no other pass', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  await openChoir(page, school);
  const out = section(page, 'Out of class').locator('[data-hash]');
  const ending = out.filter({ has: button(page, 'End hall pass') });
  const [first, second] = await ending.evaluateAll(all => all.map(card => card.dataset['hash']!));
  const place = (await ending.first().getByText('End', { exact: true }).boundingBox())!;

  await page.mouse.move(place.x + place.width / 2, place.y + place.height / 2);
  await page.mouse.down();
  await page.mouse.up();
  await expect(cardIn(page, 'In class', first!)).toBeVisible();
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  const next = cardIn(page, 'Out of class', second!);
  await expect(next.getByRole('button', { name: 'End hall pass' })).toBeEnabled();
  expect(stateOf(passOf(school, second!))).not.toBe('Ended');
});

test('a refused change stays named for a minute', async ({ page, platform }) => {
  await openChoir(page, platform.regions[0]!.schools[0]!);
  const refresh = () =>
    Promise.all([page.waitForResponse('**/GetHallPasses'), advanceClock(page, REFRESH)]);
  platform.switches.add('expired');
  await button(page, 'End hall pass').first().click();
  const message = page.getByText('Failed to end hall pass');
  await expect(message).toBeVisible();
  await refresh();
  await refresh();
  platform.switches.clear();
  await refresh();
  await refresh();
  await expect(message).toBeVisible();

  platform.switches.add('failure');
  const outdated = page.getByText('Could not refresh the hall passes');
  await advanceClock(page, MINUTE);
  await expect(outdated).toBeVisible();
  await button(page, 'End hall pass').first().click();
  await expect(message).toBeVisible();
  await refresh();
  await refresh();
  await expect(message).toBeVisible();
  await advanceClock(page, MINUTE);
  await expect(outdated).toBeVisible();
});

/** A student asks the teacher for a pass. */
function requestPass(school: School, hash: string): void {
  const request = { hallPassTypeId: LIBRARY, personHashIssuedTo: [hash], teacherHash: TEACHER };
  issuePasses(school, school.people.get(hash)!, create(CreateHallPassRequestSchema, request));
}

test('a teacher who goes on typing does not approve the request that appears', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openChoir(page, school);
  await waitForPush(school, TEACHER);
  await page.locator('sl-sa-tile').filter({ hasText: 'Restroom' }).getByRole('button').click();
  const note = page.getByLabel('Note');
  await note.pressSequentially('Come back ');

  requestPass(school, 'leila-haddad');
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('Leila Haddad');
  await page.keyboard.type('soon');
  await page.keyboard.press('Enter');
  await expect(question.getByRole('textbox')).toHaveValue('');
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await expect(note).toBeFocused();
  await expect(note).toHaveValue('Come back ');
  expect(stateOf(passOf(school, 'leila-haddad'))).toBe('Pending Approval');
});

test('approving one request after the other presses nothing beneath them', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, 'clara.whitlock@mapleridge.example', '/home/feed');
  await waitForPush(school, TEACHER);
  requestPass(school, 'leila-haddad');
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('Leila Haddad');
  requestPass(school, 'jun-harper');
  const approve = question.getByRole('button', { name: 'Approve' });
  await approve.click({ trial: true });
  const place = (await approve.boundingBox())!;
  const press = () => page.mouse.click(place.x + place.width / 2, place.y + place.height / 2);

  // The second question stays in its first moment.
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Animation.enable');
  await devTools.send('Animation.setPlaybackRate', { playbackRate: 0 });
  await press();
  await expect(question).toContainText('Jun Harper');
  await press();
  await devTools.send('Animation.setPlaybackRate', { playbackRate: 1 });
  await expect(question).toContainText('Jun Harper');
  expect(stateOf(passOf(school, 'jun-harper'))).toBe('Pending Approval');
  await approve.click();
  await expect.poll(() => stateOf(passOf(school, 'jun-harper'))).toBe('Active');
  await expect(page).toHaveURL('/home/feed');
});

test('a request that somebody else answers names its student, and leaves the notifications', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, 'clara.whitlock@mapleridge.example', '/tools/notifications');
  await waitForPush(school, TEACHER);
  requestPass(school, 'leila-haddad');
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('Leila Haddad');
  requestPass(school, 'jun-harper');
  const requests = page.locator('sl-notification').filter({ hasText: 'Hall pass request' });
  await expect(requests).toHaveCount(2);

  denyPass(school, passOf(school, 'leila-haddad'), school.people.get('helen-marchetti')!, '');
  await expect(question).toContainText('Jun Harper');
  await expect(page.getByText('Hall pass denied: Leila Haddad')).toBeVisible();
  await expect(requests).toHaveCount(1);
});

test('a request that arrives after its answer opens no dialog', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  await waitForPush(school, TEACHER);
  const row = page.getByRole('row', { name: 'Kofi Mensah' });
  await expect(row).toBeVisible();
  const answered = passOf(school, 'kofi-mensah');
  denyPass(school, answered, school.people.get('helen-marchetti')!, '');
  await expect(row).toBeHidden();

  const reload = page.waitForResponse(/getHallPasses$/i);
  announce(school, answered, 'requested');
  await reload;
  requestPass(school, 'leila-haddad');
  await expect(page.getByRole('alertdialog')).toContainText('Leila Haddad');
});

test('a request appears on its card and is approved there', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  await openChoir(page, school);
  await waitForPush(school, TEACHER);
  const leila = school.people.get('leila-haddad')!;
  requestPass(school, leila.hash);

  const card = cardIn(page, 'Out of class', leila.hash);
  await expect(page.getByRole('alertdialog')).toContainText('Leila Haddad');
  await page.keyboard.press('Escape');
  await expect(card).toContainText('Pending Approval');
  await card.getByRole('button', { name: 'Approve hall pass' }).click();
  await expect(card).toContainText('Active');
  await expect(card).toContainText(/2[45]:\d\d/);
  expect(stateOf(passOf(school, leila.hash))).toBe('Active');
});

test('rows keep the buttons of passes on small laptops, also beside praise and guidance', async ({
  page,
  platform,
}) => {
  await page.setViewportSize({ width: 1280, height: 720 });
  await openChoir(page, platform.regions[0]!.schools[0]!);
  await button(page, 'Switch between cards and rows').click();
  await button(page, 'Choose what is shown').click();
  await page.getByRole('switch', { name: 'FlexTime' }).check();
  await page.keyboard.press('Escape');
  for (const category of ['Praise', 'Guidance']) {
    await button(page, 'Noor Al-Sayed').first().click();
    await page.getByRole('combobox', { name: 'Action category' }).click();
    await page.getByRole('option', { name: category }).click();
    await page.locator('sl-my-class-sidebar sl-sa-tile').first().getByRole('button').click();
    await button(page, 'Assign selected students').click();
    await expect(page.getByRole('columnheader', { name: category })).toBeVisible();
  }

  const running = cardIn(page, 'Out of class', 'theo-lindqvist');
  const requested = cardIn(page, 'Out of class', 'kofi-mensah');
  await expect(running.getByText('Active', { exact: true })).toBeVisible();
  for (const width of [1280, 1024]) {
    await page.setViewportSize({ width, height: 720 });
    await expect(running.getByText('End', { exact: true })).toBeVisible();
    await expect(requested.getByRole('button', { name: 'Deny hall pass' })).toBeVisible();
    await expect(requested.getByRole('button', { name: 'Approve hall pass' })).toBeVisible();
  }
});

test('a failed refresh keeps the passes, and says once that they may be old', async ({
  page,
  platform,
}) => {
  await openChoir(page, platform.regions[0]!.schools[0]!);
  const failure = page.getByText('Could not refresh the hall passes');
  platform.switches.add('failure');
  await advanceClock(page, REFRESH);
  await expect(failure).toBeVisible();
  await button(page, 'Okay').click();
  const answer = page.waitForResponse(/HallPassManager\/GetHallPasses/i);
  await advanceClock(page, REFRESH);
  await answer;
  await expect(cardIn(page, 'Out of class', 'theo-lindqvist')).toBeVisible();
  await expect(failure).toBeHidden();
});
