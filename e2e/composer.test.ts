import { type Request, type Route, expect } from '@playwright/test';
import { addDays } from 'date-fns/addDays';
import { clock } from '../apps/local-platform/src/clock.ts';
import { contentStore, remove, update } from '../apps/local-platform/src/content/content-store.ts';
import type { Content, Placement } from '../apps/local-platform/src/content/placement.ts';
import type { EventData } from '../apps/local-platform/src/events/event-data.ts';
import { changeEvent } from '../apps/local-platform/src/events/event-series.ts';
import { outbox } from '../apps/local-platform/src/outbox.ts';
import type { PollData } from '../apps/local-platform/src/polls/poll.ts';
import { smsQuota } from '../apps/local-platform/src/sms/send-texts.ts';
import { sorlaSettings } from '../apps/local-platform/src/sorla/sorla-settings.ts';
import type { EventInfo } from '#generated/event';
import type { PollInfo_ListPollChoices } from '#generated/poll';
import type { PostInfo } from '#generated/post';
import {
  button,
  card,
  chooseAllDay,
  composer,
  edit,
  preview,
  publish,
  schoolOf,
  startWriting,
  write,
  written,
} from './composer.ts';
import {
  advanceClock,
  deliverLate,
  loseNextAnswer,
  openAnotherDevice,
  openAs,
  test,
} from './test.ts';

const HELEN = 'helen.marchetti@mapleridge.example';
const ROBIN = 'robin.vale@mapleridge.example';
const CLARA = 'clara.whitlock@mapleridge.example';
const THEO = 'theo.lindqvist@mapleridge.example';

const picture = (color: string) => ({
  name: `${color}.svg`,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600"><rect width="800" height="600" fill="${color}"/></svg>`,
  ),
});

// Each test goes through several steps of the composer, which a busy machine loads slowly.
test.describe.configure({ timeout: 180_000 });

test('a post survives a reload, and is published on top and by email', async ({
  page,
  platform,
}) => {
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'Post');
  await expect(page.getByRole('textbox', { name: 'Headline' })).toBeFocused();
  const files = ['red', 'green', 'blue'].map(picture);
  await composer(page).locator('input[type=file]').first().setInputFiles(files);
  await write(page, 'Headline', 'Seedling sale');
  await write(page, /Share your thoughts/, 'Every pot is $2');
  await expect(button(page, 'Preview')).toBeEnabled();
  await button(page, 'Close').click();
  await page.getByRole('button', { name: 'Keep as draft' }).click();
  await expect(page).toHaveURL('/home/feed');
  await page.reload();

  await startWriting(page, 'Post');
  await expect(composer(page).getByRole('textbox', { name: 'Headline' })).toHaveText(
    'Seedling sale',
  );
  await preview(page);
  await expect(composer(page).getByRole('heading', { name: 'Seedling sale' })).toBeVisible();
  await composer(page).getByRole('switch', { name: 'Pin this post?' }).click();
  await composer(page).getByRole('switch', { name: 'Send as email?' }).click();
  await page.reload();
  await publish(page);
  await expect(page.getByRole('article').first()).toContainText('Seedling sale');
  await expect.poll(() => outbox(schoolOf(platform).region)[0]?.text).toContain('Seedling sale');
});

test('a press on the upper or lower edge of a field starts its text', async ({
  page,
  platform,
}) => {
  sorlaSettings(schoolOf(platform)).settings.ENABLE_SMS = true;
  await openAs(page, HELEN, '/home');
  for (const [type, name] of [
    ['Post', /Share your thoughts/],
    ['SMS', 'SMS Message'],
  ] as const) {
    await startWriting(page, type);
    const field = page.getByRole('textbox', { name });
    const frame = composer(page).locator('sl-form-field .box').filter({ has: field });
    await expect(field).toBeEditable();
    const { height } = (await frame.boundingBox())!;
    for (const y of [4, height - 4]) {
      await field.blur();
      await frame.click({ position: { x: 40, y } });
      await expect(field).toBeFocused();
    }
    await button(page, 'Close').click();
  }
});

test('a draft keeps its publishing options for their place, and is discarded from its preview', async ({
  page,
}) => {
  const pin = composer(page).getByRole('switch', { name: 'Pin this post?' });
  await openAs(page, HELEN, '/home(o:content/m/create/post)');
  await write(page, /Share your thoughts/, 'Seedling sale');
  await preview(page);
  await pin.click();
  await page.goto('/groups/view/staff-room/feed(o:content/g/preview/post)');
  await expect(pin).not.toBeChecked();
  await page.goto('/home(o:content/m/preview/post)');
  await expect(pin).toBeChecked();

  await button(page, 'Close').click();
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(composer(page)).toHaveCount(0);
  await startWriting(page, 'Post');
  await write(page, /Share your thoughts/, 'Another sale');
  await preview(page);
  await expect(pin).not.toBeChecked();
});

