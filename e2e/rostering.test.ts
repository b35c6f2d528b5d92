import { expect } from '@playwright/test';
import { sis } from '../apps/local-platform/src/rostering/sis.ts';
import { loseNextAnswer, openAs, test } from './test.ts';

const SAVED = 'Your SIS settings were successfully updated!';

test('the settings of the SIS are saved, refused and brought back', async ({ page, platform }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/rostering');
  const form = page.locator('form:visible');
  const url = form.getByLabel('URL');
  const save = form.getByRole('button', { name: 'Save' });
  const stored = () =>
    sis(platform.regions.find(({ country }) => country === 'USA')!.schools[0]!).methods.get(
      'ONE_ROSTER',
    );

  await url.fill('');
  await save.click();
  await expect(form.getByText('This is a required field')).toBeVisible();
  await url.fill('https://sis.example/v2');
  await save.click();
  await expect(page.getByText(SAVED)).toBeVisible();

  await page.route('**/SorlaManager/updateSIS', route => route.abort());
  await url.fill('https://sis.example/v3');
  await save.click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await expect(url).toHaveValue('https://sis.example/v3');
  expect(stored()).toMatchObject({ url: 'https://sis.example/v2', active: true });

  await page.unroute('**/SorlaManager/updateSIS');
  await save.click();
  await expect(page.getByText(SAVED)).toBeVisible();
  await expect.poll(stored).toMatchObject({ url: 'https://sis.example/v3', active: true });

  await form.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect.poll(stored).toBeUndefined();
  await form.getByRole('combobox', { name: 'SIS' }).click();
  await page.getByRole('option', { name: 'SKYWARD' }).click();
  for (const field of await form.getByRole('textbox').all()) await field.fill('new');
  await save.click();
  // The form doesn't show this one, so nobody could switch it on again.
  await expect.poll(stored).toMatchObject({ url: 'new', updateExisting: true });
});

test('an address that a colleague adds meanwhile stays after two saves', async ({
  page,
  platform,
}) => {
  const { methods } = sis(platform.regions.find(({ country }) => country === 'USA')!.schools[0]!);
  const stored = () => methods.get('ONE_ROSTER')!;
  const before = stored().notificationEmails;
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/rostering');
  const form = page.locator('form:visible');
  await form.getByRole('combobox', { name: /email/i }).click();
  await page.getByRole('combobox', { name: 'Search' }).fill('helen@sis.example');
  await page.keyboard.press('Enter');
  await page.locator('.cdk-overlay-transparent-backdrop').click({ position: { x: 9, y: 9 } });

  const notificationEmails = [...before, 'ravi@sis.example'];
  methods.set('ONE_ROSTER', { ...stored(), notificationEmails });
  for (const url of ['https://sis.example/v2', 'https://sis.example/v3']) {
    await form.getByLabel('URL').fill(url);
    await form.getByRole('button', { name: 'Save' }).click();
    await expect.poll(() => stored().url).toBe(url);
    await expect(form.getByRole('button', { name: 'Save' })).toBeEnabled();
  }
  expect(stored().notificationEmails).toEqual([...notificationEmails, 'helen@sis.example']);
});

test('nothing is left to discard once the settings are deleted after a lost answer', async ({
  page,
}) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/rostering');
  const form = page.locator('form:visible');
  await page.route('**/SorlaManager/updateSIS', route => route.abort());
  await form.getByLabel('URL').fill('https://sis.example/v2');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await loseNextAnswer(page, /deactivateAllRosteringMethods$/);
  await form.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(form.getByRole('button', { name: 'Delete' })).toBeDisabled();
  await page.getByRole('link', { name: 'User Lists' }).click();
  await expect(page).toHaveURL(/user-lists/);
});

test('rostering that was switched off without an answer shows as off', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/rostering');
  await loseNextAnswer(page, /deactivateAllRosteringMethods$/);
  const rostering = page.getByRole('switch', { name: 'Enable Automatic Rostering' });
  await rostering.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Disable' }).click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await expect(rostering).not.toBeChecked();
});

test('managers learn that only owners set up rostering', async ({ page }) => {
  let isRead = false;
  await page.route('**/SorlaManager/getSIS', route => ((isRead = true), route.continue()));
  await openAs(page, 'ravi.menon@mapleridge.example', '/people/rostering');
  await expect(page.getByText('You must be an owner in order to manage rostering')).toBeVisible();
  expect(isRead).toBe(false);
});

test('classes are synced for the terms and grades that were chosen', async ({ page, platform }) => {
  const { methods } = sis(platform.regions.find(({ country }) => country === 'USA')!.schools[0]!);
  methods.set('ONE_ROSTER', { ...methods.get('ONE_ROSTER')!, classListRostering: true });
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/rostering');
  const classes = page.getByRole('switch', { name: 'Sync class rosters' });
  const overlay = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Manage' }).click();
  await overlay.getByRole('button', { name: 'Cancel' }).click();
  await expect(classes).not.toBeChecked();

  await classes.click();
  const grade = overlay.getByRole('checkbox', { name: '7', exact: true });
  await expect(grade).toBeChecked();
  const starts = overlay.getByRole('button', { name: 'Starts' });
  await starts.click();
  await starts.click();
  await expect(overlay.getByRole('row').nth(1)).toContainText('Spring');
  await overlay.getByRole('checkbox', { name: 'Select all' }).first().click();
  await expect(grade).toBeDisabled();
  await overlay.getByRole('checkbox', { name: 'Fall' }).click();
  await grade.click();
  await overlay.getByRole('button', { name: 'Sync' }).click();
  await expect(page.getByText('Data will be synced during our nightly')).toBeVisible();

  const students = page.getByRole('switch', { name: 'Roster students' });
  await students.click();
  await expect(classes).toBeDisabled();
  await students.click();
  await expect(classes).not.toBeChecked();
  await expect(page.getByRole('switch', { name: 'Auto update' }).first()).not.toBeChecked();

  await page.getByRole('link', { name: 'User Lists' }).click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
});

test('the owner tests the connection and opens the files of a past sync @phone', async ({
  page,
  isMobile,
}) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/people/rostering');
  const overlay = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Test connection' }).click();
  await expect(overlay.getByText('SUCCESS')).toBeVisible();
  await page.keyboard.press('Escape');

  const run = page.locator('sl-pr-sis-unified-stats tbody tr').first();
  if (isMobile) await run.getByRole('button').first().click();
  await run.getByRole('button', { name: 'Details' }).click();
  const students = overlay.getByRole('row', { name: 'Students' });
  if (isMobile) await students.getByRole('button').first().click();
  const file = page
    .context()
    .waitForEvent('response', response => response.url().includes('students.csv'));
  await students.getByRole('button', { name: 'Files' }).click();
  expect((await file).status()).toBe(200);
});
