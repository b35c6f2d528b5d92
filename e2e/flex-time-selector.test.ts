import { type Page, expect } from '@playwright/test';
import { behaviorRecords } from '../apps/local-platform/src/behaviors/behavior-records.ts';
import { flexStore } from '../apps/local-platform/src/flex-time/flex-store.ts';
import type { School } from '../apps/local-platform/src/school.ts';
import { openAs, test } from './test.ts';

const TEACHER = 'clara.whitlock@mapleridge.example';
const ASSIGNER = '/hall-pass/dashboard(modal:selection-assigner/checkin)?tab=flex-activity';
const [MEI, IVO, LEILA, KOFI] = ['mei-tanaka', 'ivo-petrov', 'leila-haddad', 'kofi-mensah'];
const FLEX_2 = 502;
const [QUIET_STUDY, CHESS] = [101, 104];

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Leaves only these students in the running period. Clara teaches Quiet study. */
function prepare(school: School, places: Record<string, number>) {
  const { instances, registrations, periods } = flexStore(school);
  const inPeriod = registrations.get(FLEX_2)!;
  inPeriod.clear();
  for (const [personHash, activityId] of Object.entries(places)) {
    const instance = [...instances.values()].find(
      one => one.activityId === activityId && one.periodId === FLEX_2,
    )!;
    inPeriod.set(personHash, {
      id: inPeriod.size + 1,
      periodId: FLEX_2,
      instanceId: instance.id,
      personHash,
      byHash: personHash,
      date: new Date(),
      cannotUnregister: false,
    });
  }
  return { inPeriod, period: periods.get(FLEX_2)! };
}

async function openActivity(page: Page): Promise<void> {
  await page.locator('sl-sa-tile', { hasText: 'Quiet study' }).click();
  await button(page, 'Choose people').click();
  await expect(page.getByRole('heading', { name: 'Quiet study' })).toBeVisible();
}

test('a teacher checks students in, tardy, and by scanning one who is elsewhere', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const places = { [MEI]: QUIET_STUDY, [IVO]: QUIET_STUDY, [LEILA]: CHESS };
  const { inPeriod } = prepare(school, places);
  const behaviors = behaviorRecords(school).behaviors.byId.size;
  await openAs(page, TEACHER, ASSIGNER);
  await openActivity(page);

  await page.getByRole('checkbox', { name: 'Select Mei Tanaka' }).click();
  await button(page, 'Check in').last().click();
  await expect(page.getByRole('row', { name: 'Mei Tanaka' })).toContainText('In');
  await page.getByRole('checkbox', { name: 'Select Ivo Petrov' }).click();
  await button(page, 'Check in tardy').click();
  await expect(page.getByRole('row', { name: 'Ivo Petrov' })).toContainText('Tardy');
  expect(behaviorRecords(school).behaviors.byId.size).toBe(behaviors + 1);

  await button(page, 'Barcode scanner').click();
  await expect(page.getByLabel('Search by barcode')).toBeFocused();
  const question = page.getByRole('alertdialog');
  const scan = (hash: string) => page.keyboard.type(`${school.people.get(hash)!.studentId}\n`);
  await scan(LEILA);
  await expect(question).toContainText('Registered to another activity');
  await button(page, 'Deny').click();
  await expect(page.getByText('Cancelled check in')).toBeVisible();
  expect(inPeriod.get(LEILA)?.checkin).toBeUndefined();

  await scan(LEILA);
  await question.getByRole('button', { name: 'Check in' }).click();
  await expect(page.getByRole('row', { name: 'Leila Haddad' })).toContainText('In');
  await scan(KOFI);
  await expect(question).toContainText('Not registered to this activity');
  await question.getByRole('button', { name: 'Check in' }).click();
  await expect.poll(() => inPeriod.get(KOFI)?.checkin).toBeDefined();
});

test('after the deadline a teacher can only check in', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  const { inPeriod, period } = prepare(school, { [MEI]: QUIET_STUDY });
  period.teacherRegistrationDeadline = { ...period.date!, seconds: 1 };
  await openAs(page, TEACHER, ASSIGNER);
  await openActivity(page);
  for (const name of ['Assign', 'Register']) await expect(button(page, name)).toBeDisabled();

  await button(page, 'Barcode scanner').click();
  await expect(page.getByLabel('Search by barcode')).toBeFocused();
  await page.keyboard.type(`${school.people.get(IVO)!.studentId}\n`);
  await expect(page.getByRole('alertdialog')).toContainText('can no longer be changed');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Close' }).click();
  expect(inPeriod.size).toBe(1);
});
