import { create } from '@bufbuild/protobuf';
import { expect } from '@playwright/test';
import { place, save } from '../apps/local-platform/src/content/content-store.ts';
import { groups, setRank } from '../apps/local-platform/src/groups/groups.ts';
import { postKind } from '../apps/local-platform/src/posts/post.ts';
import { accounts } from '../apps/local-platform/src/session/accounts.ts';
import { PostInfoSchema } from '#generated/post';
import { openAnotherDevice, openAs, seeBriefly, test, waitForPush } from './test.ts';

const email = (name: string) => `${name}@mapleridge.example`;
const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

test('a student asks to join a private group, its owner lets him in, and he leaves', async ({
  page,
  browser,
  platform,
}) => {
  test.slow();
  await openAs(page, email('theo.lindqvist'), '/groups/list');
  const card = page.getByRole('listitem').filter({ hasText: 'Robotics Team' });
  await card.getByRole('button', { name: 'Ask to join' }).click();
  await expect(card.getByRole('button', { name: 'Cancel request' })).toBeVisible();
  await page.goto('/groups/view/robotics-team/feed');
  await expect(page.getByRole('heading', { name: 'About Robotics Team' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Group Feed' })).toHaveCount(0);

  const teacher = await openAnotherDevice(browser, platform);
  await openAs(teacher, email('clara.whitlock'), '/tools/notifications');
  await teacher.getByText('Theo Lindqvist asks to join').click();
  const members = teacher.getByRole('dialog', { name: 'Members' });
  await members.getByRole('button', { name: 'Accept: Theo Lindqvist' }).click();
  await expect(members.getByRole('button', { name: 'Accept: Theo Lindqvist' })).toHaveCount(0);
  await members.getByPlaceholder('Search members').fill('lindqvist');
  await expect(members.getByRole('listitem').filter({ hasText: 'Theo Lindqvist' })).toBeVisible();
  await teacher.context().close();

  // His page learns of it when the platform refuses to withdraw the request.
  const welcome = seeBriefly(page, 'Group joined!');
  await page.getByRole('button', { name: 'Cancel request' }).click();
  await welcome;
  await expect(page.getByRole('link', { name: 'Group Feed' })).toBeVisible();
  await page.goto('/groups/view/robotics-team/feed');
  await expect(page.getByText('Our plan for the regional round')).toBeVisible();
  await page.reload();
  await expect(page.getByText('Our plan for the regional round')).toBeVisible();

  await page.locator('sl-group-details').getByRole('button', { name: 'Options' }).click();
  await page.getByRole('dialog', { name: 'Actions' }).getByText('Leave Group').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Leave Group' }).click();
  await expect(page.getByRole('heading', { name: 'About Robotics Team' })).toBeVisible();
  await expect(page.getByText('Our plan for the regional round')).toHaveCount(0);
});

for (const [open, content, next] of [
  ['events', '.week button', 'Group Feed'],
  ['feed', 'article', 'Events'],
] as const) {
  test(`a removed member no longer sees the tab "${next}" of a private group`, async ({
    page,
    platform,
  }) => {
    const school = platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;
    await openAs(page, email('amara.okonkwo'), `/groups/view/robotics-team/${open}`);
    await expect(page.locator(content).first()).toBeVisible();
    setRank(school, groups(school).get('robotics-team')!, 'amara-okonkwo', undefined);
    const tabs = page.getByRole('navigation', { name: 'Pages' });
    await tabs.getByRole('link', { name: next }).click();
    await expect(page.getByRole('heading', { name: 'About Robotics Team' })).toBeVisible();
    await expect(tabs.getByRole('link', { name: next })).toHaveCount(0);
  });
}

test('a manager creates a group, renames it, hands it over and leaves', async ({
  page,
  context,
}) => {
  test.slow();
  await openAs(page, email('ravi.menon'), '/groups/my~list');
  await page.getByRole('button', { name: 'Create group' }).click();
  const form = page.getByRole('dialog', { name: 'Create group' });
  const save = form.getByRole('button', { name: 'Save Group' });
  await form.getByLabel('Name', { exact: true }).fill('Kite <b>club</b>');
  await form.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('option', { name: 'Clubs' }).click();
  await expect(save).toBeDisabled();
  await form
    .locator('input[type=file]')
    .setInputFiles({ name: 'kite.png', mimeType: 'image/png', buffer: PIXEL });
  await expect(save).toBeEnabled();
  await context.setOffline(true);
  await save.click();
  await expect(page.getByText('Failed to create group')).toBeVisible();
  await context.setOffline(false);
  await save.click();
  await expect(form).toBeHidden();
  await expect(page.getByText('Failed to create group')).toBeHidden();
  const card = page.getByRole('listitem').filter({ hasText: 'Kite <b>club</b>' });
  await expect(card).toContainText('1 member');
  await expect(card).toContainText('Owner');

  await card.getByRole('link').click();
  await page.getByRole('button', { name: 'Manage members' }).click();
  const selector = page.getByRole('dialog', { name: 'Kite' });
  await selector.getByText('Add people').click();
  for (const name of ['Clara Whitlock', 'Dele Adeyemi']) {
    await selector.getByLabel('Name, ID or Email').fill(name);
    await selector.getByRole('checkbox', { name: `Select ${name}` }).click();
  }
  await selector.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await selector.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: '3 members' }).click();
  const members = page.getByRole('dialog', { name: 'Members' });
  await members
    .getByRole('listitem')
    .filter({ hasText: 'Dele Adeyemi' })
    .getByRole('button', { name: 'Options' })
    .click();
  await page.getByRole('dialog', { name: 'Actions' }).getByText('Remove Member').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remove Member' }).click();
  await expect(members.getByText('Dele Adeyemi')).toHaveCount(0);
  await members.getByRole('button', { name: 'Close' }).click();

  // An owner who wants to leave is sent to the form, where another member can take over.
  const options = page.locator('sl-group-details').getByRole('button', { name: 'Options' });
  await options.click();
  await page.getByRole('dialog', { name: 'Actions' }).getByText('Leave Group').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Edit Group' }).click();
  const editor = page.getByRole('dialog', { name: 'Edit group' });
  await editor.getByLabel('Name', { exact: true }).fill('Kites');
  await editor.getByRole('combobox', { name: 'Owner' }).click();
  await page.getByRole('option', { name: 'Clara Whitlock' }).click();
  await editor.getByRole('button', { name: 'Save Group' }).click();
  await expect(editor).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Kites', level: 1 })).toBeVisible();

  await options.click();
  await page.getByRole('dialog', { name: 'Actions' }).getByText('Leave Group').click();
  const question = page.getByRole('alertdialog', { name: "leave the group 'Kites'" });
  await question.getByRole('button', { name: 'Leave Group' }).click();
  await expect(page.getByRole('button', { name: 'Join: Kites' })).toBeVisible();
  await page.getByRole('link', { name: 'Groups', exact: true }).first().click();
  await expect(page.getByText('Parent Council')).toBeVisible();
  await expect(page.getByText('Kites')).toHaveCount(0);
});

test('a new parent of a district chooses a school, and then sees its groups @phone', async ({
  page,
  platform,
}) => {
  const region = platform.regions.find(({ country }) => country === 'USA')!;
  const district = region.schools.find(({ people }) => people.has('farida-nazari'))!;
  await openAs(page, 'farida.nazari@home.example', '/');
  const question = page.getByRole('dialog', { name: 'Which schools do your children go to?' });
  await expect(question.getByRole('button', { name: 'Done' })).toBeDisabled();
  await question.getByRole('button', { name: 'Ridgeline High', exact: true }).click();
  await expect(question.getByText('Your School(s)')).toBeInViewport();
  await expect(question.getByText('Ridgeline High', { exact: true })).toBeInViewport();
  await question.getByRole('button', { name: 'Done' }).click();
  await expect(question).toBeHidden();
  expect(district.people.get('farida-nazari')!.parentGroup).toEqual(['ridgeline-high']);
  await expect
    .poll(() => accounts(region).accountOf('farida-nazari').seenScreens.has('DISTRICT_FTUE'))
    .toBe(true);

  await page.goto('/groups/list');
  await expect(page.getByRole('link', { name: 'Ridgeline High Choir' })).toBeVisible();
  await expect(page.getByText('Ridgeline Middle Choir')).toHaveCount(0);
  expect(groups(district).has('ridgeline-middle-choir')).toBe(true);

  // Her second child starts at another school.
  await page.getByRole('button', { name: 'Join: Ridgeline Elementary', exact: true }).click();
  await expect(page.getByRole('link', { name: 'Ridgeline Elementary Choir' })).toBeVisible();
});

test('the search for a school lasts until the school is joined', async ({ page, platform }) => {
  const region = platform.regions.find(({ country }) => country === 'USA')!;
  const district = region.schools.find(({ people }) => people.has('farida-nazari'))!;
  const model = groups(district).get('ridgeline-high')!;
  for (const name of ['Ash', 'Birch', 'Cedar', 'Dogwood', 'Elm', 'Fir']) {
    groups(district).set(name, { ...model, hash: name, name });
  }
  await openAs(page, 'farida.nazari@home.example', '/');
  const question = page.getByRole('dialog', { name: 'Which schools do your children go to?' });
  const search = question.getByPlaceholder('Search');
  await search.fill('ced');
  await expect(question.getByRole('button', { name: 'Ash', exact: true })).toBeHidden();
  groups(district).set('Cedar Park', { ...model, hash: 'Cedar Park', name: 'Cedar Park' });
  // The groups load again when the connection returns.
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(question.getByRole('button', { name: 'Cedar Park', exact: true })).toBeVisible();
  await expect(search).toHaveValue('ced');
  await question.getByRole('button', { name: 'Cedar', exact: true }).click();
  await expect(question.getByRole('button', { name: 'Ash', exact: true })).toBeVisible();
  await expect(search).toHaveValue('');
});

test('an owner shares files and a link, and a deletion that fails brings the file back', async ({
  page,
  platform,
}) => {
  await openAs(page, email('clara.whitlock'), '/groups/view/garden-club/files');
  const files = page.locator('sl-view-group-files-page');
  const entry = (name: string) => files.getByRole('link', { name });
  await expect(entry('Planting calendar')).toBeVisible();
  await files.locator('input[type=file]').setInputFiles(
    ['Seeds.txt', 'Tools.txt'].map(name => ({
      name,
      mimeType: 'text/plain',
      buffer: Buffer.from(name),
    })),
  );
  const upload = page.getByRole('dialog', { name: 'Upload files' });
  await upload.getByRole('button', { name: 'Upload', exact: true }).click();
  await expect(upload).toBeHidden();
  await expect(entry('Tools')).toBeVisible();

  await files.getByRole('button', { name: 'Add a web link' }).click();
  const link = page.getByRole('dialog', { name: 'Add a web link' });
  await link.getByLabel('Paste or type URL').fill('javascript:alert(1)');
  await link.getByRole('button', { name: 'Add' }).click();
  await expect(link.getByText('invalid url')).toBeVisible();
  await link.getByLabel('Paste or type URL').fill('seeds.example/beans');
  await link.getByLabel('Title').fill('Seed shop');
  await link.getByRole('button', { name: 'Add' }).click();
  await expect(link).toBeHidden();
  await expect(entry('Seed shop')).toBeVisible();

  await files.getByRole('button', { name: 'Delete "Seeds"' }).click();
  platform.switches.add('failure');
  const question = page.getByRole('dialog', { name: 'delete this file "Seeds"' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('uh oh, an error occurred')).toBeVisible();
  await expect(entry('Seeds')).toBeVisible();
});

test('a new post marks the card of the group until another member opens it', async ({
  page,
  platform,
}) => {
  const school = platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;
  await openAs(page, email('amara.okonkwo'), '/groups');
  const card = page.getByRole('listitem').filter({ hasText: 'Garden Club' });
  await expect(card).toBeVisible();
  await waitForPush(school, 'amara-okonkwo');
  await expect(card.getByText('New', { exact: true })).toHaveCount(0);

  const post = save(
    school,
    postKind,
    { hash: 'clara-whitlock' },
    create(PostInfoSchema, { title: 'Beans!' }),
  );
  place(school, post, { type: 'group', hash: 'garden-club' });
  await expect(card.getByText('New', { exact: true })).toBeVisible();
  await card.getByRole('link').click();
  await expect(page.getByText('Beans!')).toBeVisible();
  await page.getByRole('link', { name: 'Groups', exact: true }).first().click();
  await expect(card).toBeVisible();
  await expect(card.getByText('New', { exact: true })).toHaveCount(0);
});

test("a group's calendar shows only its own events, and the school's shows all again", async ({
  page,
}) => {
  await openAs(page, email('clara.whitlock'), '/groups/view/garden-club/events');
  const events = page.locator('.week button');
  await expect(events).toHaveText([/Garden Club/]);
  await page.getByRole('radio', { name: 'List' }).check();
  // Today is Tuesday, May 12; the club meets on Thursdays.
  await expect(page.locator('sl-calendar .selected')).toHaveText(['7', '14', '21', '28']);

  await page.getByRole('link', { name: 'Events', exact: true }).first().click();
  await expect(page.getByRole('heading', { name: 'Events', level: 1 })).toBeVisible();
  await expect(events.filter({ hasText: 'House games' })).toBeVisible();
  await expect(events.filter({ hasText: 'Garden Club' })).toBeVisible();
});

test('a long name hides no tab, and the menu opens where the keyboard pressed it', async ({
  page,
  platform,
}) => {
  const school = platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;
  groups(school).get('garden-club')!.name = 'Everybody who digs, plants, waters and weeds '.repeat(
    2,
  );
  await page.setViewportSize({ width: 1024, height: 768 });
  await openAs(page, email('clara.whitlock'), '/groups/view/garden-club');
  const options = page.locator('sl-group-details').getByRole('button', { name: 'Options' });
  await expect(options).toBeVisible();
  const pages = page.getByRole('navigation', { name: 'Pages' });
  await expect(pages.getByRole('link', { name: 'About' })).toBeInViewport({ ratio: 1 });

  const { y } = (await options.boundingBox())!;
  await options.press('Enter');
  const menu = page.getByRole('dialog', { name: 'Actions' });
  await expect.poll(async () => (await menu.boundingBox())?.y).toBeGreaterThan(y);
  await page.keyboard.press('Escape');
  await expect(options).toBeFocused();
});
