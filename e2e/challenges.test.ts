import { type Page, type Request, type Route, expect } from '@playwright/test';
import type { ChallengeData } from '../apps/local-platform/src/challenges/challenge.ts';
import { contentStore, release } from '../apps/local-platform/src/content/content-store.ts';
import type { Placement } from '../apps/local-platform/src/content/placement.ts';
import { drawGarden, storeSvg } from '../apps/local-platform/src/home/seed-pictures.ts';
import { notificationsOf } from '../apps/local-platform/src/notifications/notify.ts';
import { allEntries } from '../apps/local-platform/src/points/ledger.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { deliverLate, openAnotherDevice, openAs, test } from './test.ts';

const CLARA = 'clara.whitlock@mapleridge.example';
const AMARA = 'amara.okonkwo@mapleridge.example';
const ROBIN = 'robin.vale@mapleridge.example';
const THEO = 'theo.lindqvist@mapleridge.example';
const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

// Each test takes a person through several pages, which a busy machine loads slowly.
test.describe.configure({ timeout: 180_000 });

const schoolOf = ({ regions }: Platform) =>
  regions.find(({ country }) => country === 'USA')!.schools[0]!;

async function write(page: Page, label: string, text: string) {
  const field = page.getByRole('textbox', { name: label });
  // The field takes no text until the editor's code has loaded.
  await expect(field).toHaveAttribute('contenteditable', 'true');
  await field.click();
  await expect(field).toBeFocused();
  await field.pressSequentially(text);
  return field;
}

test('a teacher composes a challenge over a reload, publishes it and invites a student', async ({
  page,
  platform,
}) => {
  await openAs(page, CLARA, '/home/challenges');
  await page.getByRole('button', { name: 'Add post' }).click();
  await page.getByRole('menuitem', { name: 'Challenge' }).click();
  await page.getByRole('button', { name: 'Create New' }).click();
  await page.getByRole('button', { name: 'Photo Challenge' }).click();
  const title = await write(page, 'Title', 'Odd shadows');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Tell people what to do')).toBeVisible();
  const body = await write(page, 'What should people do?', 'Take a photo of one');
  await page.reload();
  await expect(title).toHaveText('Odd shadows');
  await expect(body).toHaveText('Take a photo of one');

  await page.getByRole('button', { name: 'Next' }).click();
  platform.switches.add('failure');
  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  const alert = page.getByText('The challenge could not be published');
  await expect(alert).toBeVisible();
  platform.switches.clear();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'Invite' }).click();

  const selector = page.getByRole('dialog', { name: 'Challenge' });
  await selector.getByLabel('Name, ID or Email').fill('theo lind');
  await selector.getByRole('row', { name: 'Theo Lindqvist' }).click();
  await selector.getByRole('button', { name: 'Invite' }).last().click();
  await expect(page.getByText('Invitation(s) successfully sent!')).toBeVisible();
  expect(notificationsOf(schoolOf(platform), 'theo-lindqvist')[0]).toMatchObject({
    notificationType: 'CHALLENGE_INVITE',
    body: 'Odd shadows',
  });
});

test('the reason for declining is typed where it is seen @phone', async ({ page }) => {
  await openAs(page, CLARA, '/challenge/admin/responses/signs-of-spring');
  const row = page.getByRole('article').filter({ hasText: 'Theo Lindqvist' });
  await row.getByRole('button', { name: 'Decline' }).click();
  await page.keyboard.type('Too dark');
  const reason = page.getByRole('textbox', { name: 'Reason' });
  await expect(reason).toBeFocused();
  await expect(reason).toHaveValue('Too dark');
});

test('a declined student reads why and answers again, and earns the points once', async ({
  page,
  browser,
  platform,
}) => {
  const school = schoolOf(platform);
  const teacher = await openAnotherDevice(browser, platform);
  await openAs(teacher, CLARA, '/challenge/admin/responses/signs-of-spring');
  const row = teacher.getByRole('article').filter({ hasText: 'Theo Lindqvist' });
  const reason = teacher.getByRole('textbox', { name: 'Reason' });
  await row.getByRole('button', { name: 'Decline' }).click();
  await reason.fill('Too dark');
  await teacher.reload();
  // What is typed before the dialog has opened is added to the kept reason.
  await row.getByRole('button', { name: 'Decline' }).press('Enter');
  await teacher.keyboard.type(' and small');
  await expect(reason).toHaveValue('Too dark and small');
  await teacher.getByRole('dialog').getByRole('button', { name: 'Decline' }).click();
  await expect(row).toBeHidden();
  expect(notificationsOf(school, 'theo-lindqvist')[0]).toMatchObject({
    body: 'Too dark and small',
  });

  await openAs(page, THEO, '/home/challenges(o:view/signs-of-spring)');
  await page.getByRole('dialog').getByRole('button', { name: "Let's do it!" }).click();
  await page.locator('input[type=file]').setInputFiles({
    name: 'nest.png',
    mimeType: 'image/png',
    buffer: PIXEL,
  });
  await write(page, 'Add your answer...', 'A brighter nest');
  await page.getByRole('button', { name: 'Preview' }).click();
  await page.getByRole('button', { name: 'Save' }).click();

  await row.getByRole('button', { name: 'Approve' }).click();
  await expect(row).toBeHidden();
  await teacher.getByRole('button', { name: 'All', exact: true }).click();
  await expect(row).toBeVisible();
  const points = allEntries(school).filter(
    ({ personHash, source }) => personHash === 'theo-lindqvist' && source?.startsWith('challenge:'),
  );
  expect(points).toMatchObject([{ points: 25 }]);
  await teacher.context().close();
});

