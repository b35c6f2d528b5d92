import { expect } from '@playwright/test';
import { idPhotos } from '../apps/local-platform/src/student-id/id-photos.ts';
import { logout, openAs, signInPage, test } from './test.ts';

const PHOTO = 'apps/app/public/assets/student-id/placeholder-profile-pic.png';
const PARENT = 'karin.lindqvist@home.example';

test('a parent changes a preference and the password, and signs in with the new one', async ({
  page,
  isMobile,
}) => {
  await openAs(page, PARENT, '/tools/preferences');
  const email = page.getByRole('switch', { name: 'Email notifications' });
  await expect(email).toBeChecked();
  await page.route(/UserPreferences\/update/, route => route.abort());
  await email.click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await expect(email).toBeChecked();
  await page.unrouteAll();
  await email.click();
  await expect(email).not.toBeChecked();

  const enter = async (current: string, wanted: string, confirmed = wanted) => {
    await page.getByLabel('Current password').fill(current);
    await page.getByLabel('New password').fill(wanted);
    await page.getByLabel('Confirm password').fill(confirmed);
  };
  const save = page.getByRole('button', { name: 'Update password' });
  await enter('maple', 'maple-tree-1', 'maple-tree-2');
  await expect(save).toBeDisabled();
  await enter('oak', 'maple-tree-1');
  await save.click();
  await expect(page.getByText('The current password is not right')).toBeVisible();
  await page.getByLabel('Current password').fill('maple');
  await save.click();
  await expect(page.getByText('Your password has been changed')).toBeVisible();

  await logout(page, isMobile);
  await page.goto('/tools/preferences');
  await page.getByLabel('Email address').fill(PARENT);
  await page.getByLabel('Password').fill('maple-tree-1');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(email).not.toBeChecked();
});

test('an owner changes their photo, but cannot delete their account; a parent can', async ({
  page,
  platform,
}) => {
  await openAs(page, 'helen.marchetti@mapleridge.example', '/tools/preferences');
  await page.getByRole('button', { name: 'Change photo' }).click();
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await expect(save).toBeEnabled();
  await page.getByRole('button', { name: 'Remove photo' }).click();
  await page.locator('input[type=file]').setInputFiles(PHOTO);
  await save.click();
  const photos = idPhotos(platform.regions[0]!.schools[0]!);
  await expect.poll(() => [...photos.keys()]).toContain('raw/helen-marchetti.png');
  await expect(page.getByRole('button', { name: 'Update password' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Delete Account' })).toBeHidden();
  await logout(page, false);

  await openAs(page, PARENT, '/tools/preferences');
  await page.getByRole('button', { name: 'Delete Account' }).click();
  const restart = page.waitForEvent('load');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete Account' }).click();
  await restart;
  await expect(signInPage(page)).toBeVisible();
  await page.getByLabel('Email address').fill(PARENT);
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('alert')).toBeVisible();
});