test("an edit in the feed changes a group's pictures, keeps the pin and offers email to the owner", async ({
  page,
  platform,
}) => {
  const post = contentStore(schoolOf(platform)).placements.get('new-beds')! as Placement<PostInfo>;
  const pinEnd = (post.pinEnd = addDays(clock.now(), 2));
  const [, second, third, fourth] = post.content.data.asset;
  post.content.data.asset.unshift('');
  await openAs(page, CLARA, '/home');
  await edit(page, 'The new beds are planted');
  await composer(page)
    .getByRole('button', { name: /Change . Remove/ })
    .click();
  await button(page, 'Delete').click();
  const question = composer(page).filter({
    hasText: 'Are you sure you want to delete this image?',
  });
  await question.last().getByRole('button', { name: 'Delete' }).click();
  await expect(question).toHaveCount(0);
  await button(page, 'Move right').click();
  await preview(page);
  await composer(page).getByRole('switch', { name: 'Send as email?' }).click();
  // The pictures take two updates, of which only the first one arrives.
  let updates = 0;
  await page.route(/Post\/Update/i, route =>
    ++updates === 2 ? route.fulfill({ status: 400 }) : route.continue(),
  );
  await button(page, 'Save').first().click();
  await expect(page.getByText('The changes could not be saved')).toBeVisible();
  expect(post.content.data.asset).toHaveLength(6);
  await publish(page, 'Save');
  expect(post.content.data.asset).toEqual(['', third, second, fourth]);
  expect(post.pinEnd).toEqual(pinEnd);
  await expect
    .poll(() => outbox(schoolOf(platform).region)[0]?.text)
    .toContain('The new beds are planted');
});

test('a video is uploaded, prepared and published', async ({ page }) => {
  await openAs(page, ROBIN, '/home');
  await startWriting(page, 'Video');
  const video = 'apps/local-platform/src/home/countdown.webm';
  const held: Route[] = [];
  await page.route(/ngsw-bypass/, route => void held.push(route));
  await composer(page).locator('input[type=file]').first().setInputFiles(video);
  await expect.poll(() => held).toHaveLength(1);
  await button(page, 'Close').click();
  await expect(page.getByText('The upload has not finished')).toBeVisible();
  await page.keyboard.press('Escape');
  await held[0]!.continue();
  await write(page, 'Title', 'The science fair');
  await expect(composer(page).getByText('The video is being prepared')).toBeVisible();
  await expect(button(page, 'Preview')).toBeDisabled();
  await expect(async () => {
    await advanceClock(page, 3000);
    await expect(button(page, 'Preview')).toBeEnabled({ timeout: 300 });
  }).toPass();
  await preview(page);
  await publish(page);
  await card(page, 'The science fair').press('Enter');
  await composer(page).getByRole('button', { name: 'Play video' }).click();
  await expect(page.locator('video')).toBeVisible();
});

test('a video that is replaced before its upload starts is not sent', async ({ page }) => {
  await openAs(page, ROBIN, '/home');
  await startWriting(page, 'Video');
  const held: Route[] = [];
  let uploads = 0;
  await page.route(/newCloudflareUploadUrl/i, route => void held.push(route));
  page.on('request', request => request.url().includes('ngsw-bypass') && uploads++);
  for (const count of [1, 2]) {
    const video = 'apps/local-platform/src/home/countdown.webm';
    await composer(page).locator('input[type=file]').first().setInputFiles(video);
    await expect.poll(() => held).toHaveLength(count);
    if (count === 1) await button(page, 'Remove video').click();
  }
  for (const route of held) await route.continue();
  await expect(composer(page).getByText('The video is being prepared')).toBeVisible();
  expect(uploads).toBe(1);
});

test('a full graphic takes its colours from its picture', async ({ page, platform }) => {
  await openAs(page, ROBIN, '/home');
  await startWriting(page, 'Full graphic');
  await composer(page).locator('input[type=file]').first().setInputFiles(picture('navy'));
  await preview(page);
  await expect(composer(page).getByLabel('Background color')).toHaveValue('#000080');
  await composer(page).getByLabel('Background color').fill('#203040');
  await button(page, 'Back').click();
  await preview(page);
  await expect(composer(page).getByLabel('Background color')).toHaveValue('#203040');
  await publish(page);
  expect(written(platform, '#203040')).toHaveLength(1);
});

