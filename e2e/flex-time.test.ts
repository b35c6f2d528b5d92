import { create } from '@bufbuild/protobuf';
import { type Page, expect } from '@playwright/test';
import { clock } from '../apps/local-platform/src/clock.ts';
import { flexStore, registrationsIn } from '../apps/local-platform/src/flex-time/flex-store.ts';
import { membershipLists } from '../apps/local-platform/src/membership-list/membership-lists.ts';
import { RestrictionSchema } from '#generated/membership_list';
import { advanceClock, openAnotherDevice, openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const TEACHER = 'clara.whitlock@mapleridge.example';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('an administrator plans a period, and a teacher offers a new activity in it', async ({
  page,
  browser,
  platform,
}) => {
  const { activities, instances, periods } = flexStore(platform.regions[0]!.schools[0]!);
  await openAs(page, OWNER, '/flextime/periods');
  await page.getByLabel('Search by title').fill('Flex 1');
  await button(page, 'Create period').click();
  await page.getByLabel('Title', { exact: true }).fill('Afternoon Flex');
  await page.getByLabel('Start time').fill('08:00');
  await page.getByLabel('End time').fill('13:00');
  await button(page, 'Create').click();
  await expect(page.getByText('Date/time is in the past')).toBeVisible();
  await expect(page.getByLabel('End time')).not.toHaveAttribute('aria-invalid', 'true');
  await page.getByLabel('Start time').fill('14:00');
  await expect(page.getByText('End time must be after the start time')).toBeVisible();
  await page.getByLabel('End time').fill('14:40');
  await page.getByRole('switch', { name: 'Enable deadline' }).first().click();
  await button(page, 'Create').click();
  await expect(page.getByRole('row', { name: 'Afternoon Flex' })).toBeVisible();
  const period = [...periods.values()].at(-1)!;
  expect(period).toMatchObject({
    title: 'Afternoon Flex',
    startTime: '14:00:00',
    endTime: '14:40:00',
    teacherRegistrationDeadline: { day: period.date!.day, seconds: 13 * 3600 + 1 },
  });

  const teacherPage = await openAnotherDevice(browser, platform);
  await openAs(teacherPage, TEACHER, '/flextime/activity-templates?title=quiet');
  await button(teacherPage, 'Create Activity').click();
  await teacherPage.getByLabel('Title', { exact: true }).fill('Origami');
  await teacherPage.getByLabel('Registration limit').fill('4');
  await button(teacherPage, 'Create').click();
  await expect(teacherPage.getByRole('row', { name: 'Origami' })).toBeVisible();
  const activity = [...activities.values()].at(-1)!;
  expect(activity).toMatchObject({
    name: 'Origami',
    registrationLimit: 4,
    createdByPerson: { hash: 'clara-whitlock' },
  });

  await teacherPage.getByRole('link', { name: 'Periods' }).click();
  await teacherPage
    .getByRole('row', { name: 'Afternoon Flex' })
    .getByRole('button', { name: 'Add' })
    .click();
  await teacherPage.getByRole('radio', { name: 'Origami' }).click();
  await teacherPage.getByRole('dialog').getByRole('button', { name: 'Add', exact: true }).click();
  await expect(teacherPage.getByText('Successfully added a new activity')).toBeVisible();
  expect([...instances.values()].at(-1)).toMatchObject({
    activityId: activity.id,
    periodId: period.id,
  });
  await teacherPage.context().close();
});

test('a period cloned for a day outside the dates stays on the page and opens its activities', async ({
  page,
}) => {
  await openAs(page, OWNER, '/flextime/periods');
  const rows = page.getByRole('row', { name: 'Flex time' });
  // The rows of these two weeks appear one after the other.
  await expect(rows.last()).toContainText('May 26');
  await rows.last().getByRole('button', { name: 'Clone' }).click();
  await button(page, 'Create').click();
  const clone = rows.filter({ hasText: 'Jun 2' });
  await expect(clone).toBeInViewport();
  await page.getByRole('link', { name: 'Activities', exact: true }).click();
  await expect(page).toHaveURL(/activities/);
  await page.getByRole('link', { name: 'Periods', exact: true }).click();
  await expect(clone).toBeVisible();
  await page.reload();
  await clone.getByRole('button', { name: '30', exact: true }).click();
  await expect(page).toHaveURL(/period_id/);
  await expect(page.locator('sl-ftm-active-period')).toContainText('Jun 2');
});

test('a teacher who replaced their activity finds the new one selected', async ({
  page,
  platform,
}) => {
  const { activities, instances } = flexStore(platform.regions[0]!.schools[0]!);
  const other = [...activities.values()].find(({ name }) => name === 'Math help')!;
  other.createdByPerson!.hash = 'clara-whitlock';
  for (const { id, activityId } of instances.values()) {
    if (activityId === other.id) instances.delete(id);
  }
  await openAs(page, TEACHER, '/flextime/periods');
  const open = () =>
    page.getByRole('row', { name: 'Flex 3' }).getByRole('button', { name: '1', exact: true });
  await open().click();
  await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName(/Quiet study/);
  await page.getByRole('radio', { name: other.name }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Add', exact: true }).click();
  await expect(page.getByText('Successfully updated activity')).toBeVisible();
  await open().click();
  await expect(page.getByRole('radio', { checked: true })).toHaveAccessibleName(/Math help/);
});

test('the manager of one school learns why she cannot delete the period of all', async ({
  page,
}) => {
  await openAs(page, 'bettina.krause@ridgeline.example', '/flextime/periods');
  await page.getByRole('row', { name: 'Flex 3' }).getByRole('button', { name: 'Edit' }).click();
  await button(page, 'Delete').click();
  const question = page.getByRole('dialog', { name: 'Delete this period?' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('only the district can delete this')).toBeVisible();
});

test('assigning a behavior stays switched on while another setting changes', async ({ page }) => {
  await openAs(page, OWNER, '/flextime/settings');
  const press = async (name: string) => {
    const saved = page.waitForResponse('**/UpdateUserSorlaSettings');
    await page.getByRole('switch', { name }).click();
    await saved;
  };
  const assigns = page.getByRole('switch', { name: 'Auto assign behavior' });
  await press('Auto assign behavior');
  await assigns.click();
  await press('Restrict check in times');
  // Changes are saved one after the other, so the first has been applied by now.
  await press('Restrict check in times');
  await expect(assigns).toBeChecked();
});

for (const timezoneId of ['Pacific/Auckland', 'America/Los_Angeles']) {
  test.describe(() => {
    test.use({ timezoneId });

    test(`a clone made in ${timezoneId} keeps its day, deadlines and assigned students`, async ({
      page,
      platform,
    }) => {
      const school = platform.regions[0]!.schools[0]!;
      const { periods } = flexStore(school);
      const source = [...periods.values()].find(one => one.title === 'Flex 1')!;
      await openAs(page, OWNER, '/flextime/periods');
      await page
        .getByRole('row', { name: 'Flex 1' })
        .getByRole('button', { name: 'Clone' })
        .click();
      await page.getByRole('switch', { name: 'Clone assigned students' }).click();
      await button(page, 'Create').click();
      await expect(page.getByText('Successfully created new FlexTime period')).toBeVisible();

      const clone = [...periods.values()].at(-1)!;
      const aWeekLater = (time = source.date!) => ({ ...time, day: time.day + 7 });
      expect(clone).toMatchObject({
        date: { day: source.date!.day + 7, month: source.date!.month },
        startTime: source.startTime,
        teacherRegistrationDeadline: aWeekLater(source.teacherRegistrationDeadline),
      });
      const assigned = [...registrationsIn(school, source.id).values()]
        .filter(({ cannotUnregister }) => cannotUnregister)
        .map(({ personHash }) => personHash);
      expect([...registrationsIn(school, clone.id).keys()].sort()).toEqual(assigned.sort());
    });
  });
}

test('a copied activity has lists of its own, which go when it is not saved', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const { activities } = flexStore(school);
  const lists = membershipLists(school);
  const source = [...activities.values()].find(({ name }) => name === 'Robotics')!;
  const people = { ...lists.get(source.teacherListId)!, id: 9000 };
  lists.set(people.id, { ...people, listType: 'FLEX_RESTRICTION_LIST', members: ['mei-tanaka'] });
  source.restriction = create(RestrictionSchema, { membershipListId: people.id });
  const before = [...lists.keys()];
  const copy = () =>
    page
      .getByRole('row', { name: 'Robotics' })
      .first()
      .getByRole('button', { name: 'Copy' })
      .click();

  await openAs(page, OWNER, '/flextime/activity-templates');
  await copy();
  await expect(page.getByLabel('Title', { exact: true })).toHaveValue('Robotics Clone');
  expect(lists.size).toBe(before.length + 2);
  await page.keyboard.press('Escape');
  await expect.poll(() => [...lists.keys()]).toEqual(before);

  await copy();
  await expect(page.getByLabel('Title', { exact: true })).toHaveValue('Robotics Clone');
  await button(page, 'Create').click();
  await expect(page.getByText('Activity created')).toBeVisible();
  const { restriction, teacherListId } = [...activities.values()].at(-1)!;
  expect(teacherListId).not.toBe(source.teacherListId);
  expect(lists.get(teacherListId)!.members).toEqual(lists.get(source.teacherListId)!.members);
  expect(restriction!.membershipListId).not.toBe(people.id);
  expect(lists.get(restriction!.membershipListId)!.members).toEqual(['mei-tanaka']);
});

test('a count of the dashboard opens a report of just these students', async ({ page }) => {
  await openAs(page, OWNER, '/flextime');
  const card = page.locator('sl-ftm-dashboard-card', { hasText: 'Chess' });
  const absent = card.getByRole('button', { name: 'Not checked in' });
  const count = Number(/\d+/.exec(await absent.innerText())![0]);
  await absent.click();
  const students = page.getByRole('row').filter({ hasText: 'Absent' });
  await expect(students).toHaveCount(count);
  await expect(page.getByRole('button', { name: 'Activity: Chess' })).toBeVisible();
  await page.reload();
  await expect(students).toHaveCount(count);
});

test('an open dashboard counts the students of a period that starts, and keeps the chosen one', async ({
  page,
}) => {
  await openAs(page, OWNER, '/flextime');
  const period = page.locator('sl-ftm-dashboard-card', { hasText: 'Flex 3' });
  const absent = period.getByRole('button', { name: 'Not checked in' });
  const chosen = page.locator('sl-chip', { hasText: 'Flex 2' }).getByRole('button');
  await expect(absent).toHaveText(/ 0$/);
  await chosen.click();
  // The device's clock is ahead, so the platform still counts nobody when the page sees the start.
  await page.clock.fastForward(5000);
  await advanceClock(page, new Date(2026, 4, 12, 11, 14, 57).getTime() - clock.now().getTime());
  await expect(period.getByText('Started', { exact: true })).toBeVisible();
  await advanceClock(page, 20_000);
  await expect(absent).toHaveText(/ [1-9]\d*$/);
  await expect(chosen).toHaveAttribute('aria-pressed', 'true');
});

test('a bookmark of a past day opens the running period, which has each activity once', async ({
  page,
  platform,
}) => {
  const { instances } = flexStore(platform.regions[0]!.schools[0]!);
  const quietStudy = [...instances.values()].find(one => one.periodId === 502)!;
  instances.delete(quietStudy.id);
  await openAs(page, TEACHER, '/flextime/activities?period_id=499');
  await expect(page).toHaveURL('/flextime/activities?period_id=502');
  const add = async () => {
    await button(page, 'Add activity').click();
    await page.getByRole('radio', { name: 'Quiet study' }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Add', exact: true }).click();
  };
  await add();
  await expect(page.getByRole('row', { name: 'Quiet study' })).toBeVisible();
  await add();
  await expect(page.getByText('This activity is already in the period')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Quiet study' })).toBeChecked();
});

test('a page that stays open goes on to the next period, unless one was chosen', async ({
  page,
}) => {
  await openAs(page, TEACHER, '/flextime/activities');
  await expect(page.getByRole('heading', { name: 'Flex 2' })).toBeVisible();
  await expect(page).toHaveURL('/flextime/activities?period_id=502');
  await expect(page.getByRole('row', { name: 'Quiet study' })).toBeVisible();
  await advanceClock(page, 62 * 60_000);
  await expect(page.getByRole('heading', { name: 'Flex 3' })).toBeVisible();

  await page.getByRole('combobox', { name: 'Flex period' }).click();
  await page.getByRole('option', { name: 'Flex 1' }).click();
  await advanceClock(page, 60_000);
  await expect(page.getByRole('heading', { name: 'Flex 1' })).toBeVisible();
});

test("another period's activities never stand under the chosen one", async ({ page }) => {
  await openAs(page, TEACHER, '/flextime/activities?period_id=502');
  const quietStudy = page.getByRole('row', { name: 'Quiet study' });
  await expect(quietStudy).toBeVisible();
  await page.route(/listFlexTimeActivityInstances/i, route => route.abort());

  // Searching by title filters the loaded rows, without a call.
  await button(page, 'Filters').click();
  await page.getByLabel('Search by title').fill('QUIET');
  await button(page, 'Apply filters').click();
  await expect(page.getByRole('row')).toHaveCount(2);
  await expect(quietStudy).toBeVisible();

  await page.getByRole('combobox', { name: 'Flex period' }).click();
  await page.getByRole('option', { name: 'Flex 3' }).click();
  await expect(page.getByText('The activities could not be loaded')).toBeVisible();
  await expect(quietStudy).toBeHidden();
  await page.unroute(/listFlexTimeActivityInstances/i);
  await button(page, 'Try again').click();
  await expect(quietStudy).toBeVisible();

  // Until a period is chosen, each row shows its period.
  await page.goto('/flextime/activities?start_date=2026-05-13&end_date=2026-05-14');
  await expect(quietStudy).toContainText(['May 13, 10:50 am', 'May 14, 10:50 am']);
});
