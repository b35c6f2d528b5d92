import { type Page, expect } from '@playwright/test';
import { checkins } from '../apps/local-platform/src/checkin/checkins.ts';
import { saveReason } from '../apps/local-platform/src/checkin/reasons.ts';
import { flexStore } from '../apps/local-platform/src/flex-time/flex-store.ts';
import { studentCounts } from '../apps/local-platform/src/stats/counters.ts';
import { installCamera } from './install-camera.ts';
import { openAs, test } from './test.ts';

const STUDENT = 'amara.okonkwo@mapleridge.example';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a student follows the figures, and registers for an activity of today', async ({
  page,
  platform,
}) => {
  await openAs(page, STUDENT, '/tools');
  const figure = (name: string) => page.getByRole('button', { name: new RegExp(`\\d+ ${name}`) });
  const numberOf = async (name: string) =>
    Number((await figure(name).innerText()).replaceAll(/\D/g, ''));

  const [active, overdue] = [
    await numberOf('Active consequences'),
    await numberOf('Overdue consequences'),
  ];
  expect([active, overdue].every(count => count > 0)).toBe(true);
  await figure('Overdue consequences').click();
  const open = page.getByRole('region', { name: 'Active Consequences' });
  await expect(open.getByRole('button')).toHaveCount(active + overdue);
  await expect(open.getByRole('button', { name: 'Overdue' })).toHaveCount(overdue);
  await page.getByRole('radio', { name: 'Consequences' }).check();
  await page.getByRole('button', { name: 'Escalated' }).first().click();
  await expect(page.getByRole('alertdialog')).toContainText('Lunch detention');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close' }).last().click();

  await page.getByRole('link', { name: 'Dashboard' }).click();
  const unregistered = await numberOf('Unregistered periods');
  await figure('Unregistered periods').click();
  await page.getByRole('radio', { name: 'Unregistered' }).check();
  const periods = page.getByRole('article');
  await expect(periods).toHaveCount(unregistered);

  await periods.first().getByRole('button', { name: 'Register For Activity' }).click();
  const school = platform.regions[0]!.schools[0]!;
  const { activities, registrations } = flexStore(school);
  const debate = [...activities.values()].find(({ name }) => name === 'Debate')!;
  const search = page.getByLabel('Search by Activity');
  await search.fill('deb');
  await page.getByRole('radio', { name: 'Debate' }).check();
  // Other students take the last seats meanwhile.
  const { registrationLimit } = debate;
  debate.registrationLimit = 1;
  await page.getByRole('dialog').getByRole('button', { name: 'Register' }).click();
  await expect(page.getByText('This activity has no seats left')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Debate Full' })).toBeDisabled();
  await expect(page.getByRole('radio')).toHaveCount(1);
  debate.registrationLimit = registrationLimit;
  await search.clear();
  await page.getByRole('radio', { name: 'Quiet study' }).check();
  await page.getByRole('dialog').getByRole('button', { name: 'Register' }).click();
  await expect(page.getByText('You have been registered to Quiet study')).toBeVisible();
  await expect(periods).toHaveCount(unregistered - 1);
  // The pressed button is gone with its period.
  await expect(page.getByRole('main')).toBeFocused();

  await page.getByRole('radio', { name: 'Registered', exact: true }).check();
  await button(page, 'Quiet study Registered').first().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Change' }).click();
  await page.getByRole('radio', { name: 'Debate' }).check();
  await page.getByRole('dialog').getByRole('button', { name: 'Register' }).click();
  await expect(page.getByText('You have been registered to Debate')).toBeVisible();
  await expect(periods.getByRole('heading').and(page.locator(':focus'))).toBeVisible();

  await page.getByRole('link', { name: 'Dashboard' }).click();
  await expect(button(page, 'View: Debate')).toBeVisible();
  await expect(figure('Unregistered periods')).toContainText(`${unregistered - 1}`);

  // A teacher withdraws it while the student has no connection.
  await page.context().setOffline(true);
  for (const people of registrations.values()) people.delete('amara-okonkwo');
  const { unregisteredPeriodCount } = studentCounts(school, school.people.get('amara-okonkwo')!);
  expect(unregisteredPeriodCount).not.toBe(unregistered - 1);
  await page.context().setOffline(false);
  await expect(figure('Unregistered periods')).toContainText(`${unregisteredPeriodCount}`);
});