test('an event of two days is published with a price', async ({ page, platform }) => {
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'Event');
  await button(page, 'Preview').click();
  await expect(composer(page).getByText('Banner image is required')).toBeVisible();
  await expect(composer(page).getByText('(dates missing or invalid)')).toBeVisible();
  const banners = composer(page).locator('sl-banner-select2 sl-virtual-feed');
  await banners.evaluate(strip => strip.scrollBy({ left: 900, behavior: 'instant' }));
  await composer(page).getByText('Art', { exact: true }).click();
  await expect.poll(() => banners.evaluate(strip => strip.scrollLeft)).toBe(0);
  await banners.getByRole('button').first().click();
  await write(page, 'Event title', 'Spring play');
  await composer(page).getByRole('combobox', { name: 'Select a category' }).click();
  await page.getByRole('option', { name: 'Arts and music' }).click();
  await chooseAllDay(page, 'Day 1', 'May 20');
  await button(page, 'Additional day').click();
  await chooseAllDay(page, 'Day 2', 'May 21');
  await composer(page).getByRole('switch', { name: 'Ticketed event' }).click();
  await composer(page).getByRole('textbox', { name: '$ Ticket price' }).pressSequentially('1299x');
  await expect(composer(page).getByRole('textbox', { name: '$ Ticket price' })).toHaveValue(
    '12.99',
  );
  await preview(page);
  await expect(composer(page).getByText('Spring play').first()).toBeVisible();
  await publish(page);
  const [event] = written(platform, 'Spring play') as { data: { info: EventInfo } }[];
  expect(event!.data.info).toMatchObject({
    ticketPrice: Math.fround(12.99),
    eventStart: { month: 5, day: 20 },
    additionalDates: [{ eventStart: { month: 5, day: 21 } }],
  });
});

test('an event that is saved unchanged sends nothing but its hash', async ({ page, platform }) => {
  const { contents } = contentStore(schoolOf(platform));
  const { data } = contents.get('project-days-content') as Content<{ info: EventInfo }>;
  Object.assign(data.info, { hasTickets: true, ticketPrice: Math.fround(12.99) });
  await openAs(page, HELEN, '/home(o:content/m/edit/event/project-days-content/project-days)');
  await expect(composer(page).getByText('Day 3')).toBeVisible();
  await expect(composer(page).getByRole('textbox', { name: '$ Ticket price' })).toHaveValue(
    '12.99',
  );
  // Only a day that isn't published yet can be removed.
  await button(page, 'Additional day').click();
  await button(page, 'Remove day 4').click();
  await expect(composer(page).getByText('Day 4')).toHaveCount(0);
  await composer(page).getByText('Day 3').click();
  await expect(button(page, 'Remove day 3')).toHaveCount(0);
  await preview(page);
  const update = page.waitForRequest(/Event\/Update$/);
  await publish(page, 'Save');
  const [frame, field] = [5, 2];
  expect((await update).postDataBuffer()).toHaveLength(
    frame + field + 'project-days-content'.length,
  );
});

test('a day is added to an event while a colleague moves one and deletes another', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const { contents, placements } = contentStore(school);
  const series = contents.get('project-days-content') as Content<EventData>;
  const form = '/home(o:content/m/edit/event/project-days-content/project-days)';
  const days = composer(page).getByText(/^ ?Day \d/);
  await openAs(page, HELEN, form);
  await expect(days).toHaveCount(3);

  const { info } = series.data;
  const [second, third] = info.additionalDates;
  const noon = 12 * 3600 + 1;
  const moved = { ...second!, eventStart: { ...second!.eventStart!, seconds: noon } };
  changeEvent(school, series, { ...info, additionalDates: [moved, third!] });
  remove(school, placements.get('project-days-0')!, { hash: 'clara-whitlock' });

  await button(page, 'Additional day').click();
  await chooseAllDay(page, 'Day 4', 'May 30');
  await preview(page);
  await publish(page, 'Save');
  await expect
    .poll(() => series.data.info.additionalDates)
    .toMatchObject([moved, third, { eventStart: { month: 5, day: 30 } }]);
  expect(placements.get('project-days-0')!.state).toBe('deleted');
  await page.goto(form);
  await expect(days).toHaveCount(3);
});

