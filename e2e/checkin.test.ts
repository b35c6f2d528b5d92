import { type Page, expect } from '@playwright/test';
import { checkins } from '../apps/local-platform/src/checkin/checkins.ts';
import { saveReason, schoolReasons } from '../apps/local-platform/src/checkin/reasons.ts';
import { readCode } from './read-code.ts';
import { openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';
const TEACHER = 'clara.whitlock@mapleridge.example';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a manager creates a reason, switches it on and prints its code', async ({
  page,
  platform,
}) => {
  await openAs(page, OWNER, '/checkin/reasons');
  await button(page, 'Create reason').click();
  await page.getByLabel('Name', { exact: true }).fill('Choir');
  await page.getByLabel('Points awarded').fill('3');
  await page.getByRole('switch', { name: 'Allow self check in' }).click();
  await page.getByRole('combobox', { name: 'Auto assign behavior' }).click();
  await page.getByRole('option', { name: 'Great effort' }).click();
  await button(page, 'Create').click();

  const row = page.getByRole('row', { name: 'Choir' });
  await row.getByRole('switch').click();
  await expect
    .poll(() => schoolReasons(platform.regions[0]!.schools[0]!).at(-1))
    .toMatchObject({ name: 'Choir', active: true, pointReward: 3, behaviorId: 2 });
  await row.getByRole('button', { name: 'View QR Code' }).click();
  const code = page.getByRole('figure', { name: 'Choir' }).getByRole('img');
  const { id } = schoolReasons(platform.regions[0]!.schools[0]!).at(-1)!;
  await expect
    .poll(() => readCode(code))
    .toBe(`{"type":"CHECKIN_REASON","data":{"reasonId":${id}}}`);
});

test('a teacher overrides a refusal, and checks the student out again', async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  const rules = { allowCheckout: true, restriction: { grades: ['1'] } };
  const { id } = saveReason(school, { name: 'Choir', icon: 'media', active: true, ...rules });
  const records = () => [...checkins(school).byId.values()].filter(one => one.reasonId === id);
  const assigner = '/hall-pass/dashboard(modal:selection-assigner/checkin)';
  async function submitMei(label: string): Promise<void> {
    await button(page, 'Choose people').click();
    await page.getByLabel('Name, ID or Email').fill('Mei Tanaka');
    await page.getByRole('checkbox', { name: 'Select Mei Tanaka' }).click();
    await page.getByRole('dialog').getByRole('button', { name: label }).last().click();
  }

  await openAs(page, TEACHER, assigner);
  await page.locator('sl-sa-tile', { hasText: 'Choir' }).click();
  await page.getByLabel('Note (optional)').fill('Guest singer');
  await submitMei('Check in');
  await expect(page.getByRole('alertdialog')).toContainText('Grade restriction');
  await page.getByRole('button', { name: 'Check in anyway' }).click();
  await expect.poll(records).toMatchObject([{ personHash: 'mei-tanaka', note: 'Guest singer' }]);

  await page.goto(assigner);
  await page.locator('sl-sa-tile', { hasText: 'Choir' }).click();
  await page.getByText('Check out', { exact: true }).click();
  await submitMei('Check out');
  await expect.poll(() => records()[0]?.checkout).toBeDefined();
});

test('the dashboard leads to its rows, and the history corrects them', async ({
  page,
  platform,
}) => {
  const { byId } = checkins(platform.regions[0]!.schools[0]!);
  await openAs(page, OWNER, '/checkin');
  // The tile's hint lies over the button for the absentees.
  await page.getByRole('button', { name: /Study hall/ }).hover();
  await expect(page.getByRole('tooltip', { name: 'Study hall' })).toBeVisible();
  await page.getByRole('button', { name: /\d+ absentees/ }).click();
  await expect(page).toHaveURL(/reports\/checkin\?start_date=2026-05-12&end_date=2026-05-12/);
  await expect(page.getByRole('row').nth(1)).toContainText('Study hall');
  await expect(page.getByRole('columnheader', { name: 'Checked in' })).toHaveCount(0);
  await page.getByText('Check ins', { exact: true }).click();
  await expect(page.getByRole('columnheader', { name: 'Checked in' }).first()).toBeVisible();

  await page.goto('/checkin/reports');
  const [first, second] = [page.getByRole('row').nth(1), page.getByRole('row').nth(2)];
  await first.getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('dialog').getByRole('combobox', { name: 'Reason' }).click();
  await page.getByRole('option', { name: 'Late bus' }).click();
  await page.getByLabel('Time', { exact: true }).fill('23:00');
  await button(page, 'Save').click();
  await expect(page.getByText('A check in cannot be in the future')).toBeVisible();
  await page.getByLabel('Time', { exact: true }).fill('10:14');
  await button(page, 'Save').click();
  await expect(first).toContainText('Late bus');

  const count = byId.size;
  await second.getByRole('button', { name: 'Archive' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Archive' }).click();
  await expect.poll(() => byId.size).toBe(count - 1);
});
