import { expect } from '@playwright/test';
import { openAs, test } from './test.ts';

const THEO = 'theo.lindqvist@mapleridge.example';

test('a student opens a post of his group and likes it', async ({ page, platform }) => {
  await openAs(page, THEO, '/home(o:view/new-beds)');
  const view = page.getByRole('dialog', { name: 'View Content' });
  await expect(view.getByRole('heading', { name: 'The new beds are planted' })).toBeVisible();
  await expect(view.getByRole('link', { name: 'Posted in Garden Club' })).toBeVisible();

  const saved = page.waitForResponse('**/likePost');
  await view.getByRole('button', { name: 'Like (12)' }).click();
  await saved;
  await page.reload();
  const like = view.getByRole('button', { name: 'Like (13)', pressed: true });
  await expect(like).toBeVisible();

  platform.switches.add('failure');
  await like.click();
  await expect(page.getByText('Your like could not be removed')).toBeVisible();
  await expect(like).toBeVisible();
});

test('a failed load offers to try again, and hidden content is unavailable', async ({ page }) => {
  await page.route('**/loadContent', route => route.abort(), { times: 1 });
  await openAs(page, THEO, '/home(o:view/robot-strategy)');
  const view = page.getByRole('dialog', { name: 'View Content' });
  await expect(view.getByText('The content could not be loaded')).toBeVisible();
  await view.getByRole('button', { name: 'Try again' }).click();
  await expect(view.getByText('Content Unavailable')).toBeVisible();

  await page.keyboard.press('Escape');
  await expect(view).toBeHidden();
});
