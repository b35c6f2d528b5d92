import { expect } from '@playwright/test';
import { logout, openAs, signInPage, test } from './test.ts';

const dashboard = /\/hall-pass\/dashboard$/;

test('a wrong password is reported and can be corrected; then the requested page opens @phone', async ({
  page,
  isMobile,
}) => {
  await page.goto('/hall-pass/dashboard');
  await page.getByRole('button', { name: 'Sign in with email and password' }).click();
  const email = page.getByLabel('Email address');
  await email.fill('clara.whitlock@mapleridge.example');
  await page.getByLabel('Password').fill('oak');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('alert')).toHaveText(
    'That e-mail address and password do not match.',
  );
  await expect(email).toHaveValue('clara.whitlock@mapleridge.example');

  await page.getByLabel('Password').fill('maple');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(dashboard);

  await logout(page, isMobile);
  await page.goto('/hall-pass/dashboard');
  await expect(signInPage(page)).toBeVisible();
});

test('Back closes the post whose link somebody has followed before signing in', async ({
  page,
}) => {
  await openAs(
    page,
    'theo.lindqvist@mapleridge.example',
    '/home/challenges(o:view/signs-of-spring)',
  );
  const post = page.getByRole('dialog', { name: 'Challenge' });
  await expect(post).toBeVisible();
  await page.goBack();
  await expect(post).toBeHidden();
  await expect(page).toHaveURL(/\/home\/challenges$/);
});

test('people can leave without a connection @phone', async ({ page, context, isMobile }) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/hall-pass/dashboard');
  await expect(page.getByRole('row', { name: 'Theo Lindqvist' })).toBeVisible();
  await context.setOffline(true);
  if (isMobile) await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  // The question is skipped if its code had not loaded before the connection was lost.
  const confirm = page.getByRole('alertdialog').getByRole('button', { name: 'Logout' });
  await expect(confirm.or(signInPage(page))).toBeVisible();
  if (await confirm.isVisible()) await confirm.click();
  await expect(signInPage(page)).toBeVisible();
  await expect(page.getByLabel('Email address')).toHaveValue('');
  await context.setOffline(false);
  await page.goto('/hall-pass/dashboard');
  await expect(signInPage(page)).toBeVisible();
});

test('a sign-out without a connection asks before it loses a form', async ({ page, context }) => {
  await openAs(page, 'clara.whitlock@mapleridge.example', '/tools/preferences');
  await page.getByLabel('New password').fill('maple');
  const question = page.getByRole('alertdialog');
  await page.getByRole('button', { name: 'Logout' }).click();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Logout' }).click();
  await question.getByRole('button', { name: 'Logout' }).click();
  await expect(question).toContainText('Are you sure you want to discard your changes?');
});

test('whoever belongs to several Sorlas chooses one first', async ({ page }) => {
  await openAs(page, 'mira.solberg@mapleridge.example', '/hall-pass/dashboard');
  const dialog = page.getByRole('dialog', { name: 'Choose a Sorla' });
  await expect(dialog).toBeVisible();
  await page.keyboard.press('Escape');
  await dialog.getByRole('button', { name: 'Fairhollow High School' }).click();
  await expect(page).toHaveURL(dashboard);
  await expect(page.getByText('No hall passes found')).toBeVisible();
});

for (const [service, person] of [
  ['Google', 'Dele Adeyemi'],
  ['Microsoft', 'Ravi Menon'],
  ['Clever', 'Noah Tremblay'],
] as const) {
  test(`${service} leads ${person} to the wanted page`, async ({ page }) => {
    await page.goto('/hall-pass/dashboard');
    await page.getByRole('button', { name: `Sign in with ${service}` }).click();
    await page.getByText(person, { exact: true }).click();
    await expect(page).toHaveURL(dashboard);
  });
}

test('Clever knows a stranger, who declines, then learns how to get an account', async ({
  page,
}) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Sign in with Clever' }).click();
  await page.getByText('Cancel', { exact: true }).click();
  await expect(page.getByText('There was an issue logging in to clever')).toBeVisible();
  await page.getByRole('button', { name: 'Sign in with Clever' }).click();
  await page.getByText('Alex Morgan', { exact: true }).click();
  await expect(page.getByText('You have no account here yet. Join your Sorla first')).toBeVisible();
  await expect(signInPage(page)).toBeVisible();
});

