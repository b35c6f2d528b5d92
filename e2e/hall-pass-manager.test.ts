import { type Page, expect } from '@playwright/test';
import { hallPasses } from '../apps/local-platform/src/hall-pass/hall-passes.ts';
import { issuePasses } from '../apps/local-platform/src/hall-pass/issue-passes.ts';
import { membershipLists } from '../apps/local-platform/src/membership-list/membership-lists.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { getSetting } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { create } from '@bufbuild/protobuf';
import { CreateHallPassRequestSchema } from '#generated/hall_pass';
import { openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const TEACHER = 'clara.whitlock@mapleridge.example';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const submit = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click();

/** The reasons for which a restroom pass for Mei is refused. */
function refusalsOfMei(school: School): number[] {
  const request = create(CreateHallPassRequestSchema, {
    hallPassTypeId: 1,
    personHashIssuedTo: ['mei-tanaka'],
  });
  const { errors } = issuePasses(school, school.people.get('clara-whitlock')!, request);
  return errors.map(({ errorCode }) => errorCode);
}

test('a new type is offered at once, and a limit survives the switch', async ({
  page,
  platform,
}) => {
  const { types } = hallPasses(platform.regions[0]!.schools[0]!);
  await openAs(page, OWNER, '/hall-pass/dashboard');
  await button(page, 'Assign hall pass').click();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Library' })).toBeVisible();
  await submit(page, 'Close');

  await page.getByRole('link', { name: 'Pass types' }).click();
  await button(page, 'Create pass type').click();
  await page.getByLabel('Hall pass name').fill('Counselor');
  await page.getByRole('switch', { name: 'Limit passes per student' }).click();
  await page.getByLabel('Daily limit').fill('2');
  await submit(page, 'Create');
  await page.getByRole('switch', { name: 'Counselor' }).click();
  await expect.poll(() => types.at(-1)).toMatchObject({ active: true, dailyPassLimit: 2 });
  expect(types.at(-1)!.manuallyEndPass).toBeUndefined();

  await page.getByRole('switch', { name: 'Main office' }).click();
  await expect.poll(() => types[3]!.active).toBe(false);
  expect(types[3]!.restriction!.roles).toContain('TEACHER');

  await page.getByRole('link', { name: 'Dashboard' }).click();
  await button(page, 'Assign hall pass').click();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Counselor' })).toBeVisible();
});

test('the toolbar stays in place when more tiles arrive than fit', async ({ page, platform }) => {
  for (const type of hallPasses(platform.regions[0]!.schools[0]!).types) type.active = true;
  let release = (): void => undefined;
  const released = new Promise<void>(resolve => (release = resolve));
  await page.route(/GetSorlaHallPassTypes$/i, route => released.then(() => route.continue()));
  await openAs(page, OWNER, '/hall-pass/dashboard');
  const topOfToolbar = async () => (await button(page, 'Assign hall pass').boundingBox())!.y;
  const top = await topOfToolbar();
  release();
  const next = button(page, 'Next');
  await next.click();
  await expect(next).toBeDisabled();
  expect(await topOfToolbar()).toBe(top);
});

test('a refused switch goes back', async ({ page, platform }) => {
  await openAs(page, OWNER, '/hall-pass/types');
  const library = page.getByRole('switch', { name: 'Library' });
  await expect(library).toBeChecked();
  const { people } = platform.regions[0]!.schools[0]!;
  people.set('helen-marchetti', { ...people.get('helen-marchetti')!, role: 'TEACHER' });
  await library.click();
  await expect(page.getByText('Error Updating Hall Pass type')).toBeVisible();
  await expect(library).toBeChecked();
});

test('a new group and a new blackout refuse passes, and the history shows it', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, OWNER, '/hall-pass/restrictions');
  await button(page, 'Create').click();
  await page.getByRole('menuitem', { name: 'Blackout schedule' }).click();
  await page.getByLabel('Schedule name').fill('Assembly');
  await submit(page, 'Delete');
  await expect(page.getByText('You must add at least 1 time slot')).toBeVisible();
  await submit(page, 'Create');
  await expect(page.getByText('You must select at least 1 day')).toBeVisible();
  await submit(page, 'Add time');
  await page.getByLabel('Start Time').fill('10:00');
  await page.getByRole('dialog').getByLabel('Tuesday').click();
  await submit(page, 'Create');
  await page.getByRole('switch', { name: 'Assembly' }).click();
  await expect(page.getByText('Schedule Saved')).toBeVisible();
  expect(refusalsOfMei(school)).toEqual([7]);

  const lists = membershipLists(school);
  const example = [...lists.values()].find(({ name }) => name === 'Lunch table')!;
  for (let id = 901; id < 921; id++) lists.set(id, { ...example, id, members: [] });
  await button(page, 'Create').click();
  await page.getByRole('menuitem', { name: 'No party group' }).click();
  await page.getByRole('dialog').getByLabel('Name').fill('Back row');
  await submit(page, 'Create');
  await expect(page.getByText('Successfully Created New List')).toBeVisible();
  await expect(page.getByRole('row', { name: 'Back row' })).toBeInViewport();
  const group = [...lists.values()].find(({ name }) => name === 'Back row')!;
  lists.set(group.id, { ...group, members: ['mei-tanaka', 'jonas-kowalczyk'] });
  expect(refusalsOfMei(school)).toEqual([2, 7]);

  await page.reload();
  await page.getByRole('row', { name: 'Back row' }).getByText('1', { exact: true }).click();
  await expect(page.getByRole('row', { name: 'Restricted' })).toContainText(['Mei']);
});