test('a registration that failed without a connection can be tried again', async ({ page }) => {
  await openAs(page, STUDENT, '/tools/flextime?periods=unregistered');
  await button(page, 'Register For Activity').first().click();
  await page.getByRole('radio', { name: 'Quiet study' }).check();
  await page.context().setOffline(true);
  await page.getByRole('dialog').getByRole('button', { name: 'Register' }).click();
  const message = page.getByText('There was a problem registering for this activity');
  await expect(message).toBeVisible();
  await expect(page.getByText('Unable to fetch your schedule')).toBeVisible();

  await page.context().setOffline(false);
  await expect(page.getByText('Unable to fetch your schedule')).toBeHidden();
  await button(page, 'Try again').click();
  await expect(page.getByText('You have been registered to Quiet study')).toBeVisible();
});

test('a profile whose pages fail shows nothing of the person before', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/profile/amara-okonkwo');
  for (const [tab, call, shown, failed] of [
    ['behaviours', 'GetStudentToolsBehaviors', 'After-school detention', 'loading your behaviors'],
    ['flextime', 'GetMyRegistrations', 'Registered Periods', 'Unable to fetch your schedule'],
    ['points/your-points', 'GetProfilePointsSummary', 'Total Points', 'Failed to load the points'],
    ['dashboard', 'GetStatsForStudent', 'Redeemable points', 'Failed to load your stats'],
  ] as const) {
    const open = (hash: string) =>
      page.evaluate(path => {
        history.pushState(null, '', path);
        dispatchEvent(new PopStateEvent('popstate'));
      }, `/people/profile/${hash}/${tab}`);
    await open('amara-okonkwo');
    await expect(page.getByText(shown).first()).toBeVisible();
    await page.route(new RegExp(call), route => route.abort());
    await open('mei-tanaka');
    await expect(page.getByRole('heading', { name: 'Mei Tanaka' })).toBeVisible();
    await expect(page.getByRole('alert')).toContainText(failed);
    await expect(page.getByText(shown)).toHaveCount(0);
    await page.unrouteAll();
  }

  // Teachers don't have this page.
  await page.goto('/people/profile/clara-whitlock/behaviours');
  await expect(page).toHaveURL('/people/profile/clara-whitlock/dashboard');
  await expect(page.getByRole('link', { name: 'FlexTime' })).toHaveCount(1);
});

test('a student checks in and out by scanning, and reads why a code is refused', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const add = (name: string, rules: object) =>
    JSON.stringify({
      type: 'CHECKIN_REASON',
      data: { reasonId: saveReason(school, { name, icon: 'media', active: true, ...rules }).id },
    });
  const studio = add('Studio', { selfCheckIn: true, allowCheckout: true });
  const office = add('Office', { selfCheckIn: false });
  const show = await installCamera(page);
  await openAs(page, STUDENT, '/tools');

  const message = page.getByRole('alertdialog');
  async function scan(code: string, direction: 'Self check in' | 'Self Check Out'): Promise<void> {
    await show(code);
    await button(page, 'Self check in').click();
    await message.getByRole('button', { name: direction }).click();
    await button(page, 'Confirm').click();
  }
  await scan(studio, 'Self check in');
  await expect
    .poll(() => [...checkins(school).byId.values()].at(-1))
    .toMatchObject({ personHash: 'amara-okonkwo', byHash: 'amara-okonkwo' });
  await scan(studio, 'Self Check Out');
  await expect(message).toContainText('Successfully checked out');
  await scan(office, 'Self check in');
  await expect(message).toContainText('You cannot check yourself in or out for this reason.');
});
