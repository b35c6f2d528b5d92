import { type Page, expect } from '@playwright/test';
import { seedThreads } from '../apps/local-platform/src/comments/seed-comments.ts';
import { contentStore } from '../apps/local-platform/src/content/content-store.ts';
import { recordStep } from '../apps/local-platform/src/moderation/moderation-cases.ts';
import { openAnotherDevice, openAs, seeBriefly, test } from './test.ts';

const THEO = 'theo.lindqvist@mapleridge.example';
const CLARA = 'clara.whitlock@mapleridge.example';
const MANAGER = 'ravi.menon@mapleridge.example';

const item = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text });
const view = (page: Page) => page.getByRole('dialog', { name: /^(View Content|Challenge)$/ });
const choose = (page: Page, name: string) =>
  page.getByRole('dialog', { name: 'Actions' }).getByText(name, { exact: true }).click();

test('a student reports a post; the manager keeps it, and deletes another', async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  await openAs(page, THEO, '/home(o:view/library-hours)');
  const startReport = async () => {
    await view(page).getByRole('button', { name: 'Options', exact: true }).click();
    await choose(page, 'Report');
  };
  await startReport();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await startReport();
  await page.getByRole('radio', { name: 'abusive' }).check();
  platform.switches.add('failure');
  await page.getByRole('button', { name: 'Send Report' }).click();
  await expect(page.getByText('an error occurred while sending your report')).toBeVisible();
  platform.switches.delete('failure');
  const success = seeBriefly(page, 'Report Sent!');
  await page.getByRole('button', { name: 'Send Report' }).click();
  await success;
  await expect(page.getByText('an error occurred while sending your report')).toBeHidden();
  await expect(page).not.toHaveURL(/report/);

  const manager = await openAnotherDevice(browser, platform);
  await openAs(manager, MANAGER, '/moderation/sorla');
  await expect(manager.getByRole('radio', { name: 'Unresolved · 5' })).toBeChecked();
  const library = item(manager, 'The library stays open longer');
  await expect(library).toContainText(/Reported by: Theo Lindqvist\s*Reason: abusive/);
  await library.getByRole('button', { name: 'Options' }).click();
  await choose(manager, 'Keep & Resolve');
  await expect(library).toBeHidden();

  await item(manager, 'trading cards').getByRole('button', { name: 'View & resolve' }).click();
  await view(manager).getByRole('button', { name: 'Options', exact: true }).click();
  await choose(manager, 'Delete & Resolve');
  await manager.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(view(manager)).toBeHidden();
  await manager.getByRole('radio', { name: /^Resolved · \d/ }).check();
  await expect(item(manager, 'trading cards')).toContainText('Deleted by: Ravi Menon');
  await manager.context().close();

  await page.goto('/home(o:view/card-trade)');
  await page.getByText('Content Unavailable').waitFor();
});

test('a manager is led to a reported reply and a reported response', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  const { placements } = contentStore(school);
  // Neither is shown at first. The reply doesn't even come with its comment.
  const response = placements.get('signs-of-spring')!.children[3]!;
  const replies = Array.from({ length: 10 }, () => ['mei-tanaka', 'Me too'] as const);
  seedThreads(school, placements.get('spirit-ideas-1')!, replies);
  for (const contextHash of ['spirit-ideas-1-1', response]) {
    recordStep(school, { contextHash }, { status: 'REPORTED' });
  }
  await openAs(page, MANAGER, '/home/moderation/reports');
  await item(page, 'Paw prints in the mud').getByRole('button', { name: 'View' }).click();
  await expect(view(page).getByText('Paw prints in the mud').first()).toBeInViewport();
  await page.keyboard.press('Escape');
  await expect(view(page)).toBeHidden();

  await item(page, 'Comment posted by').first().getByRole('button', { name: 'View' }).click();
  await expect(view(page).locator('[data-comment=spirit-ideas-1-1]')).toBeInViewport();
});

test("a student's blocked comment appears once a manager publishes it", async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  await openAs(page, THEO, '/home(o:view/spirit-ideas)');
  await page.locator('sl-comment-input [contenteditable=true]').fill('Do not flagme');
  await page.getByRole('button', { name: 'Post', exact: true }).click();
  await expect(page.getByText('you can contact your Sorla Manager')).toBeVisible();
  await page.reload();
  await view(page).getByText('When do we vote?').waitFor();
  await expect(page.getByText('Do not flagme')).toBeHidden();

  const manager = await openAnotherDevice(browser, platform);
  await openAs(manager, MANAGER, '/home/moderation/content');
  const blocked = item(manager, 'Do not flagme');
  await blocked.getByRole('button', { name: 'Options' }).click();
  await choose(manager, 'Publish');
  await manager.getByRole('button', { name: 'Override' }).click();
  await expect(blocked).toContainText('Published by: Ravi Menon');
  await manager.context().close();

  await page.reload();
  await view(page).getByText('Do not flagme').waitFor();
});

test("a manager finds and reads other people's conversations", async ({ page }) => {
  await openAs(page, MANAGER, '/home/moderation/direct-messages');
  await expect(page.getByText(/^Showing \d+ results$/)).toBeVisible();
  await page.getByLabel('Search Messages by person').fill('nobodyatall');
  await expect(page.getByText('No conversations found')).toBeVisible();
  await page.getByLabel('Search Messages by person').fill('whitlok');
  await page.locator('sl-conversation-preview button').first().click();
  await expect(page).toHaveURL(/verbose~c/);
});

test('a teacher reaches no moderation page', async ({ page }) => {
  await openAs(page, CLARA, '/home/moderation/direct-messages');
  await expect(page).toHaveURL('/home/feed');
  await expect(page.getByText('Moderation', { exact: true })).toBeHidden();
});

test('the search on Home marks its words and opens what it finds', async ({ page }) => {
  await openAs(page, THEO, '/groups');
  await page.getByRole('link', { name: 'Home', exact: true }).click();
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const search = page.getByLabel('Search sorla');
  await search.fill('ramp first');
  await expect(page.getByText('No content found')).toBeVisible();
  await search.fill('spirit themes');
  const found = page.getByRole('dialog').getByRole('article');
  await expect(found.locator('a[href="https://news.example.org/spirit-week"] mark')).toHaveText(
    'spirit',
  );

  await found.getByRole('heading').click();
  await expect(view(page).getByRole('link', { name: /The Maple Ridge Gazette/ })).toBeVisible();
  await page.keyboard.press('Escape');
  // The title disappears a moment before the dialog closes. An Escape in between would go to the
  // dialog.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await expect(view(page)).toBeHidden();
  await expect(search).toHaveValue('spirit themes');

  await page.keyboard.press('Escape');
  await expect(search).toBeHidden();
  await page.goBack();
  await expect(page).toHaveURL(/groups/);
});