test('a day that was added without an answer stays where a colleague has moved it', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const series = contentStore(school).contents.get('project-days-content') as Content<EventData>;
  await openAs(page, HELEN, '/home(o:content/m/edit/event/project-days-content/project-days)');
  await button(page, 'Additional day').click();
  await chooseAllDay(page, 'Day 4', 'May 30');
  await preview(page);
  await loseNextAnswer(page, /Event\/Update$/);
  await button(page, 'Save').first().click();
  await expect(page.getByText('This may have been saved')).toBeVisible();

  const { info } = series.data;
  const [second, third, added] = info.additionalDates;
  const moved = { ...added!, eventStart: { ...added!.eventStart!, day: 29 } };
  changeEvent(school, series, { ...info, additionalDates: [second!, third!, moved] });
  await publish(page, 'Save');
  expect(series.data.info.additionalDates).toEqual([second, third, moved]);
});

test('after a failed placement, another attempt leaves one announcement', async ({
  page,
  platform,
}) => {
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'Announcement');
  await expect(button(page, 'Preview')).toBeDisabled();
  await write(page, 'Headline', 'Snow');
  await page.keyboard.insertText('!'.repeat(252));
  const reason = composer(page).getByText('Headline: max length is 255, you have 256');
  await expect(reason).toBeVisible();
  await write(page, 'Headline', 'No school on Monday');
  await preview(page);
  await page.route(/SorlaContent\/addContent/i, route => route.abort(), { times: 1 });
  await button(page, 'Publish').first().click();
  await expect(page.getByText('This may have been saved')).toBeVisible();
  await publish(page);
  await expect(card(page, 'No school on Monday')).toHaveCount(1);
  expect(written(platform, 'No school on Monday')).toHaveLength(1);

  // The draft is gone, so a link to its preview leads to the empty form.
  await page.goto('/home(o:content/m/preview/announcement)');
  await expect(page.getByRole('heading', { name: 'Create Announcement' })).toBeVisible();
});

test('a slow publication keeps its composer open, goes out once, and spares the next text', async ({
  page,
  platform,
  context,
}) => {
  const composerUrl = '/groups/view/garden-club/feed(o:content/g/create/post)';
  const held: Route[] = [];
  const publishSlowly = async () => {
    await page.route(/Post\/New$/, route => void held.push(route), { times: 1 });
    await button(page, 'Publish').first().click();
    await expect.poll(() => held).toHaveLength(1);
  };
  await openAs(page, CLARA, composerUrl);
  await write(page, /Share your thoughts/, 'The beans are ripe');
  await preview(page);
  const otherTab = await context.newPage();
  await otherTab.goto(composerUrl);
  const text = composer(otherTab).getByRole('textbox', { name: /Share your thoughts/ });
  await expect(text).toHaveText('The beans are ripe');

  await publishSlowly();
  await page.keyboard.press('Escape');
  await page.goBack();
  await expect(composer(page).locator('.form')).toHaveAttribute('inert');
  await write(otherTab, /Share your thoughts/, 'The peas are next');
  await preview(otherTab);
  await expect(composer(page)).toBeVisible();
  await held.pop()!.continue();
  await expect(composer(page)).toHaveCount(0);
  await expect(card(page, 'The beans are ripe')).toBeVisible();

  // The other tab publishes the same text at the same time.
  await page.getByRole('button', { name: 'Add to group' }).click();
  await page.getByRole('menuitem', { name: 'Post', exact: true }).click();
  await preview(page);
  await publishSlowly();
  await otherTab.evaluate(() => {
    const timeout = AbortSignal.timeout.bind(AbortSignal);
    AbortSignal.timeout = limit => {
      // Other waits are longer than that for the turn.
      if (limit > 30_000) return timeout(limit);
      AbortSignal.timeout = timeout;
      return timeout(100);
    };
  });
  await button(otherTab, 'Publish').first().click();
  await expect(otherTab.getByText('Another tab is still sending this')).toBeVisible();
  await button(otherTab, 'Publish').first().click();
  await expect(otherTab.locator('sl-loader-overlay')).toBeVisible();
  await held.pop()!.continue();
  await expect(composer(page)).toHaveCount(0);
  await expect(text).toBeEmpty();
  const posts = ['The beans are ripe', 'The peas are next'].map(one => written(platform, one));
  const { placements } = contentStore(schoolOf(platform));
  expect(
    posts.map(found => found.map(({ contextHashes: [hash] }) => placements.get(hash!)!.owner)),
  ).toEqual(posts.map(() => [{ type: 'group', hash: 'garden-club' }]));
});

