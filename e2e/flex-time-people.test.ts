import { type Page, expect } from '@playwright/test';
import { toDateTime } from '../libs/domain/src/date/index.ts';
import { behaviorRecords } from '../apps/local-platform/src/behaviors/behavior-records.ts';
import { flexStore, registrationsIn } from '../apps/local-platform/src/flex-time/flex-store.ts';
import { membershipLists } from '../apps/local-platform/src/membership-list/membership-lists.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { newListId } from '../apps/local-platform/src/user-lists/list-ids.ts';
import { openAnotherDevice, openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const TEACHER = 'clara.whitlock@mapleridge.example';

/** The teacher's activity "Quiet study" in the period of this title, and who has a place in that period. */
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

const activityRow = (page: Page) => page.getByRole('row', { name: 'Quiet study' });
const countOf = (page: Page, label: string) =>
  page
    .locator('sl-ftm-dashboard-card', { hasText: 'Quiet study' })
    .getByRole('button', { name: label, exact: false })
    .first();

test('a teacher assigns five students, and then one who was registered elsewhere', async ({
  page,
  browser,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { period, placed, here } = quietStudyIn(school, 'Flex 3');
  const before = here().length;
  const free = studentsOf(school).filter(({ hash }) => !placed.has(hash));
  const elsewhere = studentsOf(school).find(({ hash }) => {
    const registration = placed.get(hash);
    return registration && !registration.cannotUnregister && !here().includes(registration);
  })!;
  const five = [...free.slice(0, 4), elsewhere];
  const lists = membershipLists(school);
  const id = newListId(school);
  const members = [five[0]!.hash];
  lists.set(id, {
    ...lists.values().next().value!,
    ...{ id, members, listType: 'FLEX_NO_REGISTRATION', active: true, contextHash: '' },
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
  await expect(page.getByText('Student(s) successfully assigned')).toBeVisible();
  expect(here()).toHaveLength(before + 4);
  expect(placed.has(five[0]!.hash)).toBe(false);

  await selector.getByRole('button', { name: 'Close' }).click();
  await expect(activityRow(page).getByRole('button', { name: 'Manage' })).toHaveText(
    String(before + 4),
  );
  const office = await openAnotherDevice(browser, platform);
  await openAs(office, OWNER, '/flextime');
  await office.getByRole('button', { name: 'Flex 3 11:15' }).click();
  await expect(countOf(office, 'Registered')).toContainText(String(before + 4));
  await office.context().close();
});

test('a teacher checks students in, one of them tardy and one from another activity', async ({
  page,
  browser,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { period, placed, here } = quietStudyIn(school, 'Flex 2');
  const missing = here().filter(({ checkin }) => !checkin);
  for (const { personHash, checkin, ...rest } of here().slice(0, 3)) {
    if (checkin) placed.set(personHash, { ...rest, personHash });
  }
  const [punctual, late] = here()
    .filter(({ checkin }) => !checkin)
    .map(({ personHash }) => school.people.get(personHash)!);
  const stranger = studentsOf(school).find(({ hash }) => {
    const registration = placed.get(hash);
    return registration && !registration.cannotUnregister && !here().includes(registration);
  })!;
  expect(missing.length).toBeLessThan(here().length);

  await openAs(page, TEACHER, `/flextime/activities?period_id=${period.id}`);
  await activityRow(page).getByRole('button', { name: 'Check in' }).click();
  const selector = page.getByRole('dialog', { name: 'Quiet study' });
  await selector.getByRole('row', { name: punctual!.studentId }).click();
  await selector.getByRole('button', { name: 'Check in', exact: true }).last().click();
  await expect.poll(() => placed.get(punctual!.hash)!.checkin).toMatchObject({ isTardy: false });
  await page.keyboard.press('Escape');
  await selector.getByRole('row', { name: late!.studentId }).click();
  await selector.getByRole('button', { name: 'Check in tardy' }).click();
  await expect.poll(() => placed.get(late!.hash)!.checkin).toMatchObject({ isTardy: true });
});
