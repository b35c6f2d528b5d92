import { expect } from '@playwright/test';
import { sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { advanceClock, openAnotherDevice, openAs, test, waitForPush } from './test.ts';

const TEACHER = 'clara.whitlock@mapleridge.example';
const STUDENT = 'mei.tanaka@mapleridge.example';

test('a pass given from the dashboard runs on that of the student until the teacher ends it', async ({
  page: teacher,
  browser,
  platform,
}) => {
  test.slow();
  const student = await openAnotherDevice(browser, platform);
  await openAs(student, STUDENT, '/tools');
  await expect(student.getByRole('heading', { name: 'Mei Tanaka' })).toBeVisible();
  await waitForPush(platform.regions[0]!.schools[0]!, 'mei-tanaka');

  await openAs(teacher, TEACHER, '/tools');
  await teacher.getByRole('button', { name: 'Hall pass', exact: true }).click();
  await teacher.getByRole('dialog').getByRole('button', { name: 'Restroom' }).click();
  await teacher.getByRole('button', { name: 'Choose people' }).click();
  const selector = teacher.getByRole('dialog');
  await selector.getByLabel('Name, ID or Email').fill('Mei Tanaka');
  await selector.getByRole('checkbox', { name: 'Select Mei Tanaka' }).click();
  await selector.getByRole('button', { name: 'Assign hall pass' }).click();
  await expect(teacher.getByText('Hall pass created')).toBeVisible();

  const pass = student.getByRole('button', { name: 'Restroom' });
  await expect(pass).toContainText(/\d\d:\d\d/);
  await advanceClock(student, 30 * 60_000);
  await expect(pass).toContainText(/\+\d\d:\d\d/);

  await teacher.goto('/hall-pass/dashboard');
  const row = teacher.getByRole('row', { name: 'Mei Tanaka' });
  await row.getByRole('button', { name: 'End', exact: true }).click();
  await teacher.getByRole('button', { name: 'End Pass' }).click();
  await expect(pass).toBeHidden();
  await student.context().close();
});

test('a starred action stays on the dashboard, and each leads to its screen', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/tools');
  const more = page.getByRole('button', { name: 'More actions' });
  const menu = page.getByRole('dialog', { name: 'More actions' });
  await more.click();
  await menu.getByRole('button', { name: 'Show "Manage points" on the dashboard' }).click();
  await menu.getByRole('button', { name: 'Kiosk mode', exact: true }).click();
  await expect(page.getByRole('dialog', { name: 'Kiosk Mode' })).toBeVisible();

  await page.reload();
  await page.getByRole('button', { name: 'Manage points' }).click();
  await expect(page).toHaveURL(/my-tools\(o:points-manager\)/);
  await expect(page.getByRole('dialog', { name: 'Manage points' })).toBeVisible();
  await page.keyboard.press('Escape');
  await more.click();
  await menu.getByRole('button', { name: 'Consequence', exact: true }).click();
  await expect(page.getByRole('radio', { name: 'Consequence' })).toBeChecked();
});

test('a teacher who may assign only consequences is offered them, and no praise', async ({
  page,
  platform,
}) => {
  sorlaSettings(platform.regions[0]!.schools[0]!).settings.PBIS_TEACHERS_TRACK = false;
  await openAs(page, TEACHER, '/tools');
  await page.getByRole('button', { name: 'More actions' }).click();
  const menu = page.getByRole('dialog', { name: 'More actions' });
  await expect(menu.getByRole('button', { name: 'Praise', exact: true })).toBeHidden();
  await menu.getByRole('button', { name: 'Consequence', exact: true }).click();
  await page.getByRole('button', { name: 'Lunch detention' }).click();
  await page.getByRole('button', { name: 'Choose people' }).click();
  const selector = page.getByRole('dialog');
  await selector.getByLabel('Name, ID or Email').fill('Mei Tanaka');
  await selector.getByRole('checkbox', { name: 'Select Mei Tanaka' }).click();
  await selector.getByRole('button', { name: 'Assign', exact: true }).click();
  await expect(page.getByText('Consequence successfully assigned!')).toBeVisible();
});

test('a school without a feed starts on the dashboard, where each card fails by itself @phone', async ({
  page,
  platform,
}) => {
  const { featureToggle } = sorlaSettings(platform.regions[0]!.schools[0]!);
  Object.assign(featureToggle, { communityEnabled: false, studentIdEnabled: false });
  await page.route(/GetStatsForStudent|GetMyRegistrations/, route => route.abort());
  await openAs(page, STUDENT, '/');
  await expect(page).toHaveURL('/tools/my-tools');
  await expect(page.getByText('Failed to load your stats')).toBeVisible();
  await expect(page.getByText('Failed to load your schedule')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'My Stickers' })).toContainText(/\(\d+\)/);
  await expect(page.getByRole('button', { name: 'Search' })).toHaveCount(0);

  await page.unrouteAll();
  const retry = (failed: string) =>
    page.getByRole('alert').filter({ hasText: failed }).getByRole('button').click();
  await retry('Failed to load your stats');
  await expect(page.getByText('Unregistered periods')).toBeVisible();
  await retry('Failed to load your schedule');
  await expect(page.getByRole('heading', { name: 'Schedule' })).toBeVisible();
});

test('parents have notifications, but no dashboard, and only read polls', async ({ page }) => {
  await openAs(page, 'karin.lindqvist@home.example', '/tools/my-tools');
  await expect(page).toHaveURL('/tools/notifications');
  await expect(page.getByRole('navigation', { name: 'Pages' })).toHaveText(
    'Notifications Preferences',
  );
  await page.goto('/home/polls');
  const poll = page.getByRole('article').filter({ hasText: 'new lunch menu' });
  await expect(poll).toContainText("Your role can't answer polls");
});

test('Back from a report shows the usage of the same period', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/tools');
  const period = page.getByRole('combobox', { name: 'Period' });
  await period.click();
  await page.getByRole('option', { name: 'Last 30 days' }).click();
  await page.getByRole('button', { name: /Points$/ }).click();
  await expect(page).toHaveURL(/points_history\?start_date=2026-04-12&end_date=2026-05-11$/);
  await page.goBack();
  await expect(period).toContainText('Last 30 days');
});
