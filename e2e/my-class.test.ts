import { type Page, expect } from '@playwright/test';
import { behaviorRecords } from '../apps/local-platform/src/behaviors/behavior-records.ts';
import { behaviorTypes } from '../apps/local-platform/src/behaviors/behavior-types.ts';
import { clock } from '../apps/local-platform/src/clock.ts';
import { flexStore } from '../apps/local-platform/src/flex-time/flex-store.ts';
import { storePerson } from '../apps/local-platform/src/people/people-events.ts';
import { allEntries } from '../apps/local-platform/src/points/ledger.ts';
import { sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { userLists } from '../apps/local-platform/src/user-lists/user-lists.ts';
import { advanceClock, openAs, test } from './test.ts';

const TEACHER = 'clara.whitlock@mapleridge.example';
const REFRESH = 10_000;
const LIST_REFRESH = 60_000;

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

async function openEnglish(page: Page): Promise<void> {
  await openAs(page, TEACHER, '/tools');
  await button(page, 'View in My Class: English 6').click();
}

/** Leaves the menu of lists open. */
async function chooseQuietStudy(page: Page, shown = 'My lists (current term)'): Promise<void> {
  await page.getByRole('combobox', { name: 'Choose lists of students' }).click();
  await button(page, shown).click();
  await page.getByRole('option', { name: 'My activities (today)' }).click();
  await page.getByRole('option', { name: 'Quiet study' }).first().click();
}

async function chooseCategory(page: Page, category: string): Promise<void> {
  await page.getByRole('combobox', { name: 'Action category' }).click();
  await page.getByRole('option', { name: category }).click();
}

test('a teacher praises three students by keyboard alone, and each gets it once', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { byId } = behaviorRecords(school).behaviors;
  const [before, pointsBefore] = [new Set(byId.keys()), allEntries(school).length];
  await openAs(page, TEACHER, '/tools');
  await button(page, 'View in My Class: English 6').press('Enter');
  await expect(button(page, 'Rania Almeida')).toBeVisible();

  await page.getByRole('combobox', { name: 'Search actions' }).press('Enter');
  await page.keyboard.type('Helping others');
  await expect(page.getByRole('option')).toHaveText(['Helping others']);
  await page.keyboard.press('Enter');

  const search = page.getByLabel('Search by name');
  await search.pressSequentially('malik bailey');
  await expect(button(page, 'Rania Almeida')).toBeHidden();
  await button(page, 'Malik Bailey').press('Enter');
  await search.fill('');
  await button(page, 'Odette Bailey').press('Enter');
  const note = page.getByLabel('Note');
  await note.pressSequentially('You all helped');
  await button(page, 'Rania Almeida').press('Enter');
  await expect(page.getByText('3 selected')).toBeVisible();
  await page.keyboard.press('Space');

  await expect(page.getByText('Praise assigned')).toBeVisible();
  await expect(page.getByText('0 selected')).toBeVisible();
  await expect(note).toHaveValue('');
  const given = [...byId].filter(([id]) => !before.has(id)).map(([, record]) => record);
  expect(given.map(({ studentHash }) => studentHash).sort()).toEqual([
    'malik-bailey',
    'odette-bailey',
    'rania-almeida',
  ]);
  expect(allEntries(school)).toHaveLength(pointsBefore + 3);
});

test('classes with the same name are told apart by their teachers', async ({ page, platform }) => {
  for (const list of userLists(platform.regions[0]!.schools[0]!)) {
    if (list.title.startsWith('English 6')) list.title = 'English 6';
  }
  await openAs(page, TEACHER, '/tools/my-class');
  await page.locator('sl-user-list-filter').getByRole('combobox').click();
  await page.getByRole('combobox', { name: 'Search', exact: true }).fill('english 6 whit');
  const option = page.getByRole('option', { name: /^English 6 \(Clara Whitlock, \d+\)$/ });
  await option.click();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Rania Almeida')).toBeVisible();
});

test('an assignment without a connection fails in words, and keeps what was chosen', async ({
  page,
  context,
}) => {
  await openEnglish(page);
  await button(page, 'Rania Almeida').click();
  await chooseCategory(page, 'Praise');
  await page.getByLabel('Note').fill('Well done');

  await context.setOffline(true);
  await page
    .locator('sl-tt-assignment-footer')
    .getByRole('button', { name: /^Assign/ })
    .click();
  await expect(page.getByText('Could not assign this to the selected students')).toBeVisible();
  await expect(button(page, 'Rania Almeida')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByLabel('Note')).toHaveValue('Well done');

  await context.setOffline(false);
  await page
    .locator('sl-tt-assignment-footer')
    .getByRole('button', { name: /^Assign/ })
    .click();
  await expect(page.getByText('Praise assigned')).toBeVisible();
});

