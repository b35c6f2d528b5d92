import { expect } from '@playwright/test';
import { openAs, test } from './test.ts';

const THEO = 'theo.lindqvist@mapleridge.example';

test('an answer in the feed shows on the event, and a refused one goes back', async ({
  page,
  platform,
}) => {
  await openAs(page, THEO, '/home/feed');
  const card = page.getByRole('article').filter({ hasText: 'Spring concert: strings' });
  await card.getByRole('radio', { name: 'Going' }).check();
  await expect(card).toContainText(/· \d+ going/);

  await card.getByRole('heading').click();
  const view = page.getByRole('dialog');
  await expect(view.getByRole('radio', { name: 'Going' })).toBeChecked();
  platform.switches.add('failure');
  await view.getByRole('radio', { name: "Can't go" }).check();
  await expect(page.getByText('Oops! There was an error')).toHaveCount(1);
  await expect(view.getByRole('radio', { name: 'Going' })).toBeChecked();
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
