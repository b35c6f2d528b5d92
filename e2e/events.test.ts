import { type Page, expect } from '@playwright/test';
import { contentStore } from '../apps/local-platform/src/content/content-store.ts';
import { eventKind } from '../apps/local-platform/src/events/event-kind.ts';
import { openAs, seeBriefly, test } from './test.ts';

const [THEO, LEADER, TEACHER, MANAGER] = [
  'theo.lindqvist',
  'ingrid.halvorsen',
  'clara.whitlock',
  'ravi.menon',
].map(name => `${name}@mapleridge.example`) as [string, string, string, string];

/** Finds one person in the people selector and submits them. */
async function choose(page: Page, name: string, submit: string): Promise<void> {
  await page.getByLabel('Name, ID or Email').fill(name);
  await page.getByRole('row', { name }).click();
  await page.getByRole('button', { name: submit, exact: true }).last().click();
}

test('an answer in the feed shows on the event, and a refused one goes back', async ({
  page,
  platform,
}) => {
  await openAs(page, THEO, '/home/feed');
  const card = page.getByRole('article').filter({ hasText: 'School concert: strings' });
  // The answer shows before it is saved, and the platform must not refuse this one.
  const saved = page.waitForResponse(/checkInToEvent/i);
  await card.getByRole('radio', { name: 'Going' }).check();
  await expect(card).toContainText(/· \d+ going/);
  await saved;

  await card.getByRole('heading').click();
  const view = page.getByRole('dialog');
  await expect(view.getByRole('radio', { name: 'Going' })).toBeChecked();
  platform.switches.add('failure');
  await view.getByRole('radio', { name: "Can't go" }).click();
  await expect(page.getByText('Oops! There was an error')).toHaveCount(1);
  await expect(view.getByRole('radio', { name: 'Going' })).toBeChecked();
});

test('an open feed learns that an event was cancelled when somebody answers it', async ({
  page,
  platform,
}) => {
  await openAs(page, THEO, '/home/feed');
  const card = page.getByRole('article').filter({ hasText: 'School concert: strings' });
  const going = card.getByRole('radio', { name: 'Going' });
  await expect(going).toBeVisible();
  const school = platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;
  const event = [...contentStore(school).contents.values()]
    .filter(content => eventKind.is(content))
    .find(({ data }) => data.info.title.includes('School concert: strings'))!;
  event.data.info.cancelled = true;
  await going.click();
  await expect(page.getByText('trying to do that! This event was cancelled.')).toBeVisible();
  await expect(card).toContainText('Event Cancelled');
  await expect(card.getByRole('radio')).toHaveCount(0);
});

test('a student corrects a wrong code, and checks out again', async ({ page }) => {
  await openAs(page, THEO, '/home/feed(o:view/house-games)');
  await page.getByRole('button', { name: 'Check In' }).click();
  const code = page.getByRole('textbox', { name: 'Event code' });
  await code.fill('BADGER');
  await code.press('Enter');
  await expect(page.getByText('This is not the code of the event.')).toBeVisible();
  await code.fill('OTTER');
  await code.press('Enter');
  await expect(code).toBeHidden();
  await page.getByRole('button', { name: 'Check Out' }).click();
  await expect(page.getByRole('button', { name: 'Check Out' })).toBeHidden();
});

test('a student finds his invitations, answers one and sees the calendar of his events @phone', async ({
  page,
  isMobile,
}) => {
  await openAs(page, THEO, '/events/schedule/INVITED');
  const events = page.locator('sl-event-mini-card');
  await expect(events).toHaveText([/Track meet/, /Game night/]);
  await events.first().click();
  await page.getByRole('radio', { name: 'Going' }).check();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(events).toHaveText([/Game night/]);

  await page.getByRole('radio', { name: 'Calendar' }).check();
  await page.getByRole('combobox', { name: 'Quick Filter' }).click();
  await page.getByRole('option', { name: '- Going' }).click();
  await page.getByRole('button', { name: 'Next week' }).click();
  const shown = page.locator(isMobile ? '.agenda button' : '.week button');
  await expect(shown).toHaveText([/Track meet/, /Seedling sale/]);

  // The settings stay for the next visit.
  await page.reload();
  await expect(page.getByRole('combobox', { name: 'Quick Filter' })).toHaveText(/- Going/);
});

test('the settings change the calendar once they are applied', async ({ page }) => {
  await openAs(page, THEO, '/events');
  await expect(page.getByRole('heading', { name: 'May 10 - 16 2026' })).toBeVisible();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('radio', { name: 'Month' }).check();
  await page.getByText('Include Weekends').click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByRole('heading', { name: 'May 2026' })).toBeVisible();
  await expect(page.locator('.weekdays span')).toHaveText(['Mon', 'Tue', 'Wed', 'Thu', 'Fri']);

  await page.getByRole('link', { name: 'Wednesday, May 20' }).click();
  await expect(page.locator('sl-event-mini-card').first()).toContainText('Math help');

  // A chosen day comes first, also while the list shows past events.
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('radio', { name: 'Past events' }).check();
  await page.getByRole('button', { name: 'Apply' }).click();
  await page.getByRole('button', { name: 'Wednesday, May 6' }).click();
  await expect(page.locator('sl-event-mini-card').first()).toContainText('Jazz night');
});

