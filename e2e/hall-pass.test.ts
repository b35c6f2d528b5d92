import { subscribe, unsubscribe } from 'node:diagnostics_channel';
import type { ServerResponse } from 'node:http';
import { create } from '@bufbuild/protobuf';
import { type Page, expect } from '@playwright/test';
import { clock } from '../apps/local-platform/src/clock.ts';
import { hallPasses } from '../apps/local-platform/src/hall-pass/hall-passes.ts';
import { issuePasses } from '../apps/local-platform/src/hall-pass/issue-passes.ts';
import { membershipLists } from '../apps/local-platform/src/membership-list/membership-lists.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { CreateHallPassRequestSchema } from '#generated/hall_pass';
import { advanceClock, openAnotherDevice, openAs, test } from './test.ts';

const TEACHER = 'clara.whitlock@mapleridge.example';
const STUDENT = 'mei.tanaka@mapleridge.example';
const DASHBOARD = '/hall-pass/dashboard';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const dialog = (page: Page) => page.getByRole('alertdialog');

function setMembers(school: School, type: string, members: string[]): void {
  const lists = membershipLists(school);
  const list = [...lists.values()].find(({ listType }) => listType === type)!;
  lists.set(list.id, { ...list, members });
}

async function chooseType(page: Page, type: string): Promise<void> {
  await button(page, 'Assign hall pass').click();
  await page.getByRole('dialog').getByRole('button', { name: type }).click();
}

async function assignTo(page: Page, ...names: string[]): Promise<void> {
  const selector = page.getByRole('dialog');
  for (const name of names) {
    await selector.getByLabel('Name, ID or Email').fill(name);
    await selector.getByRole('checkbox', { name: `Select ${name}` }).click();
  }
  await selector.getByRole('button', { name: 'Assign hall pass' }).click();
}

test('a teacher overrides one of two refusals, and ends the pass', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  setMembers(school, 'NO_PASS', ['leila-haddad', 'theo-lindqvist']);
  await openAs(page, TEACHER, DASHBOARD);
  await chooseType(page, 'Library');
  await button(page, 'Choose people').click();
  await assignTo(page, 'Mei Tanaka', 'Leila Haddad', 'Zuri Kamau', 'Theo Lindqvist');

  await expect(dialog(page)).toContainText('Leila Haddad, Theo Lindqvist are on the No-Pass List');
  await button(page, 'Assign Pass').click();
  await expect(dialog(page)).toContainText('already has an active pass');
  await page.keyboard.press('Escape');
  await expect(page.getByText('2 hall passes created')).toBeVisible();

  await page.goto(DASHBOARD);
  const mei = page.getByRole('row', { name: 'Mei Tanaka' });
  await expect(page.getByRole('row', { name: 'Leila Haddad' })).toContainText('Active');
  await expect(mei.locator('sl-avatar')).toHaveCSS('background-image', /mei-tanaka/);
  await advanceClock(page, 26 * 60_000);
  await expect(mei).toContainText(/Overdue\s*\+01:\d\d/);
  await mei.getByRole('button', { name: 'End', exact: true }).click();
  await button(page, 'End Pass').click();
  await expect(mei).toContainText(/Ended\s*26 min \d+ s/);
});

test('a teacher reads why a planned pass may not start, nor a request be approved', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, TEACHER, DASHBOARD);
  const [noor, kofi] = ['Noor', 'Kofi'].map(name => page.getByRole('row', { name }));
  await expect(noor!).toContainText('Scheduled');
  setMembers(school, 'NO_PASS', ['noor-al-sayed', 'kofi-mensah']);
  await noor!.getByRole('button', { name: 'Start', exact: true }).click();
  await expect(page.getByText('Failed to start hall pass. No pass group')).toBeVisible();
  await kofi!.getByRole('button', { name: 'Approve', exact: true }).click();
  await dialog(page).getByRole('button', { name: 'Approve', exact: true }).click();
  await expect(page.getByText('Failed to approve hall pass. No pass group')).toBeVisible();
  await expect(kofi!).toContainText('Pending Approval');

  await advanceClock(page, 20 * 60_000);
  // A refresh may have begun before that. The next one comes after 15 seconds.
  await expect(noor!).toBeHidden({ timeout: 30_000 });
});

