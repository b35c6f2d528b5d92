import { type Page, expect } from '@playwright/test';
import {
  TARDY_POLICY,
  automationGroups,
  countersOf,
} from '../apps/local-platform/src/behaviors/automations.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { openAs, test } from './test.ts';

const OWNER = 'helen.marchetti@mapleridge.example';

const rowsOf = (page: Page) => page.locator('tr[aria-rowindex]');
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();

async function choose(page: Page, field: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name: field }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

/** Returns a student with two tardies. The third leads to a detention. */
function findOftenTardy({ regions }: Platform) {
  const school = regions[0]!.schools[0]!;
  const counters = countersOf(school, TARDY_POLICY.id);
  const [hash] = [...counters].find(([, { count }]) => count === 2)!;
  const { firstName, lastName } = school.people.get(hash)!;
  return { name: `${firstName} ${lastName}`, count: () => counters.get(hash)?.count ?? 0 };
}

/** Shows columns for which the window has too little room. */
async function showColumns(page: Page, ...columns: readonly RegExp[]): Promise<void> {
  await press(page, 'Column settings');
  for (const name of columns) await page.getByRole('checkbox', { name }).check();
  await page.keyboard.press('Escape');
}

test('a third tardy, assigned after a reload, leads to a detention that can be completed', async ({
  page,
  platform,
}) => {
  const { name } = findOftenTardy(platform);
  await openAs(page, OWNER, '/behaviors/dashboard(modal:selection-assigner/behavior)?tab=guidance');
  await page.locator('sl-sa-tile', { hasText: 'Tardy' }).click();
  await page.getByLabel('Note (optional)').fill('Ten minutes');
  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await page.locator('sl-overlay-primary footer button').last().click();
  await page.waitForURL(/behavior\/assign/);
  await page.reload();
  await page.getByLabel('Name, ID or Email').fill(name);
  await page.getByRole('checkbox', { name }).click();
  await press(page, /^Assign/);
  await expect(page.getByText('Guidance successfully assigned!')).toBeVisible();

  await page.goto('/pbis/reports/pbis_cons_history?start_date=2026-05-12&end_date=2026-05-12');
  await showColumns(page, /^Automation(?! Group)/, /^Completed by/);
  const row = rowsOf(page).first();
  await expect(row).toContainText(new RegExp(`Not completed.*${name}.*Tardy Policy.*Third tardy`));
  await row.getByRole('checkbox').check();
  await press(page, 'Mark complete');
  await expect(row).toContainText(/Completed.*Helen Marchetti/);
});

test("a tile opens today's records, where one is corrected and one archived", async ({ page }) => {
  await openAs(page, OWNER, '/behaviors');
  const tile = page.locator('sl-count-tile', { hasText: 'Tardy' });
  const count = parseInt((await tile.innerText()).replace(/^\D*/, ''));
  await tile.click();
  await expect(rowsOf(page)).toHaveCount(count);

  await rowsOf(page).first().getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Note (optional)').fill('The bus was late');
  await press(page, 'Save');
  await showColumns(page, /^Note/);
  await expect(rowsOf(page).first()).toContainText('The bus was late');

  await rowsOf(page).last().getByRole('button', { name: 'Archive' }).click();
  await expect(page.getByText('will not affect any consequences')).toBeVisible();
  await press(page, 'Archive');
  await expect(rowsOf(page)).toHaveCount(count - 1);
});

test('a manager creates a type, and saves an escalating one without losing anything', async ({
  page,
}) => {
  await openAs(page, OWNER, '/behaviors/behaviors');
  await press(page, 'Create behavior');
  const name = page.getByLabel('Behavior name');
  await name.fill('Curiosity');
  await page.goBack();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(name).toHaveValue('Curiosity');
  await press(page, 'Create');
  await page.getByRole('switch', { name: 'Active: Curiosity' }).click();
  await expect(page.getByText('Successfully set Curiosity to inactive')).toBeVisible();

  await page.getByRole('link', { name: 'Consequences' }).click();
  await press(page, 'Edit Lunch detention');
  await press(page, 'Save');
  await expect(page.getByText('Successfully updated consequence type')).toBeVisible();
  await page.getByRole('switch', { name: 'Active: After-school' }).click();
  await expect(page.getByText('The overdue action of "Lunch detention"')).toBeVisible();
  await press(page, 'Edit Lunch detention');
  await expect(page.getByLabel('Days to complete')).toHaveValue('3');
});

