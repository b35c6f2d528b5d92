import { type Page, expect } from '@playwright/test';
import { redeemablePoints } from '../apps/local-platform/src/points/redemptions.ts';
import { allTeams } from '../apps/local-platform/src/points/teams.ts';
import { getSetting, sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { openAnotherDevice, openAs, test, waitForPush } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const TEACHER = 'clara.whitlock@mapleridge.example';
const AMARA = 'amara-okonkwo';

const schoolOf = ({ regions }: Platform) =>
  regions.flatMap(({ schools }) => schools).find(({ people }) => people.has(AMARA))!;
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const reportRows = (page: Page) => page.locator('tr[aria-rowindex]');

async function choose(page: Page, select: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: select }).click();
  await page.getByRole('option', { name: option }).click();
}

async function pick(page: Page, names: readonly string[], action: string): Promise<void> {
  const selector = page.getByRole('dialog').filter({ has: page.getByLabel('Name, ID or Email') });
  for (const name of names) {
    await selector.getByLabel('Name, ID or Email').fill(name);
    await selector.getByRole('checkbox', { name: `Select ${name}` }).click();
  }
  await selector.getByRole('button', { name: action, exact: true }).click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await selector.getByRole('button', { name: 'Close' }).click();
}

test('a teacher gives points, the student is celebrated, and a manager archives them', async ({
  page,
  browser,
  platform,
}) => {
  // Three people sign in.
  test.slow();
  const school = schoolOf(platform);
  const before = redeemablePoints(school, AMARA);
  const student = await openAnotherDevice(browser, platform);
  await openAs(student, school.people.get(AMARA)!.email, '/');
  await waitForPush(school, AMARA);

  await openAs(page, TEACHER, '/about(o:points-manager)');
  await page.getByRole('region', { name: 'INDIVIDUALS' }).getByText('Add Points').click();
  await page.getByRole('spinbutton', { name: 'Points' }).fill('-25');
  await page.getByLabel('Reason').fill('Set up the <stage>');
  await button(page, 'Choose people').click();
  await expect(page.getByText('Enter a whole number')).toBeVisible();
  await expect(page.getByText('You must select a category')).toBeVisible();
  await page.getByRole('spinbutton', { name: 'Points' }).fill('25');
  await choose(page, 'Category', 'Citizenship');
  await button(page, 'Choose people').click();
  await Promise.all([
    pick(page, ['Amara Okonkwo', 'Theo Lindqvist'], 'Add Points'),
    student.getByText('Set up the <stage>').waitFor(),
  ]);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(redeemablePoints(school, AMARA)).toBe(before + 25);
  await student.context().close();

  const manager = await openAnotherDevice(browser, platform);
  await openAs(manager, OWNER, '/points-manager/reports/points_history?start_date=2026-05-12');
  const entry = reportRows(manager)
    .filter({ hasText: 'Amara Okonkwo' })
    .filter({ hasText: 'stage' });
  await entry.getByRole('button', { name: 'Summary' }).click();
  await expect(manager).toHaveURL(/points_summary/);
  await expect(reportRows(manager)).toHaveText([/Amara Okonkwo/]);
  await manager.reload();
  await expect(reportRows(manager)).toHaveText([/Amara Okonkwo/]);
  await manager.goBack();
  await expect(reportRows(manager).filter({ hasText: 'Theo Lindqvist' })).not.toHaveCount(0);
  await manager.goForward();
  await reportRows(manager).getByRole('button', { name: 'History' }).click();
  await entry.getByRole('button', { name: 'Archive' }).click();
  await manager.getByRole('alertdialog').getByRole('button', { name: 'Archive' }).click();
  await expect(entry).toBeHidden();
  expect(redeemablePoints(school, AMARA)).toBe(before);
  await manager.context().close();
});

