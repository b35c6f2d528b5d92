import { type Page, expect } from '@playwright/test';
import { behaviorRecords } from '../apps/local-platform/src/behaviors/behavior-records.ts';
import { clock } from '../apps/local-platform/src/clock.ts';
import { addTeacher } from './add-teacher.ts';
import { advanceClock, openAs, signIn, signInPage, test } from './test.ts';

const TOKEN_LIFETIME = 300_000;

test.use({ tokenLifetime: TOKEN_LIFETIME });

async function openDashboard(page: Page) {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  const jonas = page.getByRole('row', { name: 'Jonas Kowalczyk' });
  await expect(jonas).toContainText('Overdue');
  const end = async () => {
    await jonas.getByRole('button', { name: 'End', exact: true }).click();
    await page.getByRole('button', { name: 'End Pass' }).click();
  };
  return { jonas, end };
}

test('a lost connection is reported, and calls work again once it is back', async ({
  page,
  context,
}) => {
  const { jonas, end } = await openDashboard(page);
  // The dialog's code has then arrived.
  await jonas.getByRole('button', { name: 'End', exact: true }).click();
  await expect(page.getByRole('button', { name: 'End Pass' })).toBeVisible();
  await page.keyboard.press('Escape');

  await context.setOffline(true);
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByText('passes could not be loaded')).toBeVisible();
  await expect(jonas).toContainText('Overdue');
  await end();
  await expect(page.getByText('Failed to end hall pass. There is no connection')).toBeVisible();

  await context.setOffline(false);
  await end();
  await expect(jonas).toContainText('Ended');
});

/** Breaks the connection after the backend has carried out a call. */
const loseAnswers = (page: Page, call: string) =>
  page.evaluate(name => {
    const send = window.fetch.bind(window);
    window.fetch = async (url, init) => {
      const response = await send(url, init);
      if ((url as string).endsWith(`/${name}`)) throw new TypeError('Failed to fetch');
      return response;
    };
  }, call);

test('what was saved counts as saved when its answer is lost', async ({ page, platform }) => {
  const { byId } = behaviorRecords(platform.regions[0]!.schools[0]!).behaviors;
  const before = byId.size;
  await openAs(page, 'clara.whitlock@mapleridge.example', '/tools');
  await page.getByRole('button', { name: 'View in My Class: English 6' }).click();
  await page.getByRole('button', { name: 'Rania Almeida', exact: true }).click();
  await page.getByRole('combobox', { name: 'Action category' }).click();
  await page.getByRole('option', { name: 'Praise' }).click();
  await loseAnswers(page, 'CreateBehavior');
  const footer = page.locator('sl-tt-assignment-footer');
  await footer.getByRole('button', { name: /^Assign/ }).click();
  await expect(page.getByText('Praise assigned')).toBeVisible();
  expect(byId.size).toBe(before + 1);
});

test("a moderator's blocked post does not count as published when its answer is lost", async ({
  page,
}) => {
  await openAs(page, 'ravi.menon@mapleridge.example', '/home');
  await page.getByRole('button', { name: 'Add post' }).click();
  await page.getByRole('menuitem', { name: 'Post', exact: true }).click();
  await page.getByRole('textbox', { name: 'Headline' }).fill('A flagme day');
  await page.getByRole('textbox', { name: /Share your thoughts/ }).fill('All day long');
  await page.getByRole('button', { name: 'Preview', exact: true }).click();
  await loseAnswers(page, 'addContent');
  await page.getByRole('button', { name: 'Publish', exact: true }).first().click();
  await expect(page.getByText('Content in your post was flagged')).toBeVisible();
});

test("a student's answer to a challenge counts as saved when its answer is lost", async ({
  page,
}) => {
  const url = '/home/challenges(o:challenge~answer/six-word-story-content)';
  await openAs(page, 'amara.okonkwo@mapleridge.example', url);
  const answer = page.getByRole('textbox', { name: 'Add your answer...' });
  await expect(answer).toBeEditable();
  await answer.fill('Lost my keys');
  await page.getByRole('button', { name: 'Preview' }).click();
  await loseAnswers(page, 'New');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('may have been saved')).toBeHidden();
});

