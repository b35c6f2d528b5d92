import { type Route, expect } from '@playwright/test';
import { Permission } from '#domain/role/permission.ts';
import { getSetting } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { openAs, test } from './test.ts';

test('a change of school changes the pages and the way to them @phone', async ({
  page,
  isMobile,
}) => {
  const openColumn = async () => {
    if (!isMobile) return;
    // The second press of a double tap lands beside the drawer and must not close it.
    await page.getByRole('button', { name: 'More', exact: true }).evaluate(button => {
      (button as HTMLElement).click();
      document.querySelector<HTMLElement>('.cdk-overlay-backdrop')!.click();
    });
  };
  const changeTo = async (name: string) => {
    await openColumn();
    await page.getByRole('button', { name: 'Switch Sorla' }).click();
    await page.getByRole('dialog').getByRole('button', { name }).click();
    await expect(page.getByText(`Successfully switched to ${name}`)).toBeVisible();
  };
  await openAs(page, 'mira.solberg@mapleridge.example', '/hall-pass/dashboard');
  await page.getByRole('button', { name: 'Maple Ridge Middle School' }).click();
  await expect(page.getByRole('row', { name: 'Mateo Vargas' })).toBeVisible();

  await changeTo('Fairhollow High School');
  await expect(page.getByRole('row', { name: 'Mateo Vargas' })).toBeHidden();
  await expect(page.getByRole('link', { name: 'Hall Pass' })).toBeVisible();

  await changeTo('Fairhollow Teaching Days');
  await expect(page.getByText("You haven't posted anything yet")).toBeVisible();
  await expect(page.getByRole('link', { name: 'Hall Pass' })).toBeHidden();
});

test('switches that are still being saved stay in their school', async ({ page, platform }) => {
  await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass/settings');
  const held: Route[] = [];
  await page.route(/updateUserSorlaSettings$/i, route => void held.push(route), { times: 1 });
  for (const name of [/^Allow notes/, /^Allow Teachers to assign/, /^Allow Staff to assign/])
    await page.getByRole('switch', { name }).uncheck();
  const mayReload = () =>
    page.evaluate(() => dispatchEvent(new Event('beforeunload', { cancelable: true })));
  expect(await mayReload()).toBe(false);
  await page.getByRole('button', { name: 'Switch Sorla' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Fairhollow High School' }).click();

  await held[0]!.continue();
  await expect(page.getByText('Successfully switched to Fairhollow High School')).toBeVisible();
  expect(await mayReload()).toBe(true);
  const settingsOf = (name: string) => {
    const school = platform.regions[0]!.schools.find(one => one.seededName === name)!;
    const keys = ['PASS_ALLOW_NOTE', 'PASS_TEACHERS_GRANT', 'PASS_STAFF_GRANT'] as const;
    return keys.map(key => getSetting(school, key));
  };
  expect(settingsOf('Maple Ridge Middle School')).toEqual([false, false, false]);
  expect(settingsOf('Fairhollow High School')).toEqual([true, true, true]);
});

test('leaving the choice of a school does not leave the page behind', async ({ page }) => {
  await openAs(page, 'mira.solberg@mapleridge.example', '/hall-pass/dashboard');
  await page.getByRole('button', { name: 'Maple Ridge Middle School' }).click();
  await expect(page.getByRole('row', { name: 'Mateo Vargas' })).toBeVisible();
  await page.getByRole('button', { name: 'Switch Sorla' }).click();

  const held: Route[] = [];
  await page.route(/openSorla$/, route => void held.push(route));
  const choice = page.getByRole('dialog', { name: 'Switch Sorla' });
  await choice.getByRole('button', { name: 'Fairhollow High School' }).click();
  await expect.poll(() => held.length).toBe(1);
  await page.keyboard.press('Escape');
  await expect(choice).toBeVisible();
  await page.goBack();
  await expect(choice).toBeHidden();
  await held[0]!.continue();
  await expect(page.getByText('Successfully switched to Fairhollow High School')).toBeVisible();
  await expect(page.getByRole('row', { name: 'Mateo Vargas' })).toBeHidden();
});

test("a module's hint does not cover the next module", async ({ page }) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/home');
  await page.getByRole('button', { name: 'Collapse' }).click();
  await expect(page.getByRole('button', { name: 'Expand' })).toBeVisible();
  const first = page.getByRole('navigation', { name: 'Modules' }).getByRole('link').first();
  await first.hover();
  const hint = page.getByRole('tooltip');
  await expect(hint).toBeVisible();
  const [module, shown] = [await first.boundingBox(), await hint.boundingBox()];
  expect(shown!.x).toBeGreaterThanOrEqual(module!.x + module!.width);
});

test('a refused page leads to the first open one beside it', async ({ page, platform }) => {
  // Keeps the school's rosters, but removes its people and its lists.
  const { people } = platform.regions[0]!.schools[0]!;
  const oskar = [...people.values()].find(({ lastName }) => lastName === 'Brandt')!;
  const permissionOverrides = {
    [Permission.SORLA_ACCOUNT_MANAGE]: true,
    [Permission.USER_LIST_VIEW]: false,
  };
  people.set(oskar.hash, { ...oskar, permissionOverrides });

  await openAs(page, oskar.email, '/people');
  await expect(page).toHaveURL(/people\/rostering$/);
  await expect(page.getByRole('navigation', { name: 'Pages' })).toHaveText('Rostering');
});

test('an outdated link to an overlay ends on a page that says so', async ({ page }) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/home/feed(o:gone)');
  for (const link of ['/home/feed(modal:gone)', '/home/feed(o:gone/7)']) {
    await expect(page.getByRole('heading', { name: 'Page not found' })).toBeVisible();
    await expect(page.getByRole('link', { name: 'Hall Pass' })).toBeVisible();
    await page.goto(link);
  }
  await expect(page).toHaveURL('/not-found');
});

test('a super administrator finds any school by its name @phone', async ({ page, isMobile }) => {
  await openAs(page, 'robin.vale@mapleridge.example', '/hall-pass/dashboard');
  await expect(page).toHaveURL(/hall-pass/);
  if (isMobile) await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Switch Sorla' }).click();
  await page.getByRole('combobox', { name: 'Search all Sorlas' }).click();
  await page.getByRole('combobox', { name: 'Search', exact: true }).fill('fairhollow h');
  await page.getByRole('option', { name: 'Fairhollow High School' }).click();
  await expect(page.getByText('Successfully switched to Fairhollow High School')).toBeVisible();
});

test('a kiosk stays in the kiosk until somebody knows its PIN', async ({ page }) => {
  await openAs(page, 'hall.kiosk@mapleridge.example', '/hall-pass/dashboard');
  await expect(page.getByRole('heading', { name: 'Set up this kiosk' })).toBeVisible();
  await page.goto('/hall-pass/dashboard');
  await expect(page).toHaveURL(/\/kiosk$/);

  await page.getByRole('button', { name: 'Logout' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Kiosk PIN').fill('1111');
  await dialog.getByRole('button', { name: 'Logout' }).click();
  await expect(dialog.getByText('This is not the PIN of this kiosk')).toBeVisible();
  await dialog.getByLabel('Kiosk PIN').fill('246810');
  await dialog.getByRole('button', { name: 'Logout' }).click();
  await expect(page).toHaveURL(/\/landing\/kiosk-login$/);
});
