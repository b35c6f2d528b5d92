import { type Page, expect } from '@playwright/test';
import { checkins } from '../apps/local-platform/src/checkin/checkins.ts';
import { reasons } from '../apps/local-platform/src/checkin/reasons.ts';
import { endPass, runningPassesOf } from '../apps/local-platform/src/hall-pass/pass-lifecycle.ts';
import { flexStore } from '../apps/local-platform/src/flex-time/flex-store.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { advanceClock, openAs, test, waitForPush } from './test.ts';

const [MEI, LEILA, JONAS_WHO_IS_OUT] = ['mei-tanaka', 'leila-haddad', 'jonas-kowalczyk'];

const RUNNING_FLEX_PERIOD = 502;
const CHESS = 104;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name });

/** Types like a hand scanner: fast, and into the focused element. */
async function scan(page: Page, school: School, hash: string): Promise<void> {
  const id = school.people.get(hash)?.studentId ?? hash;
  await page.keyboard.type(`${JSON.stringify({ type: 'ID', data: { id } })}\n`);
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

  const lookUp = /\/getPersonByStudentId$/i;
  await page.route(lookUp, route => route.fulfill({ status: 503 }), { times: 1 });
  await scan(page, school, MEI);
  await expect(page.getByText(/^Error: /)).toBeVisible();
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
  await openAs(page, 'hall.kiosk@mapleridge.example', '/kiosk');
  await button(page, 'Check in').click();
  await button(page, 'Late arrival').click();
  await button(page, 'Enter kiosk mode').click();
  await expect(page.getByLabel('ID number')).toBeFocused();
  await page.keyboard.type('20');
  await expect(page.getByLabel('ID number')).toHaveValue('20');
  await advanceClock(page, 16_000);
  await expect(page.getByLabel('ID number')).toHaveValue('');

  await scan(page, school, MEI);
  await expect(heading(page, 'Checked in')).toBeVisible();
  await expect(page.getByRole('definition').nth(1)).toHaveText('Locker');
  await expect(page.getByText('Ending method')).toBeVisible();
  await scan(page, school, MEI);
  await expect(page.getByRole('alertdialog')).toContainText('Already checked in');
  await scan(page, school, 'nobody');
  await expect(page.getByRole('alertdialog').last()).toContainText('ID number not valid');

  await button(page, 'Kiosk menu').click();
  await expect(page.getByRole('menuitem', { name: 'Edit' })).toBeVisible();
  await page.context().setOffline(true);
  await scan(page, school, LEILA);
  await expect(page.getByRole('menuitem', { name: 'Edit' })).toBeHidden();
  await expect(page.getByText(/^Error: /)).toBeVisible();
  await page.context().setOffline(false);
  await scan(page, school, LEILA);
  await expect(page.getByText('Leila Haddad')).toBeVisible();
  await expect(page.getByText(/^Error: /)).toBeHidden();
  expect([...checkins(school).byId.values()]).toMatchObject([
    { personHash: MEI, isKiosk: true },
    { personHash: LEILA, isKiosk: true },
  ]);
});

test('a running kiosk withdraws a reason that was deleted, also from who has chosen it', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, 'hall.kiosk@mapleridge.example', '/kiosk');
  await button(page, 'Check in').click();
  await button(page, 'Late arrival').click();
  await button(page, 'Library').click();
  await button(page, 'Enter kiosk mode').click();
  await expect(page.getByLabel('ID number')).toBeFocused();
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