test('a new group leads on to its first step, and both reopen unchanged', async ({
  page,
  platform,
}) => {
  const groups = automationGroups(platform.regions[0]!.schools[0]!);
  for (let count = 0; count < 12; count++) groups.save({ ...groups.require(2), id: 0 });
  await page.setViewportSize({ width: 1366, height: 768 });
  await openAs(page, OWNER, '/behaviors/automations');
  await press(page, 'Create automation group');
  await page.getByLabel('Automation group name').fill('Quiet lessons');
  await choose(page, 'Behavior', 'Disruption');
  await page.getByRole('switch', { name: 'Reset counter automatically' }).click();
  await choose(page, 'Frequency', 'Custom dates');
  for (const day of [/May 27/, /May 20/]) {
    await press(page, 'Add date');
    await press(page, day);
  }
  await page.getByLabel('Time', { exact: true }).fill('15:30');
  await press(page, 'Create');

  await expect(page.getByRole('region', { name: 'Quiet lessons' })).toBeInViewport();
  // Scrolling to the group must not move the title of the form below the page's header.
  const title = page.getByText('Add automation for Quiet lessons');
  const isUncovered = await title.evaluate(element => {
    const { left, top } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(left + 1, top + 1));
  });
  expect(isUncovered).toBe(true);
  await page.getByLabel('Automation name').fill('Fourth time');
  await page.getByLabel('Behavior count threshold').fill('4');
  await choose(page, 'Consequence to assign', 'Lunch detention');
  await page.getByLabel('Number of days to complete').fill('0');
  await press(page, 'Create');
  await expect(page).toHaveURL('/behaviors/automations');
  await press(page, /Fourth time/);
  await expect(page.getByRole('region', { name: 'Quiet lessons' })).toBeInViewport();
  await expect(page.getByLabel('Number of days to complete')).toHaveValue('0');

  await page.goto('/behaviors/automations');
  const group = page.getByRole('region', { name: 'Quiet lessons' });
  await group.getByRole('button', { name: 'Edit' }).click();
  await expect(page.locator('sl-form-multi-date sl-chip')).toHaveText([/May 20/, /May 27/]);
  await expect(page.getByLabel('Time', { exact: true })).toHaveValue('15:30');
});

for (const path of ['automation', 'automation-reset']) {
  test(`the selector's form "${path}" resets a counter`, async ({ page, platform }) => {
    const { name, count } = findOftenTardy(platform);
    await page.addInitScript(
      ([key, data]) => sessionStorage.setItem(key!, data!),
      [`people-selector-${path}-reset`, JSON.stringify({ data: { id: TARDY_POLICY.id } })],
    );
    await openAs(page, OWNER, `/behaviors/automations(modal:people-selector/${path}/reset)`);
    await page.getByLabel('Name, ID or Email').fill(name);
    await page.getByRole('checkbox', { name }).click();
    await press(page, /^Reset/);
    await expect.poll(count).toBe(0);
  });
}

test('an import counts its records and returns the refused row', async ({ page, platform }) => {
  const { people } = platform.regions[0]!.schools[0]!;
  const { studentId } = [...people.values()].find(one => one.studentId && !one.isArchived)!;
  await openAs(page, OWNER, '/behaviors');
  await press(page, 'Import');
  await page.locator('sl-sa-tile', { hasText: 'Great effort' }).click();
  await press(page, 'Choose a file');
  await page.locator('input[type=file]').setInputFiles({
    name: 'behaviors.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(`Student ID,Count\n${studentId},0\n${studentId},3\n0000,1\n`),
  });
  await page.locator('sl-upload-preview').waitFor();
  await press(page, 'Import');
  await expect(page.locator('sl-list-uploader-summary')).toContainText(
    /Total Behaviors Created\s*3\s*Total Users Skipped\s*2.*Nobody has this student ID/,
  );
});