test("editing a group's challenge changes nothing else, and keeps its banner and badge", async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const { placements } = contentStore(school);
  const challenge = placements.get('garden-before-after') as Placement<ChallengeData>;
  const asset = storeSvg(school, 'banner', drawGarden(2));
  Object.assign(challenge.content.data.info, {
    banner: { case: 'bannerAsset', value: asset },
    badge: { case: 'badgeHash', value: 'badge-lightbulb' },
    allowedRoles: ['STUDENT'],
  });
  const { title: _, ...before } = structuredClone(challenge.content.data.info);
  const { publishAt } = challenge;

  await openAs(page, CLARA, '/challenge/admin/summary');
  const row = page.locator('sl-challenges-summary-admin-page-item', {
    hasText: 'Before and after',
  });
  await row.getByRole('button', { name: 'Edit' }).click();
  await write(page, 'Title', 'Now: ');
  // A colleague edits the challenge meanwhile.
  const body = '<p>Show us two corners of the garden.</p>';
  challenge.content.data.info.body = body;
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  await expect(page).toHaveURL(/admin\/summary/);
  // The whole row opens the responses.
  await row.getByText('Active').click({ force: true });
  await expect(page).toHaveURL('/challenge/admin/responses/garden-before-after');
  const { title, ...after } = challenge.content.data.info;
  expect(title).toContain('Now: ');
  expect(after).toEqual({ ...before, body });
  expect(challenge.publishAt).toEqual(publishAt);
  expect(challenge.owner).toEqual({ type: 'group', hash: 'garden-club' });
});

test('a blocked edit of a challenge stays open over a reload, and is forgotten once it is closed', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const challenge = contentStore(school).placements.get(
    'garden-before-after',
  ) as Placement<ChallengeData>;
  const edit = async () => {
    await page.goto('/challenge/admin/summary');
    const row = page.locator('sl-challenges-summary-admin-page-item', {
      hasText: 'Before and after',
    });
    await row.getByRole('button', { name: 'Edit' }).click();
  };
  const next = page.getByRole('button', { name: 'Next' });
  const publish = page.getByRole('button', { name: 'Publish', exact: true });
  await openAs(page, CLARA, '/challenge/admin/summary');
  await edit();
  const title = await write(page, 'Title', 'A rudeword: ');
  await next.click();
  await page.getByRole('combobox', { name: 'Unpublish date', exact: true }).click();
  await page.getByRole('button', { name: /May 29,/ }).click();
  await publish.click();
  await expect(page.getByRole('button', { name: 'Edit this' })).toBeVisible();
  await page.reload();
  await publish.click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await expect(title).toContainText('A rudeword');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page).not.toHaveURL(/edit/);

  // A colleague corrects it.
  challenge.content.data.info.title = 'Before and after';
  release(school, challenge);
  await edit();
  await expect(title).toHaveText('Before and after');
  await write(page, 'Title', 'A rudeword: ');
  await next.click();
  await publish.click();
  await page.getByRole('button', { name: 'Publish this' }).click();
  await page.getByRole('button', { name: 'Override' }).click();
  await expect(page).not.toHaveURL(/edit/);

  await edit();
  await write(page, 'Title', 'Another ');
  await next.click();
  await publish.click();
  await page.getByRole('button', { name: 'Publish this' }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page).not.toHaveURL(/edit/);
});