test('a student leader invites a classmate and names a teacher as manager', async ({ page }) => {
  await openAs(page, LEADER, '/home/feed(o:view/game-night)');
  await page.getByRole('button', { name: /Invited/ }).click();
  await page.getByRole('button', { name: 'Invite', exact: true }).click();
  await choose(page, 'Kofi Mensah', 'Invite');
  await page.goto('/home/feed(o:view/event~people/managers/game-night)');
  await page.getByRole('button', { name: 'Add' }).click();
  await choose(page, 'Clara Whitlock', 'Add');
  await page.goto('/home/feed(o:view/event~people/invite-people/game-night)');
  await expect(page.locator('sl-person-list-element')).toHaveText([/Kofi/, /Leila/, /Theo/]);
});

test("the pages about an event's people lead back to it, and Back then closes it", async ({
  page,
}) => {
  await openAs(page, MANAGER, '/home/my-content');
  await page.getByRole('heading', { name: 'School dance' }).click();
  const event = page.getByRole('dialog', { name: 'View Content' });
  await event.getByRole('button', { name: 'Event managers' }).click();
  await page.getByRole('button', { name: 'School dance', exact: true }).click();
  await event.getByRole('button', { name: /Tickets/ }).click();
  const upload = page.getByRole('dialog', { name: 'Upload Advanced Ticket List' });
  for (const leave of [
    () => page.goBack(),
    () => upload.getByRole('button', { name: 'Back', exact: true }).click(),
  ]) {
    await page.getByRole('button', { name: 'Upload Advanced Ticket List' }).click();
    await expect(upload).toBeVisible();
    await leave();
    await expect(page.getByRole('dialog', { name: 'Tickets' })).toBeVisible();
  }
  await page.keyboard.press('Escape');
  await expect(event).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/home/my-content');
});

test('a student leader scans IDs at the door, though she sees none', async ({ page }) => {
  await openAs(page, LEADER, '/home/feed(o:view/game-night)');
  await page.getByRole('button', { name: 'Check in', exact: true }).click();
  await expect(page.getByRole('dialog', { name: /^Game night · \w+, May \d+$/ })).toBeVisible();
  await page.getByRole('button', { name: 'Barcode scanner' }).click();
  const field = page.getByLabel('Search by barcode');
  await field.fill('99999');
  await field.press('Enter');
  const unknown = page.getByRole('dialog', { name: 'Unable to find person with ID:' });
  await expect(unknown).toContainText('99999');
  await unknown.getByRole('button', { name: 'Scan Again' }).click();
  await expect(unknown).toBeHidden();
  const result = seeBriefly(page, 'Kofi Mensah');
  await field.fill('20102');
  await field.press('Enter');
  await result;
  await page.goto('/home/feed(o:view/game-night)');
  await expect(page.getByRole('button', { name: /1\s*Checked in/ })).toBeVisible();
});

test('a teacher does not reach the management of an event that is not hers', async ({ page }) => {
  await openAs(page, TEACHER, '/home/feed(o:view/event~people/tickets/game-night)');
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await expect(page).not.toHaveURL(/event~people/);
});

test('a manager adds tickets from a file and lets a holder in with one guest', async ({ page }) => {
  const upload = 'view/event~people/event-ticket-holder-upload/school-dance';
  await openAs(page, MANAGER, `/home/feed(o:${upload})`);
  await page
    .locator('input[type=file]')
    .setInputFiles('apps/local-platform/samples/tickets-with-two-bad-rows.csv');
  await expect(page.getByText('kofi.mensah@mapleridge.example')).toBeVisible();
  await page.getByRole('button', { name: 'Add tickets' }).click();
  await expect(page.getByText('3 rows added')).toBeVisible();
  await expect(page.getByText('Nobody has the ID "99999"')).toBeVisible();

  await page.goto('/home/feed(o:view/school-dance)');
  await page.getByRole('button', { name: 'Check in', exact: true }).click();
  await choose(page, 'Theo Lindqvist', 'Check in');
  await page.getByText('Karin Lindqvist').click();
  const confirmed = seeBriefly(page, 'Checked in');
  await page.getByRole('button', { name: 'Check in 2 people' }).click();
  await confirmed;
  const result = page.getByRole('dialog', { name: 'Theo Lindqvist' });
  await expect(result).toBeHidden();

  // His other guest comes later.
  await choose(page, 'Theo Lindqvist', 'Check in');
  await expect(result.getByRole('button', { name: 'Check in' })).toBeDisabled();
  await result.getByText('Per Lindqvist').click();
  await expect(result.getByRole('button', { name: 'Check in 1 person' })).toBeEnabled();
});
