import { createClient } from '@connectrpc/connect';
import { type Page, expect } from '@playwright/test';
import { Messaging } from '#generated/services/messaging';
import { conversationsOf } from '../apps/local-platform/src/messaging/conversations.ts';
import { advanceClock, openAs, test, waitForPush } from './test.ts';
import { transportOf } from './transport-of.ts';

/** What the screen reader was told last. */
const said = (page: Page) => page.locator('[aria-live].cdk-live-announcer-element');

test('the focus stays near a button that disappears with its action', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/hall-pass/dashboard');
  const question = page.getByRole('alertdialog');
  const theo = page.getByRole('row', { name: 'Theo Lindqvist' });
  await theo.getByRole('button', { name: 'End' }).press('Enter');
  await expect(question).toHaveAccessibleDescription(/^Are you sure/);
  await question.getByRole('button', { name: 'End Pass' }).press('Enter');
  await expect(theo).toContainText('Ended');
  await expect(theo).toBeFocused();

  await page.goto('/people/user-lists?title=ch');
  await page.getByRole('button', { name: 'Edit Chess club' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).press('Enter');
  const deletion = page.getByRole('dialog', { name: /^Are you sure/ });
  await deletion.getByRole('button', { name: 'Delete' }).press('Enter');
  await expect(page.getByRole('row', { name: 'Chess club' })).toHaveCount(0);
  await expect(page.getByRole('table')).toBeFocused();
});

test('the focus follows a row that moves when it is renamed', async ({ page }) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/behaviors/behaviors');
  await page.getByRole('button', { name: 'Edit Teamwork' }).press('Enter');
  const editor = page.getByRole('dialog');
  await expect(editor.getByRole('textbox', { name: /name/i }).first()).toHaveValue('Teamwork');
  await editor.getByRole('textbox', { name: /name/i }).first().fill('A good team');
  await editor.getByRole('button', { name: 'Save' }).press('Enter');
  await expect(editor).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Edit A good team' })).toBeFocused();
});

test('what happens by itself is said', async ({ page, platform }) => {
  const school = platform.regions[0]!.schools[0]!;
  await openAs(page, 'clara.whitlock@mapleridge.example', '/messaging');
  await expect(said(page)).toHaveText(/ – Sorla$/);
  await waitForPush(school, 'clara-whitlock');
  await page.getByText('Ravi Menon').click();
  await page.getByLabel('Write a message').waitFor();
  const { id } = conversationsOf(school, 'ravi-menon').find(one =>
    one.participants.includes('clara-whitlock'),
  )!;
  const ravi = createClient(Messaging, transportOf(platform, 'ravi-menon'));
  await ravi.sendMessage({ conversationId: id, messageBody: 'On my way' });
  await expect(said(page)).toHaveText('Ravi Menon: On my way');

  await page.goto('/hall-pass/dashboard');
  await expect(page.getByRole('row', { name: /\d min left Theo Lindqvist/ })).toBeVisible();
  await advanceClock(page, 10 * 60_000);
  await expect(said(page)).toContainText('Theo Lindqvist: hall pass overdue');

  await page.goto('/people/user-lists');
  await page.getByText('All lists').click();
  await page.getByPlaceholder('Search by title or list id').fill('Chess');
  await expect(said(page)).toHaveText('1 result');

  await page.goto('/home(o:view/spirit-ideas)');
  await page.locator('sl-comment-input [contenteditable=true]').fill('A hat for everybody');
  await page.keyboard.press('Control+Enter');
  await expect(said(page)).toHaveText('Comment posted');
});