test('an answer is kept over a reload, and stays gone once it is discarded @phone', async ({
  page,
}) => {
  await openAs(page, AMARA, '/home/challenges(o:challenge~answer/six-word-story-content)');
  const text = await write(page, 'Add your answer...', 'Lost my keys');
  const close = page.getByRole('dialog').getByRole('button', { name: 'Close' });
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Keep as draft' }).click();
  await expect(text).toBeHidden();

  const reopen = () =>
    page.goto('/home/challenges(o:challenge~answer/six-word-story-content)?again');
  await reopen();
  await expect(text).toHaveText('Lost my keys');
  await close.click();
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(text).toBeHidden();
  await reopen();
  await expect(text).toBeVisible();
  await expect(text).toHaveText('');

  // A slow backend saves the answer only after the page was reloaded.
  await write(page, 'Add your answer...', 'Found my keys');
  await page.getByRole('button', { name: 'Preview' }).click();
  const late: Request[] = [];
  const call = /ChallengeResponse\/New$/;
  await page.route(call, route => void late.push(route.request()), { times: 1 });
  const save = page.getByRole('button', { name: 'Save' });
  await save.click();
  await expect.poll(() => late).toHaveLength(1);
  page.once('dialog', dialog => void dialog.accept());
  await page.reload();
  await expect(save).toBeEnabled();
  await deliverLate(page, late[0]!);
  await save.click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('could not be sent')).toHaveCount(0);
});

test('the next challenge starts empty once the blocked one is scheduled', async ({
  page,
  platform,
}) => {
  await openAs(page, ROBIN, '/challenge/m/create/text');
  const title = await write(page, 'Title', 'A rudeword a day');
  await write(page, 'What should people do?', 'Tell us');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('combobox', { name: 'Publish date', exact: true }).click();
  await page.getByRole('button', { name: /May 20,/ }).click();
  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await expect(title).toHaveText('A rudeword a day');

  const { placements } = contentStore(schoolOf(platform));
  const blocked = [...placements.values()].findLast(({ state }) => state === 'blocked')!;
  release(schoolOf(platform), blocked);
  const held: Route[] = [];
  await page.route('**/GetContentMetadata', route => void held.push(route), { times: 1 });
  await page.reload();
  // The page looks up what has become of the blocked challenge.
  await expect.poll(() => held).toHaveLength(1);
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
  await held[0]!.continue();
  await expect(title).toBeEmpty();
});

test('a blocked challenge and a blocked answer are corrected beside other drafts', async ({
  page,
  browser,
  platform,
}) => {
  const replace = async (target: Page, label: string, text: string) => {
    await target.getByRole('textbox', { name: label }).clear();
    await write(target, label, text);
  };
  await openAs(page, ROBIN, '/challenge/m/create/photo');
  const title = await write(page, 'Title', 'Odd shadows');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Keep as draft' }).click();
  await page.goto('/challenge/m/create/text');
  await write(page, 'Title', 'A rudeword a day');
  await write(page, 'What should people do?', 'Tell us');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await expect(title).toHaveText('A rudeword a day');
  await replace(page, 'Title', 'A riddle a day');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Publish', exact: true }).click();
  await page.getByText('Challenge Created!').waitFor();
  const { contents, placements } = contentStore(schoolOf(platform));
  const challenges = [...contents.values()].filter(({ typeString }) => typeString === 'challenge');
  const created = challenges.filter(({ data }) =>
    (data as ChallengeData).info.title.includes('a day'),
  );
  expect(created).toHaveLength(1);
  expect(created[0]!.contextHashes.map(hash => placements.get(hash)!.state)).toEqual(['live']);
  await page.goto('/challenge/m/create/photo');
  await expect(title).toHaveText('Odd shadows');

  const student = await openAnotherDevice(browser, platform);
  const answer = student.getByRole('textbox', { name: 'Add your answer...' });
  const open = (hash: string) => `/home/challenges(o:challenge~answer/${hash})`;
  await openAs(student, AMARA, open('six-word-story-content'));
  await write(student, 'Add your answer...', 'Lost my keys');
  await student.goto(open(created[0]!.hash));
  await write(student, 'Add your answer...', 'A rudeword with keys');
  await student.getByRole('button', { name: 'Preview' }).click();
  await student.getByRole('button', { name: 'Save' }).click();
  await student.getByRole('button', { name: 'Edit this' }).click();
  await expect(answer).toHaveText('A rudeword with keys');
  await replace(student, 'Add your answer...', 'A piano');
  await student.getByRole('button', { name: 'Preview' }).click();
  await student.getByRole('button', { name: 'Save' }).click();
  await expect(student.getByRole('dialog')).toHaveCount(0);
  await student.goto(open('six-word-story-content'));
  await expect(answer).toHaveText('Lost my keys');

  await replace(student, 'Add your answer...', 'A rudeword again');
  await student.getByRole('button', { name: 'Preview' }).click();
  await student.getByRole('button', { name: 'Save' }).click();
  await student.getByRole('button', { name: 'Delete this' }).click();
  await expect(student.getByRole('alertdialog')).toHaveCount(0);
  await student.goto(`${open('six-word-story-content')}?again`);
  await expect(answer).toBeVisible();
  await expect(answer).toHaveText('');
  await student.context().close();
});
