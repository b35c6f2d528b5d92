import { type Page, type Route, expect } from '@playwright/test';
import { clock } from '../apps/local-platform/src/clock.ts';
import { contentStore } from '../apps/local-platform/src/content/content-store.ts';
import { getSetting, sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { addTeacher } from './add-teacher.ts';
import { button, preview, write } from './composer.ts';
import { advanceClock, logout, openAs, signInPage, stopClock, test } from './test.ts';

const HELEN = 'helen.marchetti@mapleridge.example';

async function changeSorla(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Switch Sorla' }).click();
  await page.getByRole('dialog').getByRole('button', { name }).click();
}

/** Opens it on another device. People who don't belong to it yet are added. */
function openFairhollow({ regions }: Platform, personHash: string): void {
  const { schools, openSchools } = regions[0]!;
  const school = schools.find(({ seededName }) => seededName === 'Fairhollow High School')!;
  if (!school.people.has(personHash))
    school.people.set(personHash, schools[0]!.people.get(personHash)!);
  openSchools.set(personHash, school);
}

const question = (page: Page) =>
  page.getByRole('alertdialog', { name: 'Fairhollow High School is open now' });

async function stayHere(page: Page): Promise<void> {
  await question(page).getByRole('button', { name: 'Stay here' }).click();
}

/** Some hall-pass settings of Maple Ridge and Fairhollow. All are on at the start. */
const changeableSettings = ({ regions }: Platform) =>
  ['Maple Ridge Middle School', 'Fairhollow High School'].map(name => {
    const school = regions[0]!.schools.find(({ seededName }) => seededName === name)!;
    const keys = ['PASS_ALLOW_NOTE', 'PASS_TEACHERS_GRANT', 'PASS_STAFF_GRANT'] as const;
    return keys.map(key => getSetting(school, key));
  });

/** Reloads the page, whose session check waits until the returned function is called. */
async function reloadBeforeCheck(page: Page): Promise<() => void> {
  let verify!: (value?: unknown) => void;
  const verifying = new Promise(resolve => (verify = resolve));
  await page.route(/LoginManager\/validate$/i, route => verifying.then(() => route.continue()));
  await page.reload();
  return verify;
}

test('other tabs follow a change of Sorla, but ask before they lose a form', async ({
  page,
  context,
  platform,
}) => {
  test.slow();
  await openAs(page, 'robin.vale@mapleridge.example', '/people');
  const other = await context.newPage();
  await other.goto('/people');
  await addTeacher(other);
  const idle = await context.newPage();
  await idle.goto('/people');
  await expect(idle.getByRole('button', { name: 'Add person' })).toBeVisible();

  // The backend has already changed the Sorla, but the first tab is still loading it.
  let finishLoading!: (value?: unknown) => void;
  const loading = new Promise(resolve => (finishLoading = resolve));
  await page.route(/getSorlaSettings/i, route => loading.then(() => route.continue()));
  const isChanged = page.waitForRequest(/getSorlaSettings/i);
  await changeSorla(page, 'Fairhollow High School');
  await isChanged;
  await other.getByRole('button', { name: 'Save' }).click();

  const restart = idle.waitForEvent('load');
  finishLoading();
  await restart;
  await expect(idle.getByText('Fairhollow High School').first()).toBeVisible();

  await expect(other.getByText('Another of your Sorlas is open now')).toBeVisible();
  await expect(other.getByLabel('First name')).toHaveValue('Wilma');
  await other.evaluate(() => window.dispatchEvent(new Event('focus')));
  await other.getByRole('button', { name: 'Go on there' }).click();
  await other.getByRole('button', { name: 'Discard' }).click();
  await expect(other.getByText('Fairhollow High School').first()).toBeVisible();
  const people = platform.regions.flatMap(({ schools }) =>
    schools.flatMap(school => [...school.people.values()]),
  );
  expect(people.map(({ lastName }) => lastName)).not.toContain('Zuckmayer');
});

test('a change of Sorla waits for what another tab is saving', async ({
  page,
  context,
  platform,
}) => {
  test.slow();
  await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass/settings');
  const other = await context.newPage();
  await other.goto('/hall-pass/settings');
  const saving = new Promise<Route>(resolve => {
    void other.route(/updateUserSorlaSettings$/i, resolve, { times: 1 });
  });
  for (const name of [/^Allow notes/, /^Allow Teachers to assign/, /^Allow Staff to assign/])
    await other.getByRole('switch', { name }).uncheck();
  const save = await saving;
  await changeSorla(page, 'Fairhollow High School');
  await page.waitForFunction(async () => (await navigator.locks.query()).pending?.length);
  await save.continue();

  for (const tab of [page, other])
    await expect(tab.getByText('Fairhollow High School').first()).toBeVisible();
  expect(changeableSettings(platform)).toEqual([
    [false, false, false],
    [true, true, true],
  ]);
});

for (const [when, difference] of [
  ['a minute ago', 60_000],
  ['before the clock was set back', -3_600_000],
] as const) {
  test(`a setting is not changed in the Sorla that another device has opened ${when}`, async ({
    page,
    platform,
  }) => {
    await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass/settings');
    const notes = page.getByRole('switch', { name: /^Allow notes/ });
    await expect(notes).toBeChecked();
    await stopClock(page);
    openFairhollow(platform, 'robin-vale');
    // The last answer is older than that, but no timer makes a call meanwhile.
    await page.clock.setSystemTime(clock.now().getTime() + difference);
    const isAnswered = page.waitForResponse(/readUserSorla$/i);
    await notes.click();
    await isAnswered;
    await page.clock.resume();
    await stayHere(page);
    await expect(notes).toBeChecked();
    expect(changeableSettings(platform).flat()).not.toContain(false);
  });
}

test('a page shows no people, passes or posts of a Sorla that another device has opened', async ({
  page,
  platform,
}) => {
  await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass');
  const pass = page.getByRole('row', { name: 'Mateo Vargas' });
  await expect(pass).toBeVisible();
  const refreshed = page.waitForResponse(/getHallPasses$/i);
  // Otherwise the page may notice the change first, and not refresh the list.
  await page.route(/readUserSorla$/i, route => refreshed.then(() => route.continue()));
  openFairhollow(platform, 'robin-vale');
  await advanceClock(page, 60_000);
  await stayHere(page);
  await expect(pass).toBeVisible();

  // The session check is answered before the other device opens it, and the feed afterwards.
  const [region] = platform.regions;
  region!.openSchools.set('robin-vale', region!.schools[0]!);
  const [check, feed] = [/LoginManager\/validate$/i, /getContentFeed$/i].map(
    call => new Promise<Route>(resolve => void page.route(call, resolve, { times: 1 })),
  );
  await page.goto('/home');
  const request = await feed!;
  const isChecked = page.waitForResponse(/LoginManager\/validate$/i);
  await (await check!).continue();
  await isChecked;
  openFairhollow(platform, 'robin-vale');
  await request.continue();
  await expect(question(page)).toBeVisible();
  await expect(page.getByRole('article')).toHaveCount(0);
  region!.openSchools.set('robin-vale', region!.schools[0]!);
  await advanceClock(page, 5000);
  await expect(question(page)).toHaveCount(0);
  await expect(page.getByRole('article').first()).toBeVisible();
});

test('nothing is published in a Sorla that somebody has got and opened meanwhile', async ({
  page,
  platform,
}) => {
  await openAs(page, HELEN, '/home(o:content/m/create/announcement)');
  await write(page, 'Headline', 'No school on Monday');
  await preview(page);
  openFairhollow(platform, 'helen-marchetti');
  const countContents = () =>
    platform.regions[0]!.schools.map(school => contentStore(school).contents.size);
  const before = countContents();
  await stopClock(page);
  const isAnswered = page.waitForResponse(/readUserSorla$/i);
  await button(page, 'Publish').first().click();
  await isAnswered;
  await page.clock.resume();
  await stayHere(page);
  await expect(button(page, 'Publish').first()).toBeEnabled();
  expect(countContents()).toEqual(before);
});

test('somebody with one Sorla saves at once, even if the session check hangs', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/hall-pass/settings');
  const notes = page.getByRole('switch', { name: /^Allow notes/ });
  await expect(notes).toBeChecked();
  await page.route(/LoginManager\/validate$/i, () => undefined);
  await page.reload();
  const saved = page.waitForResponse(/updateUserSorlaSettings$/i);
  await notes.uncheck();
  await saved;
});