test('a cancelled activity keeps the selection, also of those out of view, and gives the focus back', async ({
  page,
}) => {
  await openEnglish(page);
  await button(page, 'Rania Almeida').click();
  await page.getByLabel('Search by name').fill('malik bailey');
  await button(page, 'Malik Bailey').click();
  await expect(page.getByText('2 selected')).toBeVisible();
  await expect(page.getByText('1 not shown')).toBeVisible();

  await chooseCategory(page, 'FlexTime');
  await button(page, 'Continue selected students').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Continue selected students')).toBeFocused();
  await expect(page.getByText('2 selected')).toBeVisible();
});

test('a behavior that was just switched off is no longer offered, and the students stay selected', async ({
  page,
  platform,
}) => {
  await openEnglish(page);
  await button(page, 'Rania Almeida').click();
  await chooseCategory(page, 'Praise');
  const praise = page.locator('sl-my-class-sidebar').getByRole('button', { name: 'Leadership' });
  await praise.click();
  const types = behaviorTypes(platform.regions[0]!.schools[0]!);
  types.all().find(({ name }) => name === 'Leadership')!.active = false;

  await button(page, 'Assign selected students').click();
  await expect(page.getByText('Leadership is no longer offered')).toBeVisible();
  await expect(praise).toBeHidden();
  await expect(page.getByText('1 selected')).toBeVisible();
});

test('a student who checks in elsewhere appears as checked in, also in a school without passes', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  sorlaSettings(school).featureToggle.hallPassEnabled = false;
  await openAs(page, TEACHER, '/tools/my-class');
  await chooseQuietStudy(page);
  await page.keyboard.press('Escape');
  const absent = page.locator('[data-hash]').filter({
    has: button(page, 'Not checked in, details'),
  });
  await expect(absent).toHaveCount(2);
  const hash = (await absent.first().getAttribute('data-hash'))!;

  platform.switches.add('failure');
  const refused = page.waitForResponse(/getRegisteredPeople/i);
  await advanceClock(page, REFRESH);
  await refused;
  platform.switches.clear();
  await expect(absent).toHaveCount(2);
  await expect(page.locator('sl-failure, sl-system-alert-snackbar')).toHaveCount(0);

  for (const inPeriod of flexStore(school).registrations.values()) {
    const registration = inPeriod.get(hash);
    const checkin = { time: clock.now(), isTardy: false, note: '' };
    if (registration) inPeriod.set(hash, { ...registration, checkin });
  }
  await advanceClock(page, REFRESH);
  await expect(absent).toHaveCount(1);
});

test('a student who has left the school is named, and the others get what the teacher assigns', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openEnglish(page);
  await expect(button(page, 'Rania Almeida')).toBeVisible();
  storePerson(school, { ...school.people.get('rania-almeida')!, isArchived: true });

  await chooseCategory(page, 'Praise');
  await page.locator('sl-my-class-sidebar').getByRole('button', { name: 'Leadership' }).click();
  await button(page, 'Select all students in class').click();
  const footer = page.locator('sl-tt-assignment-footer');
  await footer.getByRole('button', { name: /^Assign/ }).click();
  await expect(
    page.getByText(
      /^Praise assigned to \d+ of \d+ students\. Rania Almeida is no longer on the list$/,
    ),
  ).toBeVisible();
  await expect(button(page, 'Rania Almeida')).toBeHidden();
  await expect(button(page, 'Malik Bailey')).toBeVisible();
});

test('the page goes on after a partial success, although the list takes long to load', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openEnglish(page);
  await expect(button(page, 'Rania Almeida')).toBeVisible();
  storePerson(school, { ...school.people.get('rania-almeida')!, isArchived: true });
  await chooseCategory(page, 'Praise');
  const praise = page.locator('sl-my-class-sidebar').getByRole('button', { name: 'Leadership' });
  await praise.click();
  await button(page, 'Rania Almeida').click();
  await button(page, 'Malik Bailey').click();
  let release!: () => void;
  const held = new Promise<void>(resolve => (release = resolve));
  await page.route(/Members/i, async route => {
    await held;
    await route.continue();
  });

  await button(page, 'Assign selected students').click();
  await expect(page.getByText('Praise assigned to 1 of 2 students')).toBeVisible();
  await button(page, 'Odette Bailey').click();
  await praise.click();
  await button(page, 'Assign selected students').click();
  await expect(page.getByText('Praise assigned', { exact: true })).toBeVisible();
  release();
  await expect(button(page, 'Rania Almeida')).toBeHidden();
});

test('a student who was archived on another device disappears', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  await openEnglish(page);
  await expect(button(page, 'Rania Almeida')).toBeVisible();
  storePerson(school, { ...school.people.get('rania-almeida')!, isArchived: true });
  await advanceClock(page, LIST_REFRESH);
  await expect(button(page, 'Rania Almeida')).toBeHidden();
  await expect(button(page, 'Malik Bailey')).toBeVisible();
});

