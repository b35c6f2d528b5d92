import { readFileSync } from 'node:fs';
import { read, utils, write } from '@e965/xlsx';
import { type Locator, type Page, expect } from '@playwright/test';
import { openAs, test } from './test.ts';

const owner = 'helen.marchetti@mapleridge.example';
const TWO_BAD_ROWS = 'apps/local-platform/samples/people-with-two-bad-rows.csv';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function choose(page: Page, field: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

async function download(page: Page, button: Locator): Promise<string[][]> {
  const [file] = await Promise.all([page.waitForEvent('download'), button.click()]);
  expect(file.suggestedFilename()).toMatch(/^\d{4}-\d\d-\d\d-sorla-upload-errors\./);
  const { Sheets } = read(readFileSync(await file.path()), { raw: true });
  return utils.sheet_to_json(Object.values(Sheets)[0]!, { header: 1, raw: false, defval: '' });
}

test.use({ timezoneId: 'Pacific/Auckland' });

test('a list with two bad rows is imported, and they come back with their errors', async ({
  page,
  platform,
}) => {
  const [titles, , , priya, odile] = readFileSync(TWO_BAD_ROWS, 'utf8')
    .split('\n')
    .map(line => line.split(','));
  await openAs(page, owner, '/people');
  await press(page, 'Import list');
  await page.getByLabel('Upload or drag').setInputFiles(TWO_BAD_ROWS);
  await expect(page.getByText('Showing 5 of 6 rows')).toBeVisible();
  await choose(page, 'Default role', 'Student');

  // The client finds one fault by itself.
  await press(page, 'Import');
  await expect(page.getByRole('button', { name: 'Row 4: Invalid email' })).toBeVisible();
  expect(await download(page, page.getByRole('button', { name: 'Download csv' }))).toEqual([
    [...titles!, 'Errors'],
    [...priya!, 'Invalid email'],
  ]);
  await press(page, 'Remove Rows');

  // After a lost connection, everything is still there.
  await page.route('**/syncPeopleBulk', route => route.abort(), { times: 1 });
  await press(page, 'Import');
  await expect(page.getByText('There was an error processing your file: ')).toBeVisible();
  await press(page, 'Try again');

  // Only the backend can find the other fault.
  await press(page, 'Import');
  await expect(page.getByText('Row 5: This email address belongs to another person')).toBeVisible();
  await press(page, 'Open People');
  await expect(page.getByText('The rows with errors are not downloaded')).toBeVisible();
  await press(page, 'Cancel');
  expect(await download(page, page.getByRole('button', { name: '(download)' }))).toEqual([
    ['Student ID', '', 'First name', 'Last name', 'Email', 'Grade', 'Birth date', 'Errors'],
    [...priya!, 'Invalid email'],
    [...odile!, 'This email address belongs to another person'],
  ]);
  await expect(page.getByText('have no invitation yet')).toBeVisible();
  await press(page, 'Open People');
  await expect(page.getByRole('radio', { name: /^Unregistered/ })).toBeChecked();

  await page.getByPlaceholder('Search by name or ID').fill('00124');
  await expect(page.getByRole('row', { name: 'Zuckmayer' })).toBeVisible();
  const people = platform.regions.flatMap(({ schools }) => [...schools[0]!.people.values()]);
  expect(people.find(({ studentId }) => studentId === '123456789012')).toMatchObject({
    firstName: 'Émile',
    grade: '7',
    birthdate: new Date(2013, 10, 30),
  });
});

test("a class list from another system finds the student who has lost his number's zeros", async ({
  page,
  platform,
}) => {
  await openAs(page, 'grace.thornbury@fairhollow.example', '/people');
  await press(page, 'Import list');
  await page
    .getByLabel('Upload or drag')
    .setInputFiles('apps/local-platform/samples/people-from-another-system.xls');
  await expect(page.getByText('Showing 2 of 2 rows')).toBeVisible();
  await page.getByRole('combobox', { name: 'Default role' }).click();
  // Only districts have school managers.
  await expect(page.getByRole('option', { name: 'School Manager' })).toHaveCount(0);
  await page.getByRole('option', { name: 'Student', exact: true }).click();
  await choose(page, 'What to do with people', 'Update fields if they already exist');
  await press(page, 'Import');
  await expect(page.getByText('Select them in "People" and press "Send invite"')).toBeVisible();

  const { people } = platform.regions
    .flatMap(({ schools }) => schools)
    .find(school => school.people.has('owen-park'))!;
  const named = (name: string) =>
    [...people.values()].filter(one => `${one.firstName} ${one.lastName}` === name);
  expect(named('Owen Park')).toMatchObject([{ studentId: '00123', grade: '11' }]);
  expect(named('Lucía Núñez')).toMatchObject([{ studentId: '00130', grade: '9' }]);
  await press(page, 'Open People');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page).toHaveURL('/people');
});

