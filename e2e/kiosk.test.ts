import { setTimeout } from 'node:timers/promises';
import { type Page, expect } from '@playwright/test';
import { checkins } from '../apps/local-platform/src/checkin/checkins.ts';
import { reasons } from '../apps/local-platform/src/checkin/reasons.ts';
import { endPass, runningPassesOf } from '../apps/local-platform/src/hall-pass/pass-lifecycle.ts';
import { flexStore } from '../apps/local-platform/src/flex-time/flex-store.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import {
  advanceClock,
  loseNextAnswer,
  openAs,
  seeBriefly,
  stopClock,
  test,
  waitForPush,
} from './test.ts';

const [MEI, LEILA, JONAS_WHO_IS_OUT] = ['mei-tanaka', 'leila-haddad', 'jonas-kowalczyk'];

const RUNNING_FLEX_PERIOD = 502;
const CHESS = 104;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const LOOK_UP = /\/getPersonByStudentId$/i;
const CHECK_IN = /\/checkin$/i;

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

/** Types like a hand scanner: fast, and into the focused element. */
async function scan(page: Page, school: School, hash: string): Promise<void> {
  const id = school.people.get(hash)?.studentId ?? hash;
  await page.keyboard.type(`${JSON.stringify({ type: 'ID', data: { id } })}\n`);
}

/** Signs in as a kiosk that offers these choices of a tool. */
async function startKiosk(page: Page, tool: string, ...choices: string[]): Promise<void> {
  await openAs(page, 'hall.kiosk@mapleridge.example', '/kiosk');
  for (const name of [tool, ...choices]) await button(page, name).click();
  await button(page, 'Enter kiosk mode').click();
  await expect(page.getByLabel('ID number')).toBeFocused();
}

test('a teacher sets up passes, and only their PIN unlocks the device', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await page.goto('/landing/kiosk-login');
  await page.getByLabel('Email address').fill('clara.whitlock@mapleridge.example');
  await page.getByLabel('Kiosk PIN').fill('246810');
  await button(page, 'Sign in to kiosk').click();

  await button(page, 'Hall pass').click();
  await page.getByRole('switch', { name: 'Show active passes' }).click();
  await button(page, 'Restroom').click();
  await button(page, 'Water fountain').click();
  await button(page, 'Enter kiosk mode').click();
  await page.goto('/kiosk');
  await expect(page.getByLabel('ID number')).toBeFocused();

  await page.route(LOOK_UP, route => route.fulfill({ status: 503 }), { times: 3 });
  await scan(page, school, MEI);
  // The whole number would let others act in her name.
  await expect(page.getByText(/^Error: [^\d]*…40$/)).toBeVisible();
  await scan(page, school, MEI);
  await expect(page.getByText('Hi, Mei Tanaka')).toBeVisible();
  await expect(page.getByText(/^Error: /)).toBeHidden();
  await expect(button(page, 'Health office')).toBeHidden();
  // The kiosk signs out a student who walks away. Otherwise the next one could take a pass in their
  // name.
  await advanceClock(page, 20_000);
  await button(page, 'Water fountain').click();
  // The press counts from the moment when the page shows it.
  await expect(button(page, 'Water fountain')).toHaveAttribute('aria-pressed', 'true');
  await advanceClock(page, 20_000);
  await expect(button(page, 'Water fountain')).toBeVisible();
  await advanceClock(page, 11_000);
  await expect(page.getByLabel('ID number')).toBeFocused();
  await scan(page, school, MEI);
  await button(page, 'Restroom').click();
  await button(page, 'Create hall pass').dblclick();
  await expect.poll(() => runningPassesOf(school, MEI)).toHaveLength(1);

  // The Return of the next scan must not press the focused "End pass".
  await scan(page, school, MEI);
  await expect(button(page, 'End pass')).toBeFocused();
  await scan(page, school, JONAS_WHO_IS_OUT);
  await expect(page.getByText('Overdue', { exact: true })).toBeVisible();
  await button(page, 'End pass').click();
  await expect(heading(page, 'Hall pass ended')).toBeVisible();
  await advanceClock(page, 31_000);
  await button(page, 'Done').click();

  const row = page.getByRole('listitem').filter({ hasText: 'Mei Tanaka' });
  await expect(row).toContainText('Restroom');
  const [pass] = runningPassesOf(school, MEI);
  await waitForPush(school, pass!.creatorHash!);
  endPass(school, pass!, school.people.get('clara-whitlock')!);
  await expect(row).toBeHidden();

  await button(page, 'Kiosk menu').click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  await page.getByLabel('Kiosk PIN').pressSequentially('1111\n');
  await expect(page.getByText('This is not the PIN of this kiosk')).toBeVisible();
  // A student who walks away from the question must not keep the next one from scanning.
  await advanceClock(page, 31_000);
  await expect(page.getByLabel('ID number')).toBeFocused();
  await button(page, 'Kiosk menu').click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  await page.getByLabel('Kiosk PIN').fill('246810');
  await button(page, 'Edit').click();
  await expect(heading(page, 'Select available hall passes')).toBeVisible();
});