test('the broker of the roster leads to the wanted page, after one gave up there', async ({
  page,
}) => {
  await page.goto('/hall-pass/dashboard');
  await page.getByRole('button', { name: 'Sign-in options' }).click();
  await page.getByText('Enable Beta SSO').click();
  await page.getByRole('button', { name: 'Sign in with Classlink' }).click();
  await page.getByText('Cancel', { exact: true }).click();
  await expect(page.getByText('There was an issue logging in to classlink')).toBeVisible();

  await page.getByRole('button', { name: 'Sign in with Classlink' }).click();
  await page.getByText('Dele Adeyemi', { exact: true }).click();
  await expect(page).toHaveURL(dashboard);
});

test('a sign-in that was not started here is asked about, a forged one refused', async ({
  page,
}) => {
  await page.goto('/local-platform/clever/oauth/authorize');
  const link = page.getByRole('link', { name: 'Dele Adeyemi' });
  const address = await link.getAttribute('href');
  await link.click();
  await expect(page.getByRole('heading', { name: 'Sign in to Sorla?' })).toBeVisible();
  expect(page.url()).not.toContain('accessToken');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(signInPage(page)).toBeVisible();

  await page.goto(`${address}&state=forged`);
  await expect(page.getByText('There was an issue logging in to clever')).toBeVisible();
  await expect(signInPage(page)).toBeVisible();
});

test('a forgotten password is replaced through the mail', async ({ page }) => {
  await page.goto('/landing/forgot');
  await page.getByLabel('Email Address').fill('dele.adeyemi@mapleridge.example');
  await page.getByRole('button', { name: 'Reset Password' }).click();
  await expect(page.getByText('Email sent to dele.adeyemi@mapleridge.example')).toBeVisible();

  await page.goto('/local-platform/outbox');
  await page.getByRole('link', { name: 'dele.adeyemi@mapleridge.example' }).click();
  await page.getByLabel('Enter your password').fill('Walnut42!');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Password reset successfully')).toBeVisible();
  await expect(page).toHaveURL('/home/feed');
});

test('a link that has expired says so', async ({ page }) => {
  await page.goto('/local-platform/outbox');
  await page.getByRole('link', { name: 'helen.marchetti@mapleridge.example' }).click();
  await expect(page.getByRole('alert')).toHaveText('Invalid or expired reset token.');
  await page.getByRole('link', { name: 'Exit' }).click();
  await expect(signInPage(page)).toBeVisible();
});

test('a device that becomes a kiosk stays one', async ({ page }) => {
  await page.goto('/landing/email');
  await page.getByRole('link', { name: 'Kiosk sign-in' }).click();
  // The previous page has a field with the same name.
  await expect(page.getByRole('heading', { name: 'Set this device up' })).toBeVisible();
  await page.getByLabel('Email address').fill('clara.whitlock@mapleridge.example');
  await page.getByLabel('Kiosk PIN').fill('246810');
  await page.getByRole('button', { name: 'Sign in to kiosk' }).click();
  await expect(page).toHaveURL(/\/kiosk$/);
  for (const address of ['/hall-pass/dashboard', '/landing/email', '/landing2/create/teacher']) {
    await page.goto(address);
    await expect(page).toHaveURL(/\/kiosk$/);
  }
});

test('nothing covers "Next" while the form unfolds', async ({ page }) => {
  await page.goto('/landing/email');
  const covers = await page.getByRole('button', { name: 'Next' }).evaluate(next => {
    const form = next.closest('#sign-in')!;
    form.classList.add('open');
    const unfolding = form.getAnimations()[0]!;
    const duration = Number(unfolding.effect!.getTiming().duration);
    return Array.from({ length: 50 }, (_, step) => {
      unfolding.currentTime = (duration * step) / 50;
      const { x, y, width, height } = next.getBoundingClientRect();
      const hit = document.elementFromPoint(x + width / 2, y + height / 2);
      return next.contains(hit) ? [] : [hit?.tagName];
    }).flat();
  });
  expect(covers).toEqual([]);
});