test('a switch shows what is saved when its answer is lost', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/tools/preferences');
  for (const [path, name, call] of [
    ['/tools/preferences', /.*/, 'update'],
    ['/hall-pass/settings', /^Allow notes/, 'UpdateUserSorlaSettings'],
    ['/points-manager/rewards', /^Active/, 'UpsertPointReward'],
  ] as const) {
    await page.goto(path);
    const item = page.getByRole('switch', { name }).first();
    await expect(item).toBeChecked();
    await loseAnswers(page, call);
    await item.click();
    await expect(page.getByText('This may have been saved')).toBeVisible();
    await expect(item, path).not.toBeChecked();
  }
});

test('what never arrived does not count as saved', async ({ page }) => {
  const { jonas, end } = await openDashboard(page);
  await page.route('**/ExpireHallPass', route => route.abort(), { times: 1 });
  await end();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await end();
  await expect(jonas).toContainText('Ended');
});

test('icons that are first drawn without a connection are there', async ({ page, context }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people');
  const add = page.getByRole('button', { name: 'Add person' });
  const close = page.getByRole('dialog').getByRole('button', { name: 'Close' });
  await add.click();
  await close.click();
  await expect(close).toBeHidden();

  await context.setOffline(true);
  await add.click();
  await expect(close.locator('svg > *')).toBeVisible();
});

test('a refused call is reported, and works once it is allowed', async ({ page, platform }) => {
  const { jonas, end } = await openDashboard(page);
  const { people } = platform.regions[0]!.schools[0]!;
  const clara = people.get('clara-whitlock')!;

  people.set(clara.hash, { ...clara, role: 'PARENT' });
  await end();
  await expect(page.getByText('Failed to end hall pass. You do not have permission')).toBeVisible();

  people.set(clara.hash, clara);
  await end();
  await expect(jonas).toContainText('Ended');
});

test('an expired sign-in is reported, and renewed once that is possible', async ({ page }) => {
  const { jonas, end } = await openDashboard(page);

  await page.route('**/id-token', route => route.abort());
  await advanceClock(page, TOKEN_LIFETIME);
  await end();
  // Before that, the call may still be waiting for a new token.
  await expect(page.getByText('Failed to end hall pass. Your sign-in has expired')).toBeVisible();

  await page.unroute('**/id-token');
  await end();
  await expect(jonas).toContainText('Ended');
});

test('a token that only the backend considers expired is reported and replaced', async ({
  page,
  platform,
}) => {
  const { jonas, end } = await openDashboard(page);

  platform.switches.add('expired');
  const isRenewed = page.waitForResponse('**/id-token');
  await end();
  await expect(page.getByText('Your sign-in has expired')).toBeVisible();
  await isRenewed;

  platform.switches.clear();
  await end();
  await expect(jonas).toContainText('Ended');
});

test('a device whose clock is slow renews its token in time', async ({ page }) => {
  await page.clock.setSystemTime(clock.now().getTime() - 60_000);
  const { jonas, end } = await openDashboard(page);
  await advanceClock(page, TOKEN_LIFETIME);
  await end();
  await expect(jonas).toContainText('Ended');
  await expect(page.getByText('Your sign-in has expired')).toBeHidden();
});

test('signing in again asks before it loses a form, and leads back to the page', async ({
  page,
  platform,
}) => {
  const helen = 'helen.marchetti@mapleridge.example';
  await openAs(page, helen, '/people');
  await addTeacher(page);
  platform.switches.add('expired');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Sign in' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close' }).click();
  platform.switches.clear();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Person added successfully')).toBeVisible();

  platform.switches.add('expired');
  await page.getByPlaceholder('Search by name or ID').fill('Zuckmayer');
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(signInPage(page)).toBeVisible();
  platform.switches.clear();
  await signIn(page, helen);
  await expect(page.getByRole('button', { name: 'Add person' })).toBeVisible();
});
