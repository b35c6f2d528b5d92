import { type Page, expect } from '@playwright/test';
import { outbox } from '../apps/local-platform/src/outbox.ts';
import { accounts } from '../apps/local-platform/src/session/accounts.ts';
import { userLists } from '../apps/local-platform/src/user-lists/user-lists.ts';
import { personFiles } from '../apps/local-platform/src/people/person-files.ts';
import { loseNextAnswer, openAs, test } from './test.ts';

const owner = 'helen.marchetti@mapleridge.example';

async function choose(page: Page, field: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

test('the office finds people and adds and invites one, whose ID number must be free', async ({
  page,
  platform,
}) => {
  await openAs(page, owner, '/people');
  const search = page.getByPlaceholder('Search by name or ID');
  await search.fill('20533');
  await expect(page.getByRole('row', { name: 'Theo' })).toBeVisible();
  await expect(page.getByRole('row', { name: 'Abbott' })).toHaveCount(0);
  await search.fill('');

  await page.getByRole('button', { name: 'Add person' }).click();
  const form = page.getByRole('dialog');
  await expect(form).toBeVisible();
  await form.getByLabel('First name').fill('Wilma');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Form invalid. Cannot save person')).toBeVisible();
  await form.getByLabel('Last name').fill('Zuckmayer');
  await choose(page, 'Role', 'Student');
  await choose(page, 'Grade', '7');
  await form.getByLabel('ID number').fill('20533');
  await form.getByRole('button', { name: 'Save' }).click();
  // The form keeps what was typed.
  await expect(form.getByText('This ID number belongs to another person')).toBeVisible();
  await form.getByLabel('ID number').fill('29999');
  // Saves before the check whether the address is free has finished.
  await form.getByLabel('Email', { exact: true }).fill('Wilma@mapleridge.example');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Person added successfully!')).toBeVisible();
  await expect(form).toBeHidden();
  await page.getByRole('button', { name: 'Send invite' }).click();
  await expect(page.getByText('Invite sent')).toBeVisible();
  expect(outbox(platform.regions[0]!)[0]!.to).toBe('wilma@mapleridge.example');

  await search.fill('zuckm');
  await page.getByRole('link', { name: 'Wilma', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Wilma Zuckmayer' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'wilma@mapleridge.example' })).toBeVisible();
});

test('the office learns why it cannot set the password of somebody with two schools', async ({
  page,
}) => {
  await openAs(page, 'grace.thornbury@fairhollow.example', '/people');
  await page.getByPlaceholder('Search by name or ID').fill('Solberg');
  await page.getByRole('button', { name: 'Edit Mira Solberg' }).click();
  const form = page.getByRole('dialog');
  await form.getByRole('button', { name: 'Change Password' }).click();
  await form.getByLabel('Password', { exact: true }).fill('Another-Pass-1');
  await form.locator('sl-password').getByRole('button', { name: 'Save' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Change password' }).click();
  await expect(page.getByText('only they can change their password')).toBeVisible();
});

test("a district's owner makes a teacher the manager of a school", async ({ page, platform }) => {
  await openAs(page, 'vincent.amari@ridgeline.example', '/people');
  await page.getByPlaceholder('Search by name or ID').fill('Farid Nielsen');
  await page.getByRole('button', { name: 'Edit Farid Nielsen' }).click();
  const form = page.getByRole('dialog');
  await expect(form.getByLabel('First name')).toHaveValue('Farid');
  await choose(page, 'Role', 'School Manager');
  await form.getByRole('button', { name: 'Save' }).last().click();
  await expect(page.getByText('Person updated!')).toBeVisible();
  const { schools } = platform.regions.find(({ country }) => country === 'USA')!;
  const roles = schools.flatMap(({ people }) => people.get('farid-nielsen')?.role ?? []);
  expect(roles).toEqual(['SCHOOL_MANAGER']);
});

test('the office edits and archives a person @phone', async ({ page, platform, isMobile }) => {
  await openAs(page, owner, '/people');
  await page.getByPlaceholder('Search by name or ID').fill('20533');
  const form = page.getByRole('dialog');
  // On phones a row is a card, which stays unfolded.
  if (isMobile) await page.getByRole('button', { name: 'Show all of Theo Lindqvist' }).click();
  await page.getByRole('button', { name: 'Edit Theo Lindqvist' }).click();
  await form.getByLabel('First name').fill('Teo');
  // A password that was typed is saved with the form, once it is confirmed.
  await form.getByRole('button', { name: 'Change Password' }).click();
  await form.getByLabel('Password', { exact: true }).fill('birch-2024');
  await form.getByRole('button', { name: 'Save' }).last().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Change password' }).click();
  await expect(page.getByText('Person updated!')).toBeVisible();
  expect(accounts(platform.regions[0]!).accountOf('theo-lindqvist').password).toBe('birch-2024');

  await page.getByRole('button', { name: 'Edit Teo Lindqvist' }).click();
  await form.getByRole('button', { name: 'Archive' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Archive' }).click();
  await expect(page.getByText('person archived successfully')).toBeVisible();
  await expect(page.getByRole('row', { name: 'Lindqvist' })).toHaveCount(0);
});

test('filters narrow the table, and a failed search says so @phone', async ({
  page,
  platform,
  isMobile,
}) => {
  await openAs(page, owner, '/people');
  if (isMobile) {
    await page.getByRole('button', { name: 'Filters' }).click();
    const sheet = page.getByRole('dialog', { name: 'Filters' });
    for (const name of ['Role', 'Student Leader', 'Done', 'Apply filters'])
      await sheet.getByText(name, { exact: true }).click();
  } else {
    await choose(page, 'Role', 'Student Leader');
  }
  await expect(page.locator('sl-paginator')).toContainText('24 results');
  await page.getByText('Unregistered').click();
  await expect(page.getByText('People not found')).toBeVisible();

  platform.close();
  await page.getByText('All people').click();
  await expect(page.getByText('Failed to fetch people')).toBeVisible();
});

test('unsaved changes are not lost by accident', async ({ page }) => {
  await openAs(page, owner, '/people');
  await page.getByRole('button', { name: 'Add person' }).click();
  await page.getByLabel('First name').fill('Wilma');
  await page.keyboard.press('Escape');
  await page
    .getByRole('alertdialog', { name: 'not saved' })
    .getByRole('button', { name: 'Cancel' })
    .click();
  await expect(page.getByLabel('First name')).toHaveValue('Wilma');
});

test("a wrong parent's address is removed though the answer to its addition was lost", async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const addresses = () =>
    personFiles(school).fileOf(school.people.get('theo-lindqvist')!).parentEmail;
  const before = [...addresses()];
  await openAs(page, owner, '/people(o:people/update/theo-lindqvist)');
  const form = page.getByRole('dialog').first();
  await form.getByRole('combobox', { name: /parent.*email/i }).click();
  await page.getByRole('combobox', { name: 'Search' }).fill('stranger@home.example');
  await page.keyboard.press('Enter');
  await page.locator('.cdk-overlay-transparent-backdrop').click({ position: { x: 9, y: 9 } });
  await loseNextAnswer(page, /updatePeople$/);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  expect(addresses()).toEqual([...before, 'stranger@home.example']);

  await form.getByRole('button', { name: 'stranger@home.example' }).click();
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Person updated!')).toBeVisible();
  expect(addresses()).toEqual(before);
});

test('a permission that could not be read or saved is not shown as if it had been', async ({
  page,
}) => {
  const lose = (call: string) => page.route(`**/${call}`, route => route.abort(), { times: 1 });
  await lose('GetPermissionOverrides');
  await openAs(page, owner, '/people(o:people/update/ravi-menon)');
  const form = page.getByRole('dialog');
  await expect(form.getByText('The permissions could not be loaded')).toBeVisible();
  await expect(form.getByRole('radio')).toHaveCount(0);
  await form.getByRole('button', { name: 'Try again' }).click();

  await form.getByRole('radio', { name: 'Disabled' }).click();
  await expect(form.getByRole('radio', { name: 'Enabled' })).toBeEnabled();
  await lose('SetPermissionOverride');
  await form.getByRole('radio', { name: 'Enabled' }).click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await expect(form.getByRole('radio', { name: 'Disabled' })).toBeChecked();
});

test('of 20,000 people only a page is fetched', async ({ page, platform }) => {
  const { people } = platform.regions[0]!.schools[0]!;
  const theo = people.get('theo-lindqvist')!;
  while (people.size < 20_000) {
    const hash = `n${people.size}`;
    people.set(hash, { ...theo, hash, firstName: `Zz${people.size}`, email: '', studentId: hash });
  }
  const sizes: Promise<number>[] = [];
  page.on('response', answer => {
    if (answer.url().endsWith('GetPeopleForSelector'))
      sizes.push(answer.body().then(body => body.length));
  });
  await openAs(page, owner, '/people');
  await expect(page.getByText('1–100 of 20,000')).toBeVisible();
  await page.getByRole('button', { name: 'First Name' }).click();
  await expect(page.getByRole('row').nth(1)).toContainText('Ada');
  await page.getByRole('button', { name: 'Last page' }).click();
  await expect(page.getByRole('row').nth(1)).toContainText('Zz19900');
  await page.getByPlaceholder('Search by name or ID').fill('n19999');
  await expect(page.getByRole('row').nth(1)).toContainText('Zz19999');
  expect(Math.max(...(await Promise.all(sizes)))).toBeLessThan(50_000);
});

test('the person form keeps an unconfirmed address, and a refusal can be handled by keyboard', async ({
  page,
}) => {
  await openAs(page, owner, '/people(o:people/update/theo-lindqvist)');
  const form = page.getByRole('dialog').first();
  const parents = form.getByRole('combobox', { name: /parent.*email/i });
  await parents.focus();
  await page.keyboard.type('mum@example.com');
  await expect(page.getByRole('combobox', { name: 'Search' })).toHaveValue('mum@example.com');
  await page.locator('.cdk-overlay-transparent-backdrop').click({ position: { x: 9, y: 9 } });
  await expect(parents).toContainText('mum@example.com');

  const id = form.getByLabel('ID number');
  await id.fill('19931');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(id).toBeFocused();
  await expect(id).toHaveAccessibleDescription('This ID number belongs to another person');

  await form.getByRole('button', { name: 'Close' }).press('Tab');
  await expect(page.getByRole('button', { name: 'Okay' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(form.getByRole('button', { name: 'Close' })).toBeFocused();
});

test('selected people are added to a list', async ({ page, platform }) => {
  await openAs(page, owner, '/people');
  for (const name of ['eli.abbott@', 'ines.abbott@'])
    await page.getByRole('row', { name }).getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Add to list' }).click();
  const add = page.getByRole('dialog').getByRole('button', { name: 'Add', exact: true });
  await expect(add).toBeDisabled();
  await choose(page, 'User list', 'Chess club');
  await add.click();
  await expect(page.getByText('2 people added to Chess club')).toBeVisible();
  const list = userLists(platform.regions[0]!.schools[0]!).find(one => one.title === 'Chess club');
  expect(list!.memberHashes).toEqual(expect.arrayContaining(['eli-abbott', 'ines-abbott']));
});

test('invites are sent once, and only a person whose invite failed stays selected', async ({
  page,
  platform,
}) => {
  const region = platform.regions[0]!;
  const { people } = region.schools[0]!;
  const mails = outbox(region);
  const earlier = mails.length;
  const [eli, ines] = ['eli-abbott', 'ines-abbott'].map(hash => people.get(hash)!);
  for (const person of [eli!, ines!]) people.set(person.hash, { ...person, isRegistered: false });

  await openAs(page, owner, '/people');
  for (const person of [eli!, ines!]) {
    await page.getByRole('row', { name: person.email }).getByRole('checkbox').check();
  }
  let isPressedTwice = false;
  await page.route('**/resendPinEmail', async route => {
    await expect.poll(() => isPressedTwice).toBe(true);
    await (route.request().postDataBuffer()?.includes(ines!.hash)
      ? route.abort()
      : route.continue());
  });
  const send = page.getByRole('button', { name: 'Send invite' });
  await send.click();
  await send.click({ force: true });
  isPressedTwice = true;
  await expect(page.getByText('1 of 2 invites may not have been sent.')).toBeVisible();
  await expect(page.getByText('1 selected')).toBeVisible();

  await page.unroute('**/resendPinEmail');
  await send.click();
  await expect(page.getByText('1 invite sent')).toBeVisible();
  expect(mails.slice(0, -earlier).map(({ to }) => to)).toEqual([ines!.email, eli!.email]);

  people.set(eli!.hash, { ...eli!, isRegistered: false, isInactive: true });
  for (const person of [eli!, ines!]) {
    await page.getByRole('row', { name: person.email }).getByRole('checkbox').check();
  }
  await send.click();
  const refusal = '1 of 2 invites was not sent: this person has registered, or is inactive.';
  await expect(page.getByText(refusal)).toBeVisible();
});

test('people stay selected while a search hides them, and the question names all', async ({
  page,
  platform,
}) => {
  await openAs(page, 'ravi.menon@mapleridge.example', '/people');
  await expect(page.getByRole('radio', { name: /All people [1-9]/ })).toBeVisible();
  const select = (name: string) => page.getByRole('row', { name }).getByRole('checkbox').check();
  await page.getByRole('checkbox', { name: 'Select all' }).check();
  await expect(page.getByText('100 selected, all on this page')).toBeVisible();
  await page.getByRole('button', { name: 'Clear selection' }).click();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(0);

  const first = page.getByRole('row', { name: 'eli.abbott@' });
  const place = await first.boundingBox();
  await select('eli.abbott@');
  await expect(page.getByText('1 selected')).toBeVisible();
  expect(await first.boundingBox()).toEqual(place);
  await select('ines.abbott@');
  await page.getByPlaceholder('Search by name or ID').fill('20533');
  await expect(page.getByText('2 selected, 2 not shown')).toBeVisible();
  await select('Theo');
  await page.getByPlaceholder('Search by name or ID').fill('Marchetti');
  await select('Helen');
  const archive = page.getByRole('toolbar').getByRole('button', { name: 'Archive' });
  await archive.click();
  await expect(page.getByText('You may not archive Helen Marchetti.')).toBeVisible();
  await archive.click();
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('archive 3 people');
  await expect(question).toContainText('Eli Abbott, Ines Abbott, Theo Lindqvist');

  const { people } = platform.regions[0]!.schools[0]!;
  people.delete('ines-abbott');
  await question.getByRole('button', { name: 'Archive' }).click();
  await expect(
    page.getByText('Nobody was archived. Ines Abbott can no longer be found.'),
  ).toBeVisible();
  await archive.click();
  await expect(question).toContainText('Eli Abbott, Theo Lindqvist');
  await question.getByRole('button', { name: 'Archive' }).click();
  await expect(page.getByText('Archiving complete')).toBeVisible();
  const archived = [...people.values()].filter(one => one.isArchived);
  expect(archived.map(one => one.hash)).toEqual(
    expect.arrayContaining(['eli-abbott', 'theo-lindqvist']),
  );
});