test('an owner creates a team, fills and renames it, gives it points and deletes it', async ({
  page,
  platform,
}) => {
  await openAs(page, OWNER, '/points-manager');
  await button(page, 'Create team').click();
  await page.getByLabel('Team name').fill('Lynx');
  await button(page, 'Create').click();
  await page.getByRole('row', { name: 'Lynx' }).getByRole('button', { name: 'Edit' }).click();
  const editor = page.getByRole('dialog', { name: 'Edit Team' });
  await editor.getByLabel('Team name').fill('Lynxes');
  await editor.getByRole('button', { name: 'Add', exact: true }).click();
  await pick(page, ['Amara Okonkwo'], 'Add');
  await button(page, 'Save').click();
  const row = page.getByRole('row', { name: 'Lynxes' });
  await expect(row).toContainText('Manage (1)');

  await page.goto(
    '/points-manager/reports/points_team_summary(o:points-manager)?start_date=2026-05-12',
  );
  await page.getByRole('region', { name: 'TEAMS' }).getByText('Add Points').click();
  await choose(page, 'Select a Team', 'Lynxes');
  await page.getByRole('spinbutton', { name: 'Points' }).fill('300');
  await page.getByLabel('Reason').fill('Relay');
  await choose(page, 'Category', 'Athletics');
  await button(page, 'Add Points').dblclick();
  await expect(page.getByText('Success! Points added')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.reload();
  await expect(reportRows(page).first()).toHaveText(/Lynxes.*300/);

  await page.getByRole('link', { name: 'Teams' }).click();
  await row.getByRole('button', { name: 'Edit' }).click();
  const remove = async () => {
    await editor.getByRole('button', { name: 'Delete' }).click();
    await page.getByText('delete this school team?').waitFor();
    await button(page, 'Delete').last().click();
  };
  await editor.getByLabel('Team name').waitFor();
  platform.switches.add('failure');
  await remove();
  await expect(page.getByText('Failed to delete school team')).toBeVisible();
  platform.switches.clear();
  await button(page, 'Okay').click();
  await remove();
  await expect(page.getByText('Successfully deleted school team')).toBeVisible();
  await expect(row).toBeHidden();
  expect(allTeams(schoolOf(platform))).toHaveLength(5);
});

test('an owner creates and edits a reward, and a failed switch moves back @phone', async ({
  page,
  platform,
}) => {
  await openAs(page, OWNER, '/points-manager/rewards');
  await button(page, 'Create reward').click();
  await page.getByLabel('Reward name').fill('Extra recess');
  await page.getByLabel('Point cost').fill('30');
  await button(page, 'Create').click();
  await expect(page.getByRole('rowheader').first()).toHaveText('Extra recess');

  await button(page, 'Edit Extra recess').click();
  await page.getByLabel('Unique ID').fill('RW-001');
  await button(page, 'Save').click();
  await expect(page.getByText('Another reward has this unique ID')).toBeVisible();
  await page.getByLabel('Unique ID').fill('RECESS');
  await page.getByLabel('Unique ID').press('Enter');
  await expect(page.getByText('Successfully saved reward details')).toBeVisible();

  const active = page.getByRole('switch', { name: 'Active: Extra recess' });
  platform.switches.add('failure');
  await active.click();
  await expect(page.getByText('Failed to update reward status')).toBeVisible();
  await expect(active).toBeChecked();
  platform.switches.clear();
  await button(page, 'Try again').click();
  await expect(page.getByText('Successfully set Extra recess to inactive')).toBeVisible();
});

test('turning rewards off turns off who may redeem them', async ({ page, platform }) => {
  await openAs(page, OWNER, '/points-manager/settings');
  const rewards = page.getByRole('switch', { name: 'Enable rewards' });
  const teachers = page.getByRole('switch', { name: 'Allow Teachers to redeem points' });
  await expect(teachers).toBeChecked();
  await rewards.click();
  await expect(teachers).toBeHidden();
  await expect.poll(() => getSetting(schoolOf(platform), 'PM_TEACHERS_REWARDS')).toBe(false);
  await rewards.click();
  await expect(teachers).not.toBeChecked();
});

test('a teacher sells two of a reward after a failed checkout, and both reports show them', async ({
  page,
  browser,
  platform,
}) => {
  // Two people sign in.
  test.slow();
  const school = schoolOf(platform);
  const before = redeemablePoints(school, AMARA);
  // No page of a production build opens this selector yet, so the test restores it as a reload
  // would.
  await page.addInitScript(() =>
    sessionStorage.setItem('people-selector-points-reward-redeem', '{"data":{}}'),
  );
  await openAs(page, TEACHER, '/about(modal:people-selector/points-reward/redeem)');
  await page.getByLabel('Name, ID or Email').fill('Amara Okonkwo');
  await page.getByLabel('Select Amara Okonkwo').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Redeem', exact: true }).click();
  for (const reward of ['School pencil', 'School pencil', 'School hoodie']) {
    await choose(page, 'Add to cart', reward);
  }
  await expect(page.getByText("You don't have enough points!")).toBeVisible();
  await expect(button(page, 'Checkout')).toBeDisabled();
  await button(page, 'Remove School hoodie').click();

  platform.switches.add('failure');
  await button(page, 'Checkout').click();
  await expect(page.getByText('Failed to get Redeemable points')).toBeVisible();
  platform.switches.clear();
  await button(page, 'Try again').click();
  await button(page, 'Checkout').dblclick();
  await expect(page.getByText("You've redeemed 20 points for Amara Okonkwo")).toBeVisible();
  expect(redeemablePoints(school, AMARA)).toBe(before - 20);

  const manager = await openAnotherDevice(browser, platform);
  await openAs(manager, OWNER, '/points-manager/reports/points_redeemed?start_date=2026-05-12');
  const pencils = reportRows(manager).filter({ hasText: 'School pencil' });
  await expect(pencils.filter({ hasText: 'Amara Okonkwo' })).toHaveCount(2);
  await choose(manager, 'Report Type', 'Rewards Redeemed');
  await expect(pencils).toHaveText([/RW-001\s*2/]);
  await manager.context().close();
});

test('a student follows their points, the leaderboard and the rewards @phone', async ({ page }) => {
  await page.route(/GetProfilePointsSummary/, route => route.abort());
  await openAs(page, 'theo.lindqvist@mapleridge.example', '/tools/points');
  await expect(page).toHaveURL('/tools/points/leaderboard');
  await expect(page.getByRole('listitem').filter({ hasText: 'points' }).first()).toBeVisible();
  const failure = page.getByRole('alert').filter({ hasText: 'Failed to load the points' });
  await page.unrouteAll();
  await failure.getByRole('button').click();
  await expect(page.getByRole('definition').filter({ hasText: /\d pts/ })).toHaveCount(2);

  const pages = page.getByRole('radiogroup', { name: 'Points pages' });
  await pages.getByText('Rewards').click();
  await expect(page.getByText('Homework pass')).toBeVisible();
  await pages.getByText('My Points').click();
  await expect(page.getByText('2025/2026')).toBeVisible();
  await page.goBack();
  await expect(pages.getByRole('radio', { name: 'Rewards' })).toBeChecked();
});

test('points open with the own history where there is no leaderboard', async ({
  page,
  platform,
}) => {
  const { settings } = sorlaSettings(schoolOf(platform));
  Object.assign(settings, { FEATURE_TRACKING_PUBLIC_LEADERBOARD: false, PM_REWARDS_STORE: false });
  await openAs(page, 'theo.lindqvist@mapleridge.example', '/tools/points');
  await expect(page).toHaveURL('/tools/points/your-points');
  await expect(page.getByRole('radio')).toHaveCount(1);
  await expect(page.getByText('Total Points')).toBeVisible();
  await expect(page.getByText('Redeemable')).toBeHidden();
});
