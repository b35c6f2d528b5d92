import { type Page, expect } from '@playwright/test';
import {
  type StoredRegistration,
  flexStore,
  registrationsIn,
} from '../apps/local-platform/src/flex-time/flex-store.ts';
import { membershipLists } from '../apps/local-platform/src/membership-list/membership-lists.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { newListId } from '../apps/local-platform/src/user-lists/list-ids.ts';
import { openAnotherDevice, openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const TEACHER = 'clara.whitlock@mapleridge.example';

/**
 * The teacher's activity "Quiet study" in the period with this title, and everybody registered in
 * that period.
 */
function quietStudyIn(school: School, title: string) {
  const { activities, instances, periods } = flexStore(school);
  const period = [...periods.values()].find(one => one.title === title)!;
  const instance = [...instances.values()].find(
    one => one.periodId === period.id && activities.get(one.activityId)!.name === 'Quiet study',
  )!;
  const placed = registrationsIn(school, period.id);
  const here = () => [...placed.values()].filter(one => one.instanceId === instance.id);
  return { period, placed, here };
}

const studentsOf = ({ people }: School) =>
  [...people.values()].filter(({ role, isArchived }) => role === 'STUDENT' && !isArchived);

/** A student who can still be moved to another activity. */
const registeredElsewhere = (
  school: School,
  placed: ReturnType<typeof registrationsIn>,
  here: readonly StoredRegistration[],
) =>
  studentsOf(school).find(({ hash }) => {
    const registration = placed.get(hash);
    return registration && !registration.cannotUnregister && !here.includes(registration);
  })!;

const activityRow = (page: Page) => page.getByRole('row', { name: 'Quiet study' });
test('a teacher assigns five students, and then one who was registered elsewhere', async ({
  page,
  browser,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { period, placed, here } = quietStudyIn(school, 'Flex 3');
  const before = here().length;
  const free = studentsOf(school).filter(({ hash }) => !placed.has(hash));
  const elsewhere = registeredElsewhere(school, placed, here());
  const five = [...free.slice(0, 4), elsewhere];
  const lists = membershipLists(school);
  const id = newListId(school);
  const members = [five[0]!.hash];
  lists.set(id, {
    ...lists.values().next().value!,
    id,
    members,
    listType: 'FLEX_NO_REGISTRATION',
    active: true,
    contextHash: '',
  });

  await openAs(page, TEACHER, `/flextime/activities?period_id=${period.id}`);
  await activityRow(page).getByRole('button', { name: 'Manage' }).click();
  const selector = page.getByRole('dialog', { name: 'Quiet study' });
  for (const { studentId } of five) {
    await selector.getByLabel('Name, ID or Email').fill(studentId);
    await selector.getByRole('row', { name: studentId }).click();
  }
  await expect(selector.getByText('5 selected')).toBeVisible();
  await selector.getByRole('button', { name: 'Assign', exact: true }).last().click();

  const summary = page.getByRole('dialog', { name: 'Assignment summary' });
  await expect(summary.getByText('2 people could not be Assigned')).toBeVisible();
  expect(here()).toHaveLength(before + 3);
  await summary.getByRole('row', { name: elsewhere.lastName }).getByRole('checkbox').click();
  await summary.getByRole('button', { name: 'Assign', exact: true }).click();
  await expect.poll(() => here().length).toBe(before + 4);
  await expect(page.getByText('Student(s) successfully assigned')).toBeVisible();
  expect(placed.has(five[0]!.hash)).toBe(false);

  await selector.getByRole('button', { name: 'Close' }).click();
  await expect(activityRow(page).getByRole('button', { name: 'Manage' })).toHaveText(
    String(before + 4),
  );
  const office = await openAnotherDevice(browser, platform);
  await openAs(office, OWNER, '/flextime');
  await office.getByRole('button', { name: 'Flex 3 11:15' }).click();
  const card = office.locator('sl-ftm-dashboard-card', { hasText: 'Quiet study' });
  await expect(card.getByRole('button', { name: 'Registered' })).toContainText(`${before + 4}`);
  await office.context().close();
});

test('a check-in shows in the counts of the dashboard and in the report behind them', async ({
  page,
  browser,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { period, placed, here } = quietStudyIn(school, 'Flex 2');
  for (const { checkin, ...registration } of here().slice(0, 2)) {
    placed.set(registration.personHash, registration);
  }
  const absent = here().filter(({ checkin }) => !checkin);
  const { studentId } = school.people.get(absent[0]!.personHash)!;

  await openAs(page, TEACHER, `/flextime/activities?period_id=${period.id}`);
  await activityRow(page).getByRole('button', { name: 'Check in' }).click();
  const selector = page.getByRole('dialog', { name: 'Quiet study' });
  const row = selector.getByRole('row', { name: studentId });
  await row.click();
  await selector.getByRole('button', { name: 'Check in', exact: true }).last().click();
  await expect(row.getByRole('cell', { name: 'In', exact: true })).toBeVisible();

  const office = await openAnotherDevice(browser, platform);
  await openAs(office, OWNER, '/flextime');
  await office.getByRole('button', { name: 'Flex 2 9:55' }).click();
  const card = office.locator('sl-ftm-dashboard-card', { hasText: 'Quiet study' });
  const checkedIn = here().length - absent.length + 1;
  await expect(card.getByRole('button', { name: 'Not checked in' })).toContainText(
    `${absent.length - 1}`,
  );
  await card.getByRole('button', { name: /^Checked in/ }).click();
  await expect(office.getByRole('row').filter({ hasText: 'Quiet study' }).first()).toBeVisible();
  await expect(office.getByRole('table')).toHaveAttribute('aria-rowcount', `${checkedIn + 1}`);
  await office.context().close();
});

test('the office assigns some unregistered students, and sends the others to their homerooms', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { placed } = quietStudyIn(school, 'Flex 3');
  const before = placed.size;
  await openAs(page, OWNER, '/flextime');
  const card = page.locator('sl-ftm-dashboard-card', { hasText: 'Flex 3' });
  await card.getByRole('button', { name: 'Not registered' }).click();

  for (const index of [1, 2]) await page.getByRole('row').nth(index).getByRole('checkbox').click();
  await expect(page.getByText('2 selected')).toBeVisible();
  const assignToDebate = async () => {
    await page.getByRole('button', { name: 'Assign', exact: true }).first().click();
    await page.getByRole('radio', { name: 'Debate' }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Assign' }).click();
  };
  await page.route(/validateAssignment/i, route => route.abort());
  await assignToDebate();
  await expect(page.getByText('There is no connection')).toBeVisible();
  await page.unroute(/validateAssignment/i);
  await expect(page.getByText('2 selected')).toBeVisible();
  await assignToDebate();
  await expect(page.getByText('Student(s) successfully assigned')).toBeVisible();
  expect(placed.size).toBe(before + 2);

  await expect(page.getByText('2 selected')).toBeHidden();
  await page.getByRole('checkbox', { name: 'Select all' }).click();
  await page.getByRole('button', { name: 'Register to homeroom teacher' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Register' }).click();
  await expect.poll(() => placed.size).toBeGreaterThan(before + 50);
});

test('after the deadline a teacher can only check in', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  const { period } = quietStudyIn(school, 'Flex 2');
  period.teacherRegistrationDeadline = { ...period.date!, seconds: 1 };
  await openAs(page, TEACHER, `/flextime/activities?period_id=${period.id}`);
  await expect(
    page.getByText('Registration past deadline: Changes are now disabled'),
  ).toBeVisible();
  await expect(activityRow(page).getByRole('button', { name: 'Manage' })).toBeDisabled();
  await activityRow(page).getByRole('button', { name: 'Check in' }).click();
  const selector = page.getByRole('dialog', { name: 'Quiet study' });
  await expect(selector.getByRole('button', { name: 'Assign' })).toBeDisabled();
  await expect(
    selector.getByRole('button', { name: 'Check in', exact: true }).first(),
  ).toBeEnabled();
});