for (const [who, email, hash] of [
  ['two Sorlas', 'robin.vale@mapleridge.example', 'robin-vale'],
  ['one Sorla, who has just got another one', HELEN, 'helen-marchetti'],
] as const) {
  test(`nothing is written by somebody with ${who}, before it is known which one is open`, async ({
    page,
    platform,
  }) => {
    await openAs(page, email, '/people');
    await expect(page.getByRole('button', { name: 'Add person' })).toBeVisible();
    openFairhollow(platform, hash);
    const verify = await reloadBeforeCheck(page);
    await addTeacher(page);
    await stopClock(page);
    await page.getByRole('button', { name: 'Save' }).click();
    const isVerified = page.waitForResponse(/LoginManager\/validate$/i);
    verify();
    await isVerified;
    await page.clock.resume();

    await stayHere(page);
    await expect(page.getByLabel('First name')).toHaveValue('Wilma');
    const people = platform.regions[0]!.schools.flatMap(school => [...school.people.values()]);
    expect(people.map(({ lastName }) => lastName)).not.toContain('Zuckmayer');
  });
}

test('Home shows no post or draft of the Sorla that another device leaves while it opens', async ({
  page,
  platform,
}) => {
  const [region] = platform.regions;
  const other = region!.schools.find(({ seededName }) => seededName === 'Fairhollow High School')!;
  sorlaSettings(other).featureToggle.communityEnabled = true;
  await openAs(page, 'robin.vale@mapleridge.example', '/home(o:content/m/create/post)');
  const headline = page.getByRole('textbox', { name: 'Headline' });
  await write(page, 'Headline', 'For Maple Ridge');
  const verify = await reloadBeforeCheck(page);
  const posts = page.locator('article');
  await expect(posts.first()).toBeVisible();
  await expect(headline).toHaveText('For Maple Ridge');
  region!.openSchools.set('robin-vale', other);
  verify();

  await expect(page.getByText('Fairhollow High School').first()).toBeVisible();
  await expect(page.getByText("You haven't posted anything yet")).toBeVisible();
  await expect(posts).toHaveCount(0);
  await expect(headline).toHaveText('');
});

