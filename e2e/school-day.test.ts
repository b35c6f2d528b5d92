import { type Page, expect } from '@playwright/test';
import { boardEntries, rankPeople } from '../apps/local-platform/src/points/leaderboards.ts';
import { recordPoints } from '../apps/local-platform/src/points/ledger.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { advanceClock, openAnotherDevice, openAs, test, waitForPush } from './test.ts';

// She has been late twice this month. The third time leads to a detention.
const NINA = 'nina-watanabe';
const ONE_HOUR = 60 * 60 * 1000;
const ONE_DAY = 24 * ONE_HOUR;

const emailOf = (hash: string) => `${hash.replace('-', '.')}@mapleridge.example`;
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text });

/**
 * Gives the student as many points as the leader of the month has, and returns the leader's name.
 */
function reachTheTop(school: School, hash: string): string {
  const board = rankPeople(school, school.people.get(hash)!, boardEntries(school, 'month'));
  const own = board.find(({ person }) => person.hash === hash)?.points ?? 0;
  const { name, points } = board[0]!;
  recordPoints(school, {
    personHash: hash,
    type: 'CUSTOM',
    points: points - own,
    reason: 'Book fair',
  });
  return name;
}

async function closeNotices(page: Page, ...texts: string[]): Promise<void> {
  // The upper notice hides the others from `getByRole`.
  const notices = page.locator('[role=alertdialog]');
  await expect(notices).toHaveCount(texts.length);
  for (const text of texts) await expect(notices.filter({ hasText: text })).toHaveCount(1);
  for (let left = texts.length; left > 0; left--) {
    await notices.last().getByRole('button', { name: 'Close' }).last().click();
    await expect(notices).toHaveCount(left - 1);
  }
}

async function assignToNina(teacher: Page, action: string): Promise<void> {
  await button(teacher, /^Nina Watanabe/).click();
  await teacher.getByRole('combobox', { name: 'Search actions' }).click();
  await teacher.keyboard.type(action);
  await teacher.getByRole('option', { name: action }).click();
  await button(teacher, 'Assign selected students').click();
}

test('a late student meets the kiosk, a detention, a pass and a praise, and all reports agree', async ({
  page: office,
  browser,
  platform,
}) => {
  test.slow();
  const school = platform.regions[0]!.schools[0]!;
  const leader = reachTheTop(school, NINA);
  const kiosk = await openAnotherDevice(browser, platform);
  const student = await openAnotherDevice(browser, platform);
  const teacher = await openAnotherDevice(browser, platform);
  await Promise.all([
    openAs(office, emailOf('helen-marchetti'), '/hall-pass/dashboard'),
    openAs(kiosk, emailOf('hall-kiosk'), '/kiosk'),
    openAs(student, emailOf(NINA), '/tools'),
    openAs(teacher, emailOf('clara-whitlock'), '/tools'),
  ]);
  await waitForPush(school, NINA);
  await expect(button(student, /^0 Active consequences/)).toBeVisible();

  await button(kiosk, 'Check in').click();
  await button(kiosk, 'Late arrival').click();
  await button(kiosk, 'Enter kiosk mode').click();
  await expect(kiosk.getByLabel('ID number')).toBeFocused();
  await kiosk.keyboard.type(`${school.people.get(NINA)!.studentId}\n`);
  await expect(kiosk.getByRole('heading', { name: 'Checked in' })).toBeVisible();
  await kiosk.context().close();
  await closeNotices(student, 'Guidance', 'Lunch detention');
  await expect(button(student, /^1 Active consequences/)).toBeVisible();

  // The kiosk has sent her to her locker.
  await button(teacher, 'View in My Class: English 6').click();
  const inClass = teacher.locator(`[data-hash="${NINA}"]`);
  await inClass.getByRole('button', { name: 'End hall pass' }).click();
  await expect(inClass.getByRole('button', { name: 'End hall pass' })).toBeHidden();
  await assignToNina(teacher, 'Restroom');
  await expect(inClass).toContainText('Active');
  await student.getByRole('link', { name: 'View ID' }).first().click();
  await expect(student.locator('sl-view-id-hallpass')).toContainText('Restroom');
  await student.keyboard.press('Escape');
  const passes = office.getByRole('row', { name: 'Nina Watanabe' });
  await expect(passes.filter({ hasText: 'Restroom' })).toContainText('Active');

  await student.getByRole('link', { name: 'Points' }).click();
  const first = student.locator('sl-points-leaderboard').getByRole('listitem').first();
  await expect(first).toContainText(leader);
  await assignToNina(teacher, 'Leadership');
  await expect(teacher.getByText('Praise assigned')).toBeVisible();
  await closeNotices(student, 'Leadership');
  await expect(first).toContainText('Nina Watanabe');

  const rows = office.locator('tr[aria-rowindex]').filter({ hasText: 'Nina Watanabe' });
  const totals = student.locator('sl-tools-points dl').first();
  for (const [since, shown] of [
    ['2000-01-01', totals],
    ['2026-05-01', first],
  ] as const) {
    await office.goto(`/points-manager/reports/points_history?start_date=${since}`);
    await rows.first().getByRole('button', { name: 'Summary' }).click();
    const total = await rows.locator('[data-label="Total points"]').innerText();
    await expect(shown).toContainText(new RegExp(`(?<!\\d)${total} ?(pts|points)`));
  }
  await Promise.all([student.context().close(), teacher.context().close()]);

  // The usage figures end with the previous day.
  await advanceClock(office, ONE_DAY);
  for (const [figure, reported] of [
    ['Hall Passes', 'Restroom'],
    ['Check ins', 'Late arrival'],
    ['Behaviors', 'Leadership'],
  ] as const) {
    await office.goto('/tools');
    const tile = button(office, new RegExp(`${figure}$`));
    const [count] = /[\d,]+/.exec(await tile.innerText())!;
    await tile.click();
    await expect(office.locator('sl-paginator').first()).toContainText(`${count} results`);
    await expect(rows.first()).toContainText(reported);
  }
  await office.goto('/pbis/reports/pbis_cons_history');
  await expect(rows).toContainText(/Not completed.*Lunch detention.*Tardy Policy/s);
});