test('a device whose clock is slow shows and ends passes at the right time', async ({
  page,
  platform,
}) => {
  await page.clock.setSystemTime(clock.now().getTime() - 8 * 60_000);
  // Node would send the real time.
  const sendDate = (message: unknown) =>
    (message as { response: ServerResponse }).response.setHeader('date', clock.now().toUTCString());
  subscribe('http.server.request.start', sendDate);
  await openAs(page, TEACHER, DASHBOARD);
  const jonas = page.getByRole('row', { name: 'Jonas Kowalczyk' });
  await expect(jonas).toContainText('Overdue');

  const school = platform.regions[0]!.schools[0]!;
  const pass = { hallPassTypeId: 1, personHashIssuedTo: ['mei-tanaka'] };
  const clara = school.people.get('clara-whitlock')!;
  issuePasses(school, clara, create(CreateHallPassRequestSchema, pass));
  await button(page, 'Refresh dashboard').click();
  const mei = page.getByRole('row', { name: 'Mei Tanaka' });
  await expect(mei).toContainText('Active');
  // The device knows the platform's time only to the second, so the pass can end that much too early.
  await advanceClock(page, 4 * 60_000 + 5000);
  await mei.getByRole('button', { name: 'End', exact: true }).click();
  await button(page, 'End Pass').click();
  await expect(mei).toContainText(/Ended\s*4 min \d+ s/);
  unsubscribe('http.server.request.start', sendDate);
});

test('a scheduled pass keeps its start through a reload', async ({ page, platform }) => {
  await openAs(page, TEACHER, DASHBOARD);
  await chooseType(page, 'Restroom');
  await page.getByRole('checkbox', { name: 'Schedule for later' }).click();
  await expect(button(page, 'Choose people')).toBeDisabled();
  await page.getByRole('combobox', { name: 'Start date' }).click();
  await page.getByLabel('May 13').click();
  const startTime = page.getByRole('dialog').getByLabel('Start time');
  await startTime.click();
  await expect(startTime).toHaveValue(/^\d\d:\d\d$/);
  await startTime.fill('09:30');
  await button(page, 'Choose people').click();
  await expect(page).toHaveURL(/people-selector/);
  await page.reload();
  await assignTo(page, 'Mei Tanaka');

  await expect(page.getByText('Hall pass created')).toBeVisible();
  const { passes } = hallPasses(platform.regions[0]!.schools[0]!);
  expect(passes.at(-1)!.startDateTime).toMatchObject({ day: 13, seconds: 9.5 * 3600 + 1 });
});

test.describe("a student's request", () => {
  // Each test loads the application and signs in on two devices.
  test.slow();

  async function request(teacher: Page, student: Page) {
    await openAs(teacher, TEACHER, DASHBOARD);
    await expect(teacher.getByRole('row', { name: 'Jonas Kowalczyk' })).toBeVisible();
    await openAs(student, STUDENT, '/selection-assigner/hall-pass');
    await student.getByRole('button', { name: 'Library' }).click();
    await student.getByRole('combobox', { name: 'Approved by' }).click();
    await student.getByRole('combobox', { name: 'Search', exact: true }).fill('Clara Whitlock');
    await expect(student.getByRole('option')).toHaveCount(1);
    await student.getByRole('option', { name: 'Clara Whitlock' }).click();
    await button(student, 'Create hall pass').click();
    await expect(student.getByText('Clara Whitlock has been asked')).toBeVisible();
    await expect(dialog(teacher)).toContainText('Mei Tanaka');
  }

  const ENDINGS: Record<string, (teacher: Page, student: Page) => Promise<unknown>> = {
    'Hall pass approved': teacher =>
      dialog(teacher).getByRole('button', { name: 'Approve' }).click(),
    'Hall pass denied': teacher => button(teacher, 'Deny Pass').click(),
    'Hall pass request cancelled': (_, student) => button(student, 'Cancel request').click(),
    'Request for a hall pass has timed out': teacher => advanceClock(teacher, 121_000),
  };

  for (const [heading, end] of Object.entries(ENDINGS)) {
    test(`ends for both with "${heading}"`, async ({ page, browser, platform }) => {
      const student = await openAnotherDevice(browser, platform);
      await request(page, student);
      await end(page, student);
      if (heading.endsWith('cancelled')) {
        // The person who pressed the button gets a message instead of a dialog.
        await expect(student.locator('sl-system-alert-snackbar')).toContainText(heading);
        await expect(dialog(student)).toBeHidden();
      } else {
        await expect(dialog(student)).toContainText(heading);
      }
      await expect(dialog(page)).toBeHidden();
      const rows = page.getByRole('row', { name: 'Mei Tanaka' });
      await expect(rows).toContainText(heading.endsWith('approved') ? ['Active'] : []);
      await student.context().close();
    });
  }
});

