import { expect } from '@playwright/test';
import { joinCode } from '../apps/local-platform/src/landing/join-code.ts';
import { outbox } from '../apps/local-platform/src/outbox.ts';
import { accounts } from '../apps/local-platform/src/session/accounts.ts';
import { seeBriefly, test } from './test.ts';

const VERIFIED = 'Your email is verified';

test('an invited student joins with a PIN', async ({ page, platform }) => {
  const school = platform.regions.find(({ country }) => country === 'INTL')!.schools[0]!;
  const invitation = outbox(school.region).find(({ text }) => text.includes('PIN'))!;

  await page.goto('/');
  await page.getByRole('link', { name: 'Join with a code' }).click();
  await page.getByLabel('Enter Join/Invite Code').fill(/\d+/.exec(invitation.text)![0]);
  await page.getByRole('button', { name: 'Next' }).click();

  const email = page.getByLabel('Email address');
  await expect(email).toBeVisible();
  // A phone may close the page while the student looks at the mail again.
  await page.reload();
  await email.fill('somebody.else@mail.example');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Your PIN was not sent to this address')).toBeVisible();
  await email.fill(invitation.to);
  await page.getByRole('button', { name: 'Continue' }).click();

  await expect(page.getByText(`You are about to join ${school.seededName}`)).toBeVisible();
  await page.getByRole('button', { name: 'This is correct' }).click();
  const password = page.getByLabel('Password', { exact: true });
  await expect(password).toBeVisible();
  await page.reload();
  await password.fill('maple-1234');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Accept' }).click();

  const welcome = page.getByRole('dialog', { name: `Welcome to ${school.seededName}` });
  await expect(welcome).toBeVisible();
  await page.goBack();
  await expect(welcome).toBeHidden();
  await expect(page).toHaveURL('/home/feed');
  const news = page.getByRole('dialog').filter({ hasText: "What's New" });
  await expect(news).toBeVisible();
  await page.goBack();
  await expect(news).toBeHidden();
  // Back skips the steps of joining and the sign-in page.
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

test('a stranger from another service joins with a code, and needs no password @phone', async ({
  page,
  isMobile,
}) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Sign in with Google' }).click();
  await page.getByText('Cancel', { exact: true }).click();
  await page.getByRole('button', { name: 'Sign in with Microsoft' }).click();
  await page.getByText('Alex Morgan', { exact: true }).click();
  await expect(page.getByRole('alert')).toContainText('You have no account here yet');

  await page.getByRole('link', { name: 'Join with a code' }).click();
  await page.getByLabel('Enter Join/Invite Code').fill('umrms');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'This is correct' }).click();
  await expect(page.getByLabel('Email')).toHaveValue('alex.morgan@mail.example');
  await page.getByRole('combobox', { name: 'I am a' }).click();
  await page.getByRole('option', { name: 'Parent' }).click();
  if (isMobile) await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Accept' }).click();

  await page.getByRole('button', { name: 'Skip' }).click();
  await expect(page.getByText('Early dismissal on Wednesday')).toBeVisible();
});

test('whoever the school has added is led to their PIN from every page @phone', async ({
  page,
  platform,
}) => {
  const region = platform.regions.find(({ country }) => country === 'USA')!;
  const { email, hash } = region.schools[0]!.people.get('lucia-ferreira')!;
  const notice = page.getByText('Your school has already added you. Use your PIN to join.');

  await page.goto('/landing2/join/choice');
  await page.getByLabel('Enter Join/Invite Code').fill('umrms');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'This is correct' }).click();
  await page.getByLabel('Email').fill(email);
  await expect(notice).toBeVisible();

  await page.goto('/');
  await page.getByLabel('Email address').fill(email);
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(notice).toBeVisible();

  await page.getByRole('link', { name: 'Forgot password?' }).click();
  await page.getByRole('button', { name: 'Reset Password' }).click();
  await expect(notice).toBeVisible();
  await page.getByRole('button', { name: 'Enter PIN' }).click();
  await expect(page).toHaveURL('/landing/pin');
  await page.getByLabel('Provide your PIN').fill(accounts(region).pinOf(hash));
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Create account password')).toBeVisible();
});

test('whoever the school has added signs in through another service after joining with a PIN', async ({
  page,
  platform,
}) => {
  const region = platform.regions.find(({ country }) => country === 'USA')!;
  const { people } = region.schools[0]!;
  const hash = 'lucia-ferreira';
  people.set(hash, { ...people.get(hash)!, email: 'alex.morgan@mail.example' });

  await page.goto('/');
  const signIn = page.getByRole('button', { name: 'Sign in with Microsoft' });
  const notice = page.getByText('Your school has already added you. Use your PIN to join.');
  await signIn.click();
  await page.getByText('Alex Morgan', { exact: true }).click();
  await expect(notice).toBeVisible();

  // The service has named the address, so nothing has checked it while it was typed.
  await page.getByRole('link', { name: 'Create a Sorla' }).click();
  await page.getByRole('link', { name: 'Teacher' }).click();
  await expect(notice).toBeVisible();
  await page.getByRole('button', { name: 'Next Step' }).click();
  await expect(page.getByText('that email address is already taken')).toBeVisible();

  await page.getByRole('link', { name: 'Back' }).click();
  await page.getByRole('link', { name: 'Join with a code' }).click();
  await page.getByLabel('Enter Join/Invite Code').fill('umrms');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'This is correct' }).click();
  await expect(notice).toBeVisible();
  await page.getByRole('button', { name: 'Enter PIN' }).click();
  await page.getByLabel('Provide your PIN').fill(accounts(region).pinOf(hash));
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('Enter your password').fill('maple-1234');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page).toHaveURL(/home/);
  expect([...accounts(region).accountOf(hash).identities]).toEqual([
    expect.stringContaining('alex.morgan'),
  ]);
});