test('a text message is published and goes out', async ({ page, platform }) => {
  const school = schoolOf(platform);
  sorlaSettings(school).settings.ENABLE_SMS = true;
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'SMS');
  await write(page, 'SMS Message', 'School closes at 1 pm');
  await preview(page);
  await publish(page);
  await expect(card(page, 'School closes at 1 pm')).toBeVisible();
  expect(outbox(school.region)[0]!.text).toBe('School closes at 1 pm');
});

test('a text message is refused once the school has sent all of its messages', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  sorlaSettings(school).settings.ENABLE_SMS = true;
  smsQuota(school).maxSendCount = 120;
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'SMS');
  await write(page, 'SMS Message', 'School closes at 1 pm');
  await preview(page);
  await button(page, 'Publish').first().click();
  await expect(page.getByText('Your school has sent all of its text messages')).toBeVisible();
});

test('a text message whose answer a reload has cut off goes out once', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  sorlaSettings(school).settings.ENABLE_SMS = true;
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'SMS');
  await write(page, 'SMS Message', 'School closes at 1 pm');
  await preview(page);

  // The backend publishes, but its answer never arrives.
  await page.evaluate(() => {
    const send = window.fetch.bind(window);
    window.fetch = async (url, init) => {
      const response = await send(url, init);
      return (url as string).endsWith('/addContent') ? new Promise(() => undefined) : response;
    };
  });
  const isPublished = page.waitForResponse('**/addContent');
  await button(page, 'Publish').first().click();
  await isPublished;
  const question = page.waitForEvent('dialog').then(dialog => dialog.accept());
  await page.reload();
  await question;
  const sent = outbox(school.region).length;
  expect(outbox(school.region)[0]!.text).toBe('School closes at 1 pm');
  await publish(page);
  await expect(card(page, 'School closes at 1 pm')).toHaveCount(1);
  expect(outbox(school.region)).toHaveLength(sent);
});

test('a text message that a slow backend publishes after a reload goes out once', async ({
  page,
  platform,
}) => {
  sorlaSettings(schoolOf(platform)).settings.ENABLE_SMS = true;
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'SMS');
  await write(page, 'SMS Message', 'School closes at 1 pm');
  await preview(page);
  const late: Request[] = [];
  await page.route('**/addContent', route => void late.push(route.request()), { times: 1 });
  await button(page, 'Publish').first().click();
  await expect.poll(() => late).toHaveLength(1);
  page.once('dialog', dialog => void dialog.accept());
  await page.reload();

  const isLooking = page.waitForResponse('**/GetContentMetadata');
  await button(page, 'Publish').first().click();
  await isLooking;
  await deliverLate(page, late[0]!);
  await expect(composer(page)).toHaveCount(0);
  await expect(card(page, 'School closes at 1 pm')).toHaveCount(1);
  const messages = written(platform, 'School closes at 1 pm');
  expect(messages.flatMap(({ contextHashes }) => contextHashes)).toHaveLength(1);
});

test('a student cannot open the form of an announcement', async ({ page }) => {
  await openAs(page, THEO, '/home/feed(o:content/m/create/announcement)');
  await expect(page.getByRole('heading', { name: 'Home' })).toBeVisible();
  await expect(page).not.toHaveURL(/content/);
  await expect(composer(page)).toHaveCount(0);
});

test('a poll is published, and a student answers it', async ({ page, platform, browser }) => {
  await openAs(page, HELEN, '/home');
  await startWriting(page, 'Poll');
  await write(page, /Enter your question/, 'Where shall we go?');
  await write(page, /Enter 1st choice/, 'To the lake');
  await write(page, /Enter 2nd choice/, '  ');
  await expect(composer(page).getByRole('status')).toHaveText('Write a text for each choice');
  await expect(button(page, 'Preview')).toBeDisabled();
  await write(page, /Enter 2nd choice/, 'To the museum');
  await preview(page);
  await publish(page);

  const student = await openAnotherDevice(browser, platform);
  await openAs(student, THEO, '/home');
  await card(student, 'Where shall we go?').getByRole('button', { name: 'To the lake' }).click();
  await expect(
    card(student, 'Where shall we go?').getByRole('button', { pressed: true }),
  ).toBeVisible();
  await student.context().close();
});