test('a manager sets the counter of a chosen student from the group editor', async ({ page }) => {
  await openAs(page, OWNER, '/behaviors/automations');
  const group = page.getByRole('region', { name: 'Tardy Policy' });
  await group.getByRole('button', { name: 'Edit' }).click();
  await press(page, 'Select student(s)');
  await page.getByLabel('New automation counter value').fill('17');
  await expect(page.getByRole('button', { name: 'Update', exact: true })).toBeDisabled();
  await press(page, /to update/);
  await page.getByLabel('Name, ID or Email').fill('Ivo Petrov');
  await page.getByRole('checkbox', { name: 'Ivo Petrov' }).click();
  await press(page, /^Next/);
  await press(page, 'Update');
  await expect(page.getByText('Counters updated')).toBeVisible();

  await press(page, 'Cancel');
  await group.getByRole('button', { name: 'Report' }).click();
  await expect(rowsOf(page).first()).toContainText(/Ivo Petrov.*Tardy Policy\s*17/);
});

test('the counter report keeps the group that was chosen in its filter, but not that of a link', async ({
  page,
}) => {
  await openAs(page, OWNER, '/behaviors/automations');
  const group = page.getByRole('region', { name: 'Phone Policy' });
  await group.getByRole('button', { name: 'Report' }).click();
  const chosen = page.locator('sl-filters-form sl-chip');
  await expect(chosen).toContainText('Phone Policy');
  await page.reload();
  await rowsOf(page).first().waitFor();
  await expect(chosen).toBeHidden();

  await press(page, 'Filters');
  await choose(page, 'Automation group', 'Tardy Policy');
  await page.keyboard.press('Escape');
  await press(page, 'Apply filters');
  await expect(chosen).toContainText('Tardy Policy');
  await page.reload();
  await expect(chosen).toContainText('Tardy Policy');
});

test('a restriction survives the switch and the editor, and can be lifted', async ({ page }) => {
  await openAs(page, OWNER, '/behaviors/behaviors');
  await page.getByRole('switch', { name: 'Active: Vaping' }).click();
  await expect(page.getByText('Successfully set Vaping to inactive')).toBeVisible();
  const limit = page.getByRole('switch', { name: 'Limit who can assign' });
  for (const isLifting of [false, true]) {
    await press(page, 'Edit Vaping');
    await expect(limit).toBeChecked();
    if (isLifting) await limit.click();
    await press(page, 'Save');
    await expect(limit).toBeHidden();
  }
  await page.reload();
  await press(page, 'Edit Vaping');
  await expect(limit).not.toBeChecked();
});

test('consequences that are switched off are no longer offered, though they were before', async ({
  page,
}) => {
  await openAs(
    page,
    OWNER,
    '/behaviors/settings(modal:selection-assigner/behavior)?tab=consequence',
  );
  await page.locator('sl-sa-tile').first().waitFor();
  await press(page, 'Close');
  const enabled = page.getByRole('switch', { name: 'Enable consequences' });
  await enabled.click();
  await expect(page.getByText('Allow Teachers to assign consequences')).toBeHidden();
  await page.getByRole('link', { name: 'Dashboard' }).click();
  await press(page, 'Import');
  await page.getByRole('radio', { name: 'Consequence' }).check();
  await expect(page.getByText('No Consequences found')).toBeVisible();
});

test('the overdue report has consequences of any age, and leads to them', async ({ page }) => {
  await openAs(page, OWNER, '/behaviors/reports/pbis_cons_overdue');
  await rowsOf(page).first().getByRole('button', { name: 'History' }).click();
  await expect(page).toHaveURL(/pbis_cons_history/);
  await expect(rowsOf(page).filter({ hasText: 'Overdue' }).first()).toBeVisible();
});