test("the note of a 40-second pass can be corrected, and a colleague's correction stays", async ({
  page,
  platform,
}) => {
  const [pass] = hallPasses(platform.regions[0]!.schools[0]!).passes;
  pass!.startDateTime!.seconds = 10 * 3600 + 11;
  pass!.endedTime!.seconds = 10 * 3600 + 51;
  await openAs(page, OWNER, '/hall-pass/reports/hall_pass_history');
  await page
    .getByRole('row', { name: 'Bellweather' })
    .first()
    .getByRole('button', { name: 'Edit' })
    .click();
  await page.getByLabel('Note (optional)').fill('Came straight back');
  pass!.endedTime!.seconds = 10 * 3600 + 56;
  await submit(page, 'Save');
  await expect(page.getByText('Record updated')).toBeVisible();
  expect(pass).toMatchObject({
    note: 'Came straight back',
    endedTime: { seconds: 10 * 3600 + 56 },
  });
});

test("the managers' list opens the settings, and a kiosk needs its disclaimer", async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const lists = membershipLists(school);
  const [any] = lists.values();
  lists.set(99, { ...any!, id: 99, listType: 'HALL_PASS_MANAGER', members: ['clara-whitlock'] });
  await openAs(page, TEACHER, '/hall-pass/settings');
  const kiosk = page.getByRole('switch', { name: 'Enable hall pass kiosk' });
  await kiosk.uncheck();
  await expect.poll(() => getSetting(school, 'PASS_HALLPASS_KIOSK')).toBe(false);
  await kiosk.click();
  await expect(button(page, 'Accept')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(kiosk).not.toBeChecked();
  expect(getSetting(school, 'PASS_HALLPASS_KIOSK')).toBe(false);

  await kiosk.click();
  await button(page, 'Accept').click();
  await expect(page.getByText('Hall pass kiosk activated')).toBeVisible();
  expect(getSetting(school, 'PASS_HALLPASS_KIOSK')).toBe(true);
});

test('scrolling over a setting does not change it', async ({ page }) => {
  await openAs(page, OWNER, '/hall-pass/settings');
  const minutes = page.getByRole('spinbutton').first();
  const value = await minutes.inputValue();
  await minutes.click();
  await minutes.evaluate(field => {
    field.addEventListener('wheel', () => setTimeout(() => (field.ariaBusy = 'false')));
  });
  await page.mouse.wheel(0, 100);
  await expect(minutes).toHaveAttribute('aria-busy', 'false');
  await expect(minutes).toHaveValue(value);
});

test('a teacher has only the dashboard', async ({ page }) => {
  await openAs(page, TEACHER, '/hall-pass/dashboard');
  await expect(page.getByRole('navigation', { name: 'Pages' }).getByRole('link')).toHaveText([
    'Dashboard',
  ]);
});