test('students check in one after another without a touch', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  checkins(school).byId.clear();
  await startKiosk(page, 'Check in', 'Late arrival');
  await page.keyboard.type('20');
  await expect(page.getByLabel('ID number')).toHaveValue('20');
  await advanceClock(page, 16_000);
  await expect(page.getByLabel('ID number')).toHaveValue('');

  await scan(page, school, MEI);
  await expect(heading(page, 'Checked in')).toBeVisible();
  await expect(page.getByRole('definition').nth(1)).toHaveText('Locker');
  await expect(page.getByText('Ending method')).toBeVisible();
  // Nothing happens while the screen already shows her check-in.
  await scan(page, school, MEI);
  await scan(page, school, 'nobody');
  await expect(page.getByRole('alertdialog')).toContainText('ID number not valid');
  await scan(page, school, MEI);
  await expect(page.getByRole('alertdialog').last()).toContainText('Already checked in');

  await button(page, 'Kiosk menu').click();
  await expect(page.getByRole('menuitem', { name: 'Edit' })).toBeVisible();
  await page.context().setOffline(true);
  await scan(page, school, LEILA);
  await expect(page.getByRole('menuitem', { name: 'Edit' })).toBeHidden();
  await expect(page.getByText(/^Error: /)).toBeVisible();
  await advanceClock(page, 31_000);
  await expect(page.getByText(/^Error: /)).toBeHidden();
  await page.context().setOffline(false);
  await scan(page, school, LEILA);
  await expect(page.getByText('Leila Haddad')).toBeVisible();
  expect([...checkins(school).byId.values()]).toMatchObject([
    { personHash: MEI, isKiosk: true },
    { personHash: LEILA, isKiosk: true },
  ]);

  // The result of one student takes no character from the scan of the next.
  await button(page, 'Done').click();
  await expect(page.getByLabel('ID number')).toBeFocused();
  let answer!: () => void;
  const answered = new Promise<void>(resolve => (answer = resolve));
  await page.route(CHECK_IN, route => answered.then(() => route.continue()));
  await scan(page, school, JONAS_WHO_IS_OUT);
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: '2' });
  answer();
  await expect(page.getByText('Jonas Kowalczyk')).toBeVisible();
  await keyboard.send('Input.dispatchKeyEvent', { type: 'char', key: '2', text: '2' });
  await expect(page.getByLabel('ID number')).toHaveValue('2');
});

test('students who type right after another result see their number and can correct it', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  checkins(school).byId.clear();
  await startKiosk(page, 'Check in', 'Late arrival');
  await page.keyboard.type('nobody\n');
  for (const [result, hash] of [
    ['ID number not valid', MEI],
    ['Checked in', LEILA],
  ] as const) {
    await expect(heading(page, result)).toBeVisible();
    await stopClock(page);
    const id = school.people.get(hash)!.studentId;
    await page.keyboard.type(`${id.slice(0, -1)}x`);
    await page.keyboard.press('Backspace');
    await page.clock.runFor(900);
    // The field has no role while it is hidden or a dialog covers it.
    const field = page.getByRole('textbox', { name: 'ID number' });
    await expect(field).toHaveValue(id.slice(0, -1));
    await page.clock.resume();
    await page.keyboard.type(`${id.slice(-1)}\n`);
  }
  await expect(page.getByText('Leila Haddad')).toBeVisible();
});

test('students who scan faster than a slow backend answers are each checked in once', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  checkins(school).byId.clear();
  // The library allows several check-ins a day.
  await startKiosk(page, 'Check in', 'Library');

  await page.route(new RegExp(`${LOOK_UP.source}|${CHECK_IN.source}`, 'i'), async route => {
    await setTimeout(300);
    await route.continue();
  });
  await loseNextAnswer(page, LOOK_UP);
  const students = [...school.people.values()].filter(one => one.role === 'STUDENT').slice(0, 10);
  const haveSeenTheirNames = students.map(one =>
    seeBriefly(page, `${one.firstName} ${one.lastName}`),
  );
  for (const { hash } of students) {
    await scan(page, school, hash);
    await scan(page, school, hash);
  }
  await Promise.all(haveSeenTheirNames);
  const recorded = [...checkins(school).byId.values()].map(({ personHash }) => personHash);
  expect(recorded).toEqual(students.map(({ hash }) => hash));
});