test('a school manager corrects a row, and archives those who are missing after a look at them', async ({
  page,
  platform,
}) => {
  const { people } = platform.regions
    .flatMap(({ schools }) => schools)
    .find(school => school.people.has('bettina-krause'))!;
  const bettina = people.get('bettina-krause')!;
  const [missing, mistyped, ...others] = [...people.values()].filter(
    ({ role, parentGroup }) => role === 'TEACHER' && parentGroup![0] === bettina.parentGroup![0],
  );
  const rows = [['Email'], ...others.map(({ email }) => [email]), ['no address']];
  const buffer = write(utils.book_new(utils.aoa_to_sheet(rows)), { type: 'buffer' }) as Buffer;

  await openAs(page, bettina.email, '/people');
  await page.getByRole('link', { name: 'Overview' }).click();
  await press(page, 'Add people');
  await press(page, 'Add Multiple People');
  await page
    .getByLabel('Upload or drag')
    .setInputFiles({ name: 'teachers.xlsx', mimeType: 'application/octet-stream', buffer });
  await press(page, 'Resolve (1)');
  await page.getByRole('button', { name: 'Invalid email' }).click();
  await page.getByRole('textbox', { name: 'Email' }).fill(mistyped!.email);
  await choose(page, 'Default role', 'Teacher');

  const archiveOption = page.getByRole('checkbox', { name: 'Archive existing users' });
  await archiveOption.click();
  await press(page, 'Cancel');
  await expect(archiveOption).not.toBeChecked();
  await archiveOption.click();
  await press(page, 'Confirm');
  await expect(page.getByText('Send PIN emails')).toHaveCount(0);
  await press(page, 'Import');

  await press(page, 'Review users to be archived');
  await expect(page.getByRole('dialog').getByRole('listitem')).toContainText([missing!.email]);
  const archived = () => [...people.values()].filter(one => one.isArchived).map(one => one.hash);
  expect(archived()).toEqual([]);
  await press(page, 'Archive Users');
  await expect(page.getByText('1 user was archived.')).toBeVisible();
  expect(archived()).toEqual([missing!.hash]);
});

test("a district's overview shows one school, and counts all who would be invited again", async ({
  page,
  platform,
}) => {
  const { people } = platform.regions
    .flatMap(({ schools }) => schools)
    .find(school => school.people.has('harriet-doyle'))!;
  const newcomer = [...people.values()].find(
    ({ role, parentGroup }) => role === 'TEACHER' && parentGroup![0] === 'ridgeline-middle',
  )!;
  people.set(newcomer.hash, { ...newcomer, isRegistered: false });
  const invited = [...people.values()].filter(({ isRegistered }) => !isRegistered);
  const inMiddle = invited.filter(({ parentGroup }) => parentGroup![0] === 'ridgeline-middle');

  await openAs(page, people.get('harriet-doyle')!.email, '/people/overview');
  const pending = page.getByRole('button', { name: 'Pending invites' });
  await pending.click();
  await page.getByRole('button', { name: 'Registered', exact: true }).click();
  await choose(page, 'Select a school', 'Ridgeline Middle');
  await expect(pending).toHaveAccessibleName(`${inMiddle.length} Pending invites`);
  await page.getByPlaceholder('Search by name or ID').fill(newcomer.email);
  await page.locator('sl-table-stream-scroller').scrollIntoViewIfNeeded();
  await expect(page.locator('sl-table-stream-scroller sl-avatar')).toHaveCount(1);
  await expect(page.getByText('No more results')).toBeVisible();
  await choose(page, 'Select a school', 'Ridgeline High');
  await expect(page.getByText('No results')).toBeVisible();

  await press(page, 'Resend Invites');
  await expect(page.getByText(`${invited.length} people will receive the invite`)).toBeVisible();
  await press(page, 'Proceed');
  await expect(page.getByText('Success!')).toBeVisible();
});