test('a post in a group is commented on, reported, kept and counted', async ({
  page: author,
  browser,
  platform,
}) => {
  test.slow();
  const reader = await openAnotherDevice(browser, platform);
  const office = await openAnotherDevice(browser, platform);
  const group = '/groups/view/garden-club/feed';
  const today = '/sorla-manager/reports?start_date=2026-05-12&end_date=2026-05-12';
  await Promise.all([
    openAs(author, emailOf('amara-okonkwo'), group),
    openAs(reader, emailOf('theo-lindqvist'), '/groups'),
    openAs(office, emailOf('helen-marchetti'), today),
  ]);
  const posts = button(office, /Posts$/);
  const before = parseInt(await posts.innerText());
  await office.getByRole('link', { name: 'My Tools' }).first().click();
  await office.getByRole('link', { name: 'Notifications' }).click();

  await button(author, 'Add to group').click();
  await author.getByRole('menuitem', { name: 'Post', exact: true }).click();
  const composer = author.getByRole('dialog');
  const headline = composer.getByRole('textbox', { name: 'Headline' });
  await expect(headline).toHaveAttribute('contenteditable', 'true');
  await headline.fill('The beans are up');
  await composer.getByRole('button', { name: 'Preview', exact: true }).click();
  await expect(author.getByRole('heading', { name: 'Preview', exact: true })).toBeVisible();
  await composer.getByRole('button', { name: 'Publish', exact: true }).first().click();
  await expect(card(author, 'The beans are up')).toBeVisible();

  await reader.getByRole('link', { name: 'Garden Club' }).click();
  await card(reader, 'The beans are up').getByRole('heading').click();
  const view = reader.getByRole('dialog', { name: 'View Content' });
  await view.locator('sl-comment-input [contenteditable=true]').pressSequentially('Already?');
  await button(reader, 'Post').click();
  await expect(view.locator('sl-comment-view')).toContainText('Already?');
  await view.getByRole('button', { name: 'Options', exact: true }).first().click();
  await reader
    .getByRole('dialog', { name: 'Actions' })
    .getByText('Report', { exact: true })
    .click();
  await reader.getByRole('radio', { name: 'abusive' }).check();
  await button(reader, 'Send Report').click();

  await office.getByText('Content was reported').first().click();
  const reported = office.getByRole('dialog', { name: 'View Content' });
  await expect(reported).toContainText('Already?');
  await reported.getByRole('button', { name: 'Options', exact: true }).first().click();
  await office.getByRole('dialog', { name: 'Actions' }).getByText('Keep & Resolve').click();
  await office.goto('/moderation/sorla');
  await office.getByRole('radio', { name: /^Resolved/ }).check();
  await expect(card(office, 'The beans are up')).toContainText(
    /Resolved by: Helen Marchetti.*Reported by: Theo Lindqvist/s,
  );

  await office.goto(today);
  await expect(posts).toContainText(`${before + 1}`);
  await author.reload();
  await expect(card(author, 'The beans are up')).toContainText('1');
  await Promise.all([reader.context().close(), office.context().close()]);
});

test('pages left open show the present lesson and day', async ({
  page: office,
  browser,
  platform,
}) => {
  const student = await openAnotherDevice(browser, platform);
  await openAs(student, emailOf('theo-lindqvist'), '/tools/flextime');
  const schedule = student.locator('sl-st-flex-time');
  await expect(schedule).toContainText('Tue May 12');
  await student.getByRole('link', { name: 'View ID' }).click();
  const lesson = student.locator('sl-view-id-schedule');
  await expect(lesson).toContainText('English 7');

  await openAs(office, emailOf('helen-marchetti'), '/flextime');
  await expect(office.getByRole('heading', { name: 'Periods' })).toContainText('May 12');

  await advanceClock(student, 2.5 * ONE_HOUR);
  await expect(lesson).toContainText('Math 7');
  await student.keyboard.press('Escape');

  await advanceClock(student, ONE_DAY);
  await office.clock.fastForward(ONE_DAY + 2.5 * ONE_HOUR);
  await expect(schedule).toContainText('Wed May 20');
  await expect(schedule).not.toContainText('Tue May 12');
  await expect(office.getByRole('heading', { name: 'Periods' })).toContainText('May 13');
  await student.context().close();
});