test('an editor closes when another device has opened another Sorla', async ({
  page,
  platform,
}) => {
  const [region] = platform.regions;
  const other = region!.schools.find(({ seededName }) => seededName === 'Fairhollow High School')!;
  await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass/types');
  const verify = await reloadBeforeCheck(page);
  await page.getByRole('button', { name: /^Edit/ }).first().click();
  const editor = page.getByRole('dialog');
  await expect(editor).toBeVisible();
  region!.openSchools.set('robin-vale', other);
  verify();
  await expect(page.getByText('Fairhollow High School').first()).toBeVisible();
  await expect(editor).toHaveCount(0);
});

test('after a change of Sorla without an answer, the page shows the one that is open', async ({
  page,
  platform,
}) => {
  await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass');
  const [region] = platform.regions;
  const other = region!.schools.find(({ seededName }) => seededName === 'Fairhollow High School')!;
  await page.route(/openSorla$/i, async route => {
    region!.openSchools.set('robin-vale', other);
    await route.abort();
  });
  const restart = page.waitForEvent('load');
  await changeSorla(page, 'Fairhollow High School');
  await restart;
  await expect(page.getByText('Fairhollow High School').first()).toBeVisible();
  await page.getByRole('link', { name: 'Hall Pass' }).click();
  await expect(page.getByText('No hall passes found')).toBeVisible();
});

test('a tab that starts during a change of Sorla waits for its end', async ({
  page,
  context,
  platform,
}) => {
  test.slow();
  await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass');
  const startDuringChange = async (name: string) => {
    const asked = page.waitForRequest(/openSorla$/i);
    await changeSorla(page, name);
    await asked;
    const tab = await context.newPage();
    await tab.goto('/hall-pass');
    // Only then is its session verified. Before, the backend would name the previous Sorla.
    await tab.waitForFunction(async () => (await navigator.locks.query()).pending?.length);
    return tab;
  };
  let openSorla!: (value?: unknown) => void;
  const opening = new Promise(resolve => (openSorla = resolve));
  await page.route(/openSorla$/i, route => opening.then(() => route.continue()));
  const first = await startDuringChange('Fairhollow High School');
  // Longer than start-up waits for any of its steps.
  await first.clock.fastForward(15_000);
  openSorla();
  for (const tab of [page, first])
    await expect(tab.getByText('Fairhollow High School').first()).toBeVisible();
  await expect(first).toHaveURL('/hall-pass/dashboard');

  // The tab that changes the Sorla may be closed before the backend has answered.
  await page.route(/openSorla$/i, () => undefined);
  const second = await startDuringChange('Maple Ridge Middle School');
  await page.close();
  await expect(second.getByRole('link', { name: 'Hall Pass' })).toBeVisible();
  const open = platform.regions[0]!.openSchools.get('robin-vale');
  expect(await second.evaluate(() => localStorage.getItem('activeSorla'))).toBe(open!.hash);
});

test('a second tab follows a sign-out and the next sign-in', async ({ page, context }) => {
  test.slow();
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people');
  const other = await context.newPage();
  await other.goto('/people');
  await expect(other.getByRole('button', { name: 'Add person' })).toBeVisible();

  await logout(page, false);
  await expect(signInPage(other)).toBeVisible();
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass');
  await expect(other.getByRole('button', { name: 'Logout' })).toBeVisible();
});

test('two tabs show one draft, which is gone once it is published', async ({ page, context }) => {
  const url = '/home(o:content/m/create/announcement)';
  await openAs(page, 'helen.marchetti@mapleridge.example', url);
  const other = await context.newPage();
  await other.goto(url);
  const headline = other.getByRole('textbox', { name: 'Headline' });
  await expect(headline).toBeEditable();
  await page.getByRole('textbox', { name: 'Headline' }).fill('No school on Monday');
  await expect(headline).toHaveText('No school on Monday');

  await page.getByRole('button', { name: 'Preview', exact: true }).click();
  await page.getByRole('button', { name: 'Publish', exact: true }).first().click();
  await expect(headline).toHaveText('');
});