test('the link of an invitation asks neither for the PIN nor for the address', async ({ page }) => {
  await page.goto('/local-platform/outbox');
  await page.getByRole('link', { name: 'Join Lakeshore' }).first().click();
  await expect(page.getByText('You are about to join Lakeshore Public School')).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL(/outbox$/);
});

test('whoever has joined gets from the link of the invitation to their account', async ({
  page,
}) => {
  const link = '/landing2/join/choice?pin=62999999&email=clara.whitlock%40mapleridge.example';
  const used = page.getByText('This invitation has been used');
  const back = page.getByRole('link', { name: 'Back' });
  await page.goto(link);
  await expect(used).toBeVisible();
  await back.click();
  const address = page.getByLabel('Email address');
  await expect(address).toBeInViewport();
  await expect(address).toHaveValue('clara.whitlock@mapleridge.example');
  await page.getByLabel('Password').fill('maple');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page).toHaveURL(/home|tools/);

  await page.goto(link);
  await expect(used).toBeVisible();
  await back.click();
  await page.getByRole('button', { name: 'Clara Whitlock' }).click();
  await expect(page).toHaveURL(/home|tools/);
});

test('a sign-up survives a reload, but is not shown to whoever opens another page', async ({
  page,
}) => {
  await page.goto('/landing2/create/teacher');
  const firstName = page.getByLabel('First Name');
  await firstName.fill('Ada');
  await page.reload();
  await expect(firstName).toHaveValue('Ada');

  await page.goto('/');
  await page.getByRole('link', { name: 'Create a Sorla' }).click();
  await page.getByRole('link', { name: 'Teacher' }).click();
  await expect(firstName).toHaveValue('');
});

test('two tabs with different invitations each stay with their own after a reload', async ({
  page,
  context,
  platform,
}) => {
  const { schools } = platform.regions.find(({ country }) => country === 'USA')!;
  const other = await context.newPage();
  const tabs = [page, other].map((tab, index) => ({ tab, school: schools[index]! }));
  for (const { tab, school } of tabs) {
    await tab.goto(`/landing2/join/choice?code=${joinCode(school)}`);
    await expect(tab.getByText(`${school.seededName}.`)).toBeVisible();
  }
  for (const { tab, school } of tabs) {
    await tab.reload();
    await expect(tab.getByText(`${school.seededName}.`)).toBeVisible();
  }
});

test('a teacher creates one Sorla, though the connection fails at first', async ({
  page,
  context,
  platform,
}) => {
  const { schools } = platform.regions.find(({ country }) => country === 'CAN')!;
  const before = schools.length;

  await page.goto('/');
  await page.getByRole('link', { name: 'Create a Sorla' }).click();
  await page.getByRole('link', { name: 'Teacher' }).click();
  await page.getByLabel('First Name').fill('Ada');
  await page.getByLabel('Last Name').fill('Quill');
  await page.getByLabel('Email').fill('ada.quill@mail.example');
  await page.getByRole('button', { name: 'Next Step' }).click();

  await expect(page.getByText('Enter the 4 digit code')).toBeVisible();
  const code = page.getByRole('textbox', { name: 'Code' });
  await page.getByRole('button', { name: 'Resend Code?' }).click();
  await expect(page.getByText('Verification code resent')).toBeVisible();
  await expect(code).toHaveAttribute('aria-invalid', 'false');
  await code.fill('0000');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('This is not the code')).toBeVisible();
  const mails = () =>
    platform.regions
      .flatMap(region => outbox(region))
      .filter(({ to }) => to.startsWith('ada.quill'));
  const mail = () => mails()[0];
  await expect.poll(mail).toBeDefined();
  // Phones reload the page while somebody reads the code in their mail.
  const sent = mails().length;
  await page.reload();
  await expect(page.getByText('Enter the 4 digit code sent to ada.quill@')).toBeVisible();
  expect(mails()).toHaveLength(sent);
  await code.fill(/\d{4}/.exec(mail()!.text)![0]);
  const isVerified = seeBriefly(page, VERIFIED);
  await page.getByRole('button', { name: 'Continue' }).click();
  await isVerified;
  await expect(page.getByText(VERIFIED)).toBeHidden();

  const password = page.getByLabel('Password', { exact: true });
  // The message took the focus from the empty field, which is no reason for an error.
  await expect(password).toHaveAttribute('aria-invalid', 'false');
  await password.fill('maple-1234');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('combobox', { name: 'Enter School Name' }).click();
  await page.getByRole('combobox', { name: 'Search' }).fill('Maplewood');
  await page.getByRole('option', { name: 'Maplewood Academy' }).click();
  await expect(page.getByLabel('Sorla name')).toHaveValue('Maplewood Academy');
  await page.getByRole('button', { name: 'Finish' }).click();
  await expect(page.getByRole('dialog', { name: 'User Agreement' })).toBeVisible();

  await context.setOffline(true);
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByText('There is no connection')).toBeVisible();
  await context.setOffline(false);
  await page.getByRole('button', { name: 'Create Sorla' }).click();

  await expect(page.getByRole('dialog', { name: 'Welcome to your Sorla' })).toBeVisible();
  expect(schools.slice(before).map(({ seededName }) => seededName)).toEqual(['Maplewood Academy']);
});
