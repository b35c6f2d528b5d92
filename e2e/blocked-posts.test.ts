import { expect } from '@playwright/test';
import { create } from '@bufbuild/protobuf';
import {
  contentStore,
  place,
  release,
  save,
  update,
} from '../apps/local-platform/src/content/content-store.ts';
import { postKind } from '../apps/local-platform/src/posts/post.ts';
import { type PostInfo, PostInfoSchema } from '#generated/post';
import {
  button,
  card,
  composer,
  edit,
  preview,
  publish,
  schoolOf,
  write,
  writeEvent,
  written,
} from './composer.ts';
import { advanceClock, loseNextAnswer, openAs, seeBriefly, test } from './test.ts';

const CLARA = 'clara.whitlock@mapleridge.example';
const HELEN = 'helen.marchetti@mapleridge.example';
const THEO = 'theo.lindqvist@mapleridge.example';
const DAY = 24 * 3_600_000;

// Each test goes through the composer several times, which a busy machine loads slowly.
test.describe.configure({ timeout: 180_000 });

test("a teacher's blocked post comes into the group once it is published anyway", async ({
  page,
}) => {
  await openAs(page, CLARA, '/groups/view/garden-club/feed');
  await page.getByRole('button', { name: 'Add to group' }).click();
  await page.getByRole('menuitem', { name: 'Post', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Create Post' })).toBeVisible();
  await page.reload();
  await write(page, /Share your thoughts/, 'No rudeword among the beans');
  await preview(page);
  await button(page, 'Publish').first().click();
  await page.getByRole('button', { name: 'Publish this' }).click();
  await page.getByRole('button', { name: 'Override' }).click();
  await expect(card(page, 'among the beans')).toBeVisible();
  await expect(composer(page)).toHaveCount(0);
  await page.goto('/groups/view/garden-club/feed(o:content/g/create/post)');
  await expect(composer(page).getByRole('textbox', { name: /Share your/ })).toBeEmpty();
});

test('a blocked post with a date to come is scheduled when its author publishes it anyway', async ({
  page,
}) => {
  await openAs(page, CLARA, '/groups/view/garden-club/feed(o:content/g/create/post)');
  await write(page, /Share your thoughts/, 'No rudeword among the beans');
  await preview(page);
  await composer(page).getByRole('combobox', { name: 'Publish date', exact: true }).click();
  await page.getByRole('button', { name: /May 20,/ }).click();
  await button(page, 'Publish').first().click();
  await page.getByRole('button', { name: 'Publish this' }).click();
  const announced = seeBriefly(page, 'Content Scheduled!');
  await page.getByRole('button', { name: 'Override' }).click();
  await announced;
});

test('a blocked post that is corrected after its date is on top of the feed', async ({ page }) => {
  await openAs(page, CLARA, '/groups/view/garden-club/feed(o:content/g/create/post)');
  await write(page, /Share your thoughts/, 'No rudeword among the beans');
  await preview(page);
  await composer(page).getByRole('combobox', { name: 'Publish date', exact: true }).click();
  await page.getByRole('button', { name: /May 14,/ }).click();
  await button(page, 'Publish').first().click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  const text = composer(page).getByRole('textbox', { name: /Share your thoughts/ });
  await expect(text).toHaveText('No rudeword among the beans');
  await advanceClock(page, 5 * DAY);
  await page.reload();
  await write(page, /Share your thoughts/, 'No weeds among the beans');
  await preview(page);
  await publish(page);
  await expect(card(page, 'No weeds among the beans')).toContainText('a few seconds ago');
});

test("a student's blocked post is corrected in its place, and then appears on its date", async ({
  page,
  platform,
}) => {
  await openAs(page, THEO, '/groups/view/garden-club/feed(o:content/g/create/post)');
  await write(page, /Share your thoughts/, 'No rudeword among the beans');
  await preview(page);
  await button(page, 'Publish').first().click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  const text = composer(page).getByRole('textbox', { name: /Share your thoughts/ });
  await expect(text).toHaveText('No rudeword among the beans');
  await page.reload();
  await write(page, /Share your thoughts/, 'No weeds among the beans');
  await preview(page);
  await composer(page).getByRole('combobox', { name: 'Publish date', exact: true }).click();
  await page.getByRole('button', { name: /May 20,/ }).click();
  const announced = seeBriefly(page, 'Scheduled');
  await publish(page);
  await announced;
  const posts = written(platform, 'among the beans');
  expect(posts).toHaveLength(1);
  expect((posts[0]!.data as PostInfo).body).toContain('No weeds');
  const { placements } = contentStore(schoolOf(platform));
  expect(posts[0]!.contextHashes.map(hash => placements.get(hash))).toMatchObject([
    { state: 'live', owner: { hash: 'garden-club' } },
  ]);
  expect(placements.get(posts[0]!.contextHashes[0]!)!.publishAt.getDate()).toBe(20);
});

test("a student's next post starts empty once the blocked one is published as it was", async ({
  page,
  platform,
}) => {
  const newPost = '/groups/view/garden-club/feed(o:content/g/create/post)';
  const text = composer(page).getByRole('textbox', { name: /Share your thoughts/ });
  const publishBlocked = () => {
    const [post] = written(platform, 'among the beans');
    const { placements } = contentStore(schoolOf(platform));
    release(schoolOf(platform), placements.get(post!.contextHashes[0]!)!);
  };
  await openAs(page, THEO, newPost);
  await write(page, /Share your thoughts/, 'No rudeword among the beans');
  await preview(page);
  await button(page, 'Publish').first().click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await expect(text).toHaveText('No rudeword among the beans');
  await text.press('End');
  await page.keyboard.type('!');
  publishBlocked();
  await page.reload();
  await expect(text).toHaveText('No rudeword among the beans!');
  await text.press('End');
  await page.keyboard.press('Backspace');
  await page.reload();
  await expect(text).toBeEmpty();
});

test("a student's blocked edit stays open until it is corrected, also over a reload", async ({
  page,
}) => {
  const question = page.getByRole('button', { name: 'Edit this' });
  await openAs(page, THEO, '/groups/view/garden-club/feed(o:content/g/create/post)');
  await write(page, /Share your thoughts/, 'Weeds among the beans');
  await preview(page);
  await publish(page);
  await edit(page, 'among the beans');
  await write(page, /Share your thoughts/, 'A rudeword among the beans');
  await preview(page);
  await button(page, 'Save').first().click();
  await expect(question).toBeVisible();
  await page.reload();
  await expect(composer(page)).toContainText('A rudeword among the beans');
  await button(page, 'Save').first().click();
  await question.click();
  await write(page, /Share your thoughts/, 'Weeds among the beans');
  await preview(page);
  await publish(page, 'Save');
  await expect(card(page, 'Weeds among the beans')).toBeVisible();

  await edit(page, 'among the beans');
  await write(page, /Share your thoughts/, 'A rudeword among the beans');
  await preview(page);
  await button(page, 'Save').first().click();
  await page.getByRole('button', { name: 'Delete this' }).click();
  await expect(composer(page)).toHaveCount(0);
  await expect(card(page, 'among the beans')).toHaveCount(0);
});

test('a student finds a blocked edit again among their own content', async ({ page }) => {
  await openAs(page, THEO, '/groups/view/garden-club/feed(o:content/g/create/post)');
  await write(page, /Share your thoughts/, 'Weeds among the beans');
  await preview(page);
  await publish(page);
  await edit(page, 'among the beans');
  await write(page, /Share your thoughts/, 'A rudeword among the beans');
  await preview(page);
  await button(page, 'Save').first().click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await button(page, 'Close').click();
  await expect(composer(page)).toHaveCount(0);

  await page.goto('/home/my-content');
  const post = card(page, 'among the beans');
  await expect(post).toContainText('Blocked');
  await post.getByText('among the beans').click();
  await page.getByRole('dialog', { name: 'Actions' }).getByRole('button', { name: 'Edit' }).click();
  await write(page, /Share your thoughts/, 'Clover among the beans');
  await preview(page);
  await publish(page, 'Save');
  await expect(post).toContainText('Clover');
  await expect(post).not.toContainText('Blocked');
});

test('an edit begins with what a colleague has corrected since the last one was blocked', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const info = create(PostInfoSchema, { body: 'Weeds among the beans' });
  const post = save(school, postKind, { hash: 'theo-lindqvist' }, info);
  place(school, post, { type: 'group', hash: 'garden-club' });
  await openAs(page, THEO, '/groups/view/garden-club/feed');
  await edit(page, 'among the beans');
  await write(page, /Share your thoughts/, 'A rudeword among the beans');
  await preview(page);
  await composer(page).getByRole('combobox', { name: 'Unpublish date', exact: true }).click();
  await page.getByRole('button', { name: /May 20,/ }).click();
  await button(page, 'Save').first().click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await button(page, 'Close').click();
  await expect(composer(page)).toHaveCount(0);
  update(school, post, { ...post.data, body: 'Clover among the beans' });
  await page.reload();
  await edit(page, 'among the beans');
  const text = composer(page).getByRole('textbox', { name: /Share your thoughts/ });
  await expect(text).toHaveText('Clover among the beans');
});

test('a correction whose answer is lost is published once', async ({ page, platform }) => {
  await openAs(page, THEO, '/groups/view/garden-club/feed(o:content/g/create/post)');
  await write(page, /Share your thoughts/, 'No rudeword among the beans');
  await preview(page);
  await button(page, 'Publish').first().click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await write(page, /Share your thoughts/, 'No weeds among the beans');
  await preview(page);
  await loseNextAnswer(page, /Post\/Update$/);
  await button(page, 'Publish').first().click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await publish(page);
  await expect(card(page, 'No weeds among the beans')).toHaveCount(1);
  expect(written(platform, 'among the beans')).toHaveLength(1);
});

test('a blocked event is published without the day that its author removes', async ({ page }) => {
  await openAs(page, HELEN, '/home(o:content/m/create/event)');
  await writeEvent(page, 'A rudeword play', ['May 20', 'May 21']);
  await preview(page);
  await button(page, 'Publish').first().click();
  await page.getByRole('button', { name: 'Edit this' }).click();
  await write(page, 'Event title', 'Spring play');
  await composer(page).getByText('Day 2', { exact: true }).click();
  await button(page, 'Remove day 2').click();
  await preview(page);
  await publish(page);
  await expect(card(page, 'Spring play')).toHaveCount(1);
});