test('a poll keeps its votes when two people add a choice and one closes it', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const poll = contentStore(school).contents.get('friday-club-content') as Content<PollData>;
  await openAs(page, HELEN, '/home(o:content/m/edit/poll/friday-club-content/friday-club)');
  await button(page, 'Add choice').click();
  await write(page, /Enter 4th choice/, 'Juggling');
  await preview(page);

  const { info, answers } = poll.data;
  const list = info.pollChoices.value as PollInfo_ListPollChoices;
  const choice = [...list.choice, { ...list.choice[0]!, choiceId: 9, choiceText: 'Origami' }];
  const pollChoices = { case: 'listPollChoices', value: { ...list, choice } } as const;
  update(school, poll, { ...poll.data, info: { ...info, pollChoices } });
  answers.set('theo-lindqvist', 9);
  const votes = [...answers];

  await button(page, 'Close poll now').click();
  await publish(page, 'Save');
  expect(poll.data.info.closed).toBe(true);
  const { choice: saved } = poll.data.info.pollChoices.value as PollInfo_ListPollChoices;
  expect(saved.slice(3).map(one => one.choiceText)).toEqual(['Origami', 'Juggling']);
  expect([...poll.data.answers]).toEqual(votes);
});

test('a poll returns to its form when two people have together removed too many choices', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const poll = contentStore(school).contents.get('friday-club-content') as Content<PollData>;
  const { info } = poll.data;
  const list = info.pollChoices.value as PollInfo_ListPollChoices;
  const [first, second, third] = list.choice;
  await openAs(page, HELEN, '/home(o:content/m/edit/poll/friday-club-content/friday-club)');
  await write(page, /Enter your question/, 'Which club? ');
  await button(page, 'Remove 1st choice').click();
  await preview(page);

  const choices = { ...list, choice: [first!, second!] };
  const pollChoices = { case: 'listPollChoices', value: choices } as const;
  update(school, poll, { ...poll.data, info: { ...info, pollChoices } });
  await button(page, 'Save').first().click();
  await expect(page.getByText('Somebody else has changed this meanwhile')).toBeVisible();
  await expect(composer(page).getByText('A poll needs 2 to 10 choices')).toBeVisible();
  await expect(composer(page).getByText(second!.choiceText)).toBeVisible();
  await expect(composer(page).getByText(third!.choiceText)).toBeHidden();

  await button(page, 'Add choice').click();
  await write(page, /Enter 2nd choice/, 'Juggling');
  await preview(page);
  await publish(page, 'Save');
  await expect.poll(() => poll.data.info.question).toContain('Which club?');
  const { choice } = poll.data.info.pollChoices.value as PollInfo_ListPollChoices;
  expect(choice.map(({ choiceText }) => choiceText)).toEqual([second!.choiceText, 'Juggling']);
});

test('a post stays a draft when its author has opened another Sorla on another device', async ({
  page,
  platform,
}) => {
  test.slow();
  const { openSchools, schools } = platform.regions[0]!;
  await openAs(page, ROBIN, '/home');
  await startWriting(page, 'Post');
  await write(page, 'Headline', 'Bake sale on Friday');
  await preview(page);
  const questions: Route[] = [];
  let isCutOff = true;
  await page.route(/readUserSorla$/i, route =>
    isCutOff ? route.abort() : void questions.push(route),
  );
  openSchools.set('robin-vale', schools[1]!);
  await button(page, 'Publish').first().click();
  await expect(page.getByText('The content could not be published')).toBeVisible();

  isCutOff = false;
  await button(page, 'Publish').first().click();
  await expect.poll(() => questions.length).toBeGreaterThan(0);
  const asked = questions.length;
  await page.clock.fastForward(30_000);
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect.poll(() => questions.length).toBeGreaterThan(asked);
  // The answer for which the post waits comes last.
  for (let route = questions.pop(); route; route = questions.pop()) {
    await route.continue();
    await (await route.request().response())?.finished();
  }
  await page.unroute(/readUserSorla$/i);
  const question = page.getByRole('alertdialog', { name: 'Fairhollow High School is open now' });
  await question.getByRole('button', { name: 'Stay here' }).click();
  await expect(composer(page)).toContainText('Bake sale on Friday');

  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await question.getByRole('button', { name: 'Go on there' }).click();
  await expect(page.getByText('Fairhollow High School').first()).toBeVisible();
  const contents = schools.flatMap(school => [...contentStore(school).contents.values()]);
  expect(contents.filter(({ data }) => (data as PostInfo).title === 'Bake sale on Friday')).toEqual(
    [],
  );
});