test('a kiosk finds out whether a check-in was saved, or names the student', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  checkins(school).byId.clear();
  await startKiosk(page, 'Check in', 'Late arrival', 'Library');

  for (const reason of ['Late arrival', 'Library']) {
    await loseNextAnswer(page, CHECK_IN);
    await scan(page, school, MEI);
    await button(page, reason).click();
    await button(page, 'Check in').click();
    if (reason === 'Late arrival') await expect(heading(page, 'Checked in')).toBeVisible();
  }
  const message = page.getByRole('alertdialog');
  await expect(message).toContainText('Mei Tanaka');
  await expect(message).toContainText('Please ask a member of staff to check');
  expect(checkins(school).byId.size).toBe(2);
});

test('a student who is followed too soon is told to wait, and nobody answers for them', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await startKiosk(page, 'Hall pass', 'Restroom');

  let answer!: () => void;
  const answered = new Promise<void>(resolve => (answer = resolve));
  await page.route(LOOK_UP, route => answered.then(() => route.continue()), { times: 1 });
  await scan(page, school, MEI);
  await scan(page, school, LEILA);
  const isMeiTold = seeBriefly(page, 'Please wait, then scan again');
  answer();
  await isMeiTold;
  await expect(page.getByText('Hi, Leila Haddad')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toBeHidden();
});

test('a kiosk that starts before the backend loads its choices by itself', async ({ page }) => {
  await startKiosk(page, 'Check in', 'Late arrival');
  const choices = /\/getSorlaCheckinReasons$/i;
  await page.route(choices, route => route.abort());
  await page.reload();
  await expect(page.getByText(/^The choices could not be loaded/)).toBeVisible();
  await page.unroute(choices);
  await expect(page.getByLabel('ID number')).toBeFocused();
});

test('a running kiosk withdraws a reason that was deleted, also from who has chosen it', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await startKiosk(page, 'Check in', 'Late arrival', 'Library');
  await scan(page, school, MEI);
  await button(page, 'Late arrival').click();

  const { byId } = reasons(school);
  byId.delete([...byId.values()].find(({ name }) => name === 'Late arrival')!.id);
  await button(page, 'Check in').click();
  await expect(page.getByText(/^You are not checked in/)).toBeVisible();
  await expect(button(page, 'Late arrival')).toBeHidden();
  await expect(button(page, 'Library')).toBeVisible();
  await expect(button(page, 'Check in')).toBeDisabled();
});

test('a kiosk checks students in to the activity that takes place now', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { instances, registrations } = flexStore(school);
  const inPeriod = registrations.get(RUNNING_FLEX_PERIOD)!;
  const [{ id } = { id: 0 }] = [...instances.values()].filter(
    one => one.activityId === CHESS && one.periodId === RUNNING_FLEX_PERIOD,
  );
  const [expected] = [...inPeriod.values()].filter(one => one.instanceId === id && !one.checkin);
  inPeriod.delete(MEI);

  await openAs(page, 'hall.kiosk@mapleridge.example', '/kiosk');
  await button(page, 'Check in').click();
  await page.getByText('FlexTime', { exact: true }).click();
  await expect(page.getByRole('combobox', { name: 'FlexTime period' })).toContainText('Flex 2');
  await button(page, 'Chess').click();
  await button(page, 'Enter kiosk mode').click();
  await expect(page.getByLabel('ID number')).toBeFocused();

  await scan(page, school, expected!.personHash);
  await expect(heading(page, 'Checked in')).toBeVisible();
  expect(inPeriod.get(expected!.personHash)?.checkin).toBeDefined();
  await scan(page, school, MEI);
  await expect(page.getByText('Not registered', { exact: true })).toBeVisible();
});

test('a kiosk also offers what another list hid when its setup ended', async ({ page }) => {
  await openAs(page, 'hall.kiosk@mapleridge.example', '/kiosk');
  await button(page, 'Check in').click();
  await button(page, 'Late arrival').click();
  await page.getByText('FlexTime', { exact: true }).click();
  await button(page, 'Chess').click();
  await expect(page.getByText('2 selected, 1 not shown')).toBeVisible();
  await button(page, 'Enter kiosk mode').click();
  await expect(page.getByRole('listitem')).toHaveText([/Late arrival/, /Chess/]);
});