test('a student who asks again learns that the first request may still wait', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const mei = school.people.get('mei-tanaka')!;
  const first = {
    hallPassTypeId: 3,
    personHashIssuedTo: [mei.hash],
    teacherHash: 'clara-whitlock',
  };
  issuePasses(school, mei, create(CreateHallPassRequestSchema, first));
  await openAs(page, STUDENT, '/selection-assigner/hall-pass');
  await page.getByRole('button', { name: 'Restroom' }).click();
  await button(page, 'Create hall pass').click();
  await expect(dialog(page)).toContainText("If it hasn't been approved yet");
});

test('a teacher asks a colleague, who answers from the notification', async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  const colleague = await openAnotherDevice(browser, platform);
  await openAs(colleague, 'dele.adeyemi@mapleridge.example', '/tools/notifications');
  await openAs(page, TEACHER, DASHBOARD);
  await chooseType(page, 'Restroom');
  await page.getByRole('combobox', { name: 'Approved by' }).click();
  await page.getByRole('combobox', { name: 'Search', exact: true }).fill('Dele Adeyemi');
  await expect(page.getByRole('option')).toHaveCount(1);
  await page.getByRole('option', { name: 'Dele Adeyemi' }).click();
  await button(page, 'Choose people').click();
  await assignTo(page, 'Leila Haddad', 'Mei Tanaka');
  await expect(page.getByText('Dele Adeyemi has been asked')).toBeVisible();

  // The requests are shown one after the other, in no fixed order.
  await expect(dialog(colleague)).toContainText(/Leila Haddad|Mei Tanaka/);
  const isMeiFirst = (await dialog(colleague).innerText()).includes('Mei Tanaka');
  const second = isMeiFirst ? 'Leila Haddad' : 'Mei Tanaka';
  await button(colleague, 'Approve').click();
  await expect(dialog(colleague)).toContainText(second);
  await expect(button(page, 'Cancel request')).toHaveCount(1);

  await colleague.reload();
  await colleague.getByText(`${second}: Restroom`).click();
  await expect(dialog(colleague)).toContainText('Clara Whitlock');
  await dialog(colleague).getByRole('textbox').fill('After the quiz');
  await button(colleague, 'Deny Pass').click();
  await expect(dialog(page)).toContainText('Denied: After the quiz');
  await button(page, 'Close').last().click();
  await expect(page).toHaveURL(DASHBOARD);
  await colleague.context().close();
});

test('"Deny" in a row asks about denying, and its main button denies', async ({
  page,
  platform,
}) => {
  await openAs(page, TEACHER, DASHBOARD);
  await button(page, 'Deny').click();
  await expect(dialog(page)).toContainText('deny this hall pass');
  await button(page, 'Deny Pass').click();
  await expect(page.getByRole('row', { name: 'Kofi Mensah' })).toBeHidden();
  const { passes } = hallPasses(platform.regions[0]!.schools[0]!);
  await expect.poll(() => passes[7]!.deniedByPerson).toBe('Clara Whitlock');
});

test('a pressed button stays busy until the call fails or the row shows the result', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, TEACHER, DASHBOARD);
  const kofi = page.getByRole('row', { name: 'Kofi Mensah' });
  const approve = async () => {
    await kofi.getByRole('button', { name: 'Approve' }).click();
    await dialog(page).getByRole('button', { name: 'Approve' }).click();
  };
  setMembers(school, 'NO_PASS', ['kofi-mensah']);
  await approve();
  await expect(page.getByText('Failed to approve hall pass')).toBeVisible();
  await expect(button(page, 'Deny')).toBeEnabled();

  setMembers(school, 'NO_PASS', []);
  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  await page.route(/GetHallPasses$/i, route => released.then(() => route.continue()));
  await approve();
  await expect(page.getByText('Hall pass successfully approved')).toBeVisible();
  const theo = page.getByRole('row', { name: 'Theo Lindqvist' });
  await theo.getByRole('button', { name: 'End' }).click();
  await page.keyboard.press('Escape');
  await expect(theo.getByRole('button', { name: 'End' })).toBeEnabled();
  await expect(kofi.getByRole('button', { name: 'Approve' })).toBeDisabled();
  await expect(button(page, 'Deny')).toBeDisabled();
  // The backend reports the change as well, so the list loads once more.
  await page.route(/GetHallPasses$/i, () => undefined);
  release();
  await kofi.getByRole('button', { name: 'End' }).click();
  await expect(dialog(page)).toContainText('Kofi Mensah');
});
