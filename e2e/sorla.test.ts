import { expect } from '@playwright/test';
import { sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { openAnotherDevice, openAs, openNavigation, test } from './test.ts';

test('the navigation follows a module that is switched off', async ({ page, platform }) => {
  await openAs(page, 'robin.vale@mapleridge.example', '/sorla-manager/settings');
  const link = page.getByRole('link', { name: 'Hall Pass' });
  const module = (name: string) => page.getByRole('group', { name }).getByRole('button');
  await expect(link).toBeVisible();

  await module('Student ID').click();
  await expect(link).toBeHidden();
  await module('Hall Pass').click();
  await expect(page.getByText('Student ID Expansion Pack must be enabled first')).toBeVisible();
  await page.reload();
  await expect(module('Hall Pass')).toHaveText('Disabled');
  await expect(link).toBeHidden();

  platform.close();
  await page.getByRole('switch', { name: 'Enable Moderation' }).click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await expect(page.getByRole('switch', { name: 'Enable Moderation' })).toBeChecked();
});

test('what is off is offered neither at the kiosk nor to the student', async ({
  page: student,
  browser,
  platform,
}) => {
  const { featureToggle } = sorlaSettings(platform.regions[0]!.schools[0]!);
  featureToggle.studentIdEnabled = featureToggle.hallPassEnabled = false;
  const kiosk = await openAnotherDevice(browser, platform);
  await openAs(kiosk, 'hall.kiosk@mapleridge.example', '/kiosk');
  await expect(kiosk.getByRole('button', { name: 'Check in' })).toBeVisible();
  await expect(kiosk.getByRole('button', { name: 'Hall pass' })).toHaveCount(0);
  await kiosk.context().close();

  await openAs(student, 'mei.tanaka@mapleridge.example', '/tools');
  await expect(student.getByRole('heading', { name: 'Mei Tanaka' })).toBeVisible();
  await expect(student.getByText('View ID')).toHaveCount(0);
  await student.goto('/tools/my-tools(o:view-id)');
  await expect(student).toHaveURL('/home/feed');
});

test('a teacher changes to her other school @phone', async ({ page, isMobile }) => {
  await openAs(page, 'mira.solberg@mapleridge.example', '/hall-pass');
  // The dialog can't be closed without a choice.
  await page.getByRole('button', { name: 'Maple Ridge Middle School' }).press('Escape');
  await page.getByRole('button', { name: 'Maple Ridge Middle School' }).click();
  await expect(page.getByRole('row', { name: 'Mateo Vargas' })).toBeVisible();
  await openNavigation(page, isMobile);
  await page.getByRole('button', { name: 'Switch Sorla' }).click();
  await page.getByRole('button', { name: 'Fairhollow High School' }).click();

  await expect(page.getByText('Successfully switched to Fairhollow High School')).toBeVisible();
  await page.goto('/hall-pass');
  await expect(page.getByText('No hall passes found')).toBeVisible();
});