test('students show whether they are registered for FlexTime, also after a failed load', async ({
  page,
}) => {
  const call = /getRegisteredPeople/i;
  await openEnglish(page);
  await Promise.all([page.waitForResponse(call), chooseQuietStudy(page, 'All lists')]);
  await page.keyboard.press('Escape');
  await page.route(call, route => route.fulfill({ status: 503 }));
  await button(page, 'Choose what is shown').click();
  await page.getByRole('switch', { name: 'FlexTime' }).check();
  await page.keyboard.press('Escape');
  const message = page.getByText('Could not load the FlexTime registrations');
  await expect(message).toBeVisible();
  await page.unroute(call);
  // The chosen activity refreshes, which says nothing about the others.
  for (let count = 0; count < 2; count++)
    await Promise.all([page.waitForResponse(call), advanceClock(page, REFRESH)]);
  await expect(message).toBeVisible();
  await button(page, 'Try again').click();
  const status = (hash: string) =>
    page.locator(`[data-hash="${hash}"]`).getByRole('button', { name: 'registered for FlexTime' });
  await expect(status('malik-bailey')).toHaveAccessibleName(/^Registered/);
  await expect(status('rania-almeida')).toHaveAccessibleName(/^Not registered/);
});

test("an activity's check-in is not selected again when the teacher returns to the activity", async ({
  page,
}) => {
  await openAs(page, TEACHER, '/tools/my-class');
  await chooseQuietStudy(page);
  await page.keyboard.press('Escape');
  await chooseCategory(page, 'FlexTime');
  const checkIn = page.locator('sl-my-class-sidebar').getByRole('button', { name: 'Check in' });
  await expect(checkIn.first()).toHaveAttribute('aria-pressed', 'true');

  await page.getByRole('button', { name: /Quiet study/ }).click();
  await expect(checkIn.first()).toBeDisabled();
  await page.getByRole('combobox', { name: 'Choose lists of students' }).click();
  await page.getByRole('option', { name: 'Quiet study' }).first().click();
  await page.keyboard.press('Escape');
  await expect(checkIn.first()).toBeEnabled();
  await expect(checkIn.first()).toHaveAttribute('aria-pressed', 'false');
});

test("the check-in stays chosen for the next day's activity if the page is left open", async ({
  page,
}) => {
  await openAs(page, TEACHER, '/tools');
  const activity = button(page, 'View in My Class: Quiet study').first();
  await activity.click();
  await chooseCategory(page, 'FlexTime');
  const checkIn = page.locator('sl-my-class-sidebar').getByRole('button', { name: 'Check in' });
  await expect(checkIn.first()).toHaveAttribute('aria-pressed', 'true');

  await advanceClock(page, 24 * 60 * 60_000);
  await expect(page.getByText('Choose a list')).toBeVisible();
  await page.goBack();
  await activity.click();
  await expect(checkIn.first()).toHaveAttribute('aria-pressed', 'true');
});

test('a note that was not sent is not lost by leaving the page', async ({ page }) => {
  await openEnglish(page);
  await chooseCategory(page, 'Praise');
  await page.getByLabel('Note').fill('You all helped');

  // The setting applies to praise only, and has to survive a change to another kind of action.
  await chooseCategory(page, 'FlexTime');
  await page.goBack();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await chooseCategory(page, 'Praise');
  await expect(page.getByLabel('Note')).toHaveValue('You all helped');
});

test.describe(() => {
  test.use({ viewport: { width: 390, height: 844 } });

  test('on a phone a teacher checks in one student on time and one tardy', async ({
    page,
    platform,
  }) => {
    const { registrations } = flexStore(platform.regions[0]!.schools[0]!);
    await openAs(page, TEACHER, '/tools/my-class');
    await chooseQuietStudy(page);
    await button(page, 'Done').click();

    const cardOf = (hash: string) => page.locator(`[data-hash="${hash}"]`);
    const absent = page.locator('[data-hash]').filter({
      has: button(page, 'Not checked in, details'),
    });
    await expect(absent).toHaveCount(2);
    const hashes = await absent.evaluateAll(cards => cards.map(card => card.dataset['hash']!));
    const [punctual, tardy] = [hashes[0]!, hashes[1]!];

    await cardOf(punctual).locator('> button').click();
    await button(page, 'Next').click();
    await chooseCategory(page, 'FlexTime');
    await button(page, 'Check in selected students').click();
    await expect(
      cardOf(punctual).getByRole('button', { name: 'Checked in, details' }),
    ).toBeVisible();

    await cardOf(tardy).locator('> button').click();
    await button(page, 'Next').click();
    await button(page, 'Check in as tardy').click();
    await cardOf(tardy).getByRole('button', { name: 'Checked in, details' }).click();
    await expect(page.getByRole('dialog')).toContainText('Tardy');

    const all = [...registrations.values()].flatMap(inPeriod => [...inPeriod.values()]);
    const isTardy = (hash: string) =>
      all.flatMap(one => (one.personHash === hash ? (one.checkin?.isTardy ?? []) : []));
    expect(isTardy(punctual)).toContain(false);
    expect(isTardy(tardy)).toContain(true);
  });
});
