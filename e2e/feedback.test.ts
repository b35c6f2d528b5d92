import { expect } from '@playwright/test';
import { conversationsOf } from '../apps/local-platform/src/messaging/conversations.ts';
import { personFiles } from '../apps/local-platform/src/people/person-files.ts';
import { sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import { telemetry } from '../apps/local-platform/src/telemetry/telemetry.ts';
import { openAs, test } from './test.ts';

const TEACHER = 'clara.whitlock@mapleridge.example';

test('feedback is kept until it is sent @phone', async ({ page, platform, isMobile }) => {
  await openAs(page, TEACHER, '/hall-pass/dashboard');
  await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();
  const open = async () => {
    if (isMobile) await page.getByRole('button', { name: 'More', exact: true }).click();
    await page.getByRole('link', { name: 'Feedback' }).click();
    await expect(page.getByText('name is Helen Marchetti. Message them.')).toBeVisible();
    await page.getByRole('button', { name: 'Message the Sorla team.' }).click();
  };
  const field = page.getByPlaceholder('How could we make Sorla better?');
  const send = page.getByRole('button', { name: 'Send Feedback' });
  await open();
  await expect(send).toBeDisabled();
  await field.fill('Larger letters');

  await page.context().setOffline(true);
  await send.click();
  await expect(page.getByText('Unable to send feedback at the moment')).toBeVisible();
  await page.context().setOffline(false);
  await page.keyboard.press('Escape');
  await expect(field).toBeHidden();

  await page.reload();
  await open();
  await expect(field).toHaveValue('Larger letters');
  await send.click();
  await expect(page.getByText('Feedback Sent!')).toBeVisible();
  await expect(page).toHaveURL(/\/hall-pass\/dashboard$/);
  const schools = platform.regions.flatMap(({ schools }) => schools);
  expect(schools.flatMap(school => telemetry(school).feedback)).toMatchObject([
    { message: 'Larger letters', appVersion: 'local' },
  ]);
});

test("a district's administrators are messaged, except one who takes no messages", async ({
  page,
  platform,
}) => {
  const school = platform.regions[0]!.schools[0]!;
  sorlaSettings(school).settings.FEATURE_DISTRICT_ENABLED = true;
  personFiles(school).change(school.people.get('ravi-menon')!, { disabledDm: true });
  await openAs(page, TEACHER, '/messaging');
  await page.getByRole('link', { name: 'Feedback' }).click();
  await page.getByRole('button', { name: /names are .* Message them/ }).click();
  await expect(page.getByLabel('Write a message')).toBeEnabled();

  const { participants } = conversationsOf(school, 'clara-whitlock').at(-1)!;
  expect(participants).toContain('helen-marchetti');
  expect(participants).not.toContain('ravi-menon');
});

test('an overlay that was opened by its address closes to the page', async ({ page }) => {
  await openAs(page, TEACHER, '/hall-pass/dashboard(o:about)');
  const about = page.getByRole('dialog', { name: 'About Sorla' });
  await expect(about.getByText('You are running Sorla version local on browser')).toBeVisible();
  await about.getByRole('button', { name: 'Close' }).click();
  await expect(about).toBeHidden();
  await expect(page).toHaveURL(/\/hall-pass\/dashboard$/);
});

test('a page of the school is shown, or said to be missing', async ({ page }) => {
  await openAs(page, TEACHER, '/pages/visitors');
  await expect(page.getByRole('heading', { name: 'Visiting Maple Ridge' })).toBeVisible();
  await page.goto('/pages/nowhere');
  await expect(page.getByText('Not Found')).toBeVisible();
});
