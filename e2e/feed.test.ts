import { type Page, expect } from '@playwright/test';
import type { PollInfo_ListPollChoices } from '#generated/poll';
import { clock } from '../apps/local-platform/src/clock.ts';
import { contentStore, place, save } from '../apps/local-platform/src/content/content-store.ts';
import { storeSvg } from '../apps/local-platform/src/home/seed-pictures.ts';
import { pollKind } from '../apps/local-platform/src/polls/poll.ts';
import { postKind } from '../apps/local-platform/src/posts/post.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { advanceClock, openAs, test } from './test.ts';

const THEO = 'theo.lindqvist@mapleridge.example';
const CLARA = 'clara.whitlock@mapleridge.example';
const DAY = 24 * 60 * 60 * 1000;

const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text });
const contentView = (page: Page) => page.getByRole('dialog', { name: 'View Content' });

/** Scrolls from the last card that is drawn to the next ones, so that no step skips the card. */
async function scrollTo(page: Page, text: string) {
  await expect(async () => {
    if (!(await card(page, text).count())) {
      await page.getByRole('article').last().scrollIntoViewIfNeeded({ timeout: 1000 });
    }
    await expect(card(page, text)).toBeVisible({ timeout: 150 });
    // The list may still replace the card.
    await card(page, text).scrollIntoViewIfNeeded({ timeout: 1000 });
  }).toPass({ intervals: [0] });
  return card(page, text);
}

const schoolOf = (platform: Platform) =>
  platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;

/** Places a copy of a seeded post with other fields. */
function addPost(platform: Platform, fields: object, contextHash: string, publishAt = clock.now()) {
  const school = schoolOf(platform);
  const { data } = contentStore(school).contents.get('library-hours-content')!;
  const content = save(school, postKind, { hash: 'clara-whitlock' }, {
    ...(data as object),
    ...fields,
  } as never);
  place(school, content, { type: 'sorla' }, { contextHash, publishAt });
  return school;
}

test('a student likes a post on the third page and returns to the same place @phone', async ({
  page,
}) => {
  await openAs(page, THEO, '/');
  await expect(page).toHaveURL('/home/feed');
  const post = await scrollTo(page, 'The mural is finished');
  expect(await page.getByRole('article').count()).toBeLessThanOrEqual(20);

  await post.focus();
  const { y } = (await post.boundingBox())!;
  await page.keyboard.press('Enter');
  const like = contentView(page)
    .getByRole('button', { name: /^Like \(/ })
    .first();
  await like.click();
  await expect(like).toHaveAttribute('aria-pressed', 'true');
  const name = await like.locator('.visually-hidden').innerText();
  await page.keyboard.press('Escape');

  await expect(post).toBeFocused();
  await expect(post.getByRole('button', { name, pressed: true })).toBeVisible();
  expect((await post.boundingBox())!.y).toBeCloseTo(y, -1);
});

test('the next posts leave a reader in place who waits for them at the end', async ({ page }) => {
  await openAs(page, THEO, '/home');
  await expect(page.getByRole('article').first()).toBeVisible();
  let answer: () => void;
  const isAnswered = new Promise<void>(resolve => (answer = resolve));
  await page.route(/getContentFeed$/i, async route => {
    await isAnswered;
    await route.continue();
  });
  const last = await scrollTo(page, 'Your ideas for Spirit Week');
  await page
    .getByRole('progressbar', { name: 'Loading' })
    .evaluate(spinner => spinner.scrollIntoView());
  const { y } = (await last.boundingBox())!;
  answer!();
  await expect(card(page, 'Lost and found is overflowing')).toBeVisible();
  expect((await last.boundingBox())!.y).toBeCloseTo(y, -1);
});

test('the start requests the feed once, and Home again after a visit elsewhere', async ({
  page,
}) => {
  await openAs(page, THEO, '/');
  const first = page.getByRole('article').first();
  await expect(first).toBeVisible();
  let calls = 0;
  await page.route(/getContentFeed$/i, route => {
    calls++;
    return route.continue();
  });
  await Promise.all([page.waitForRequest(/LoginManager\/onStartup$/i), page.reload()]);
  await expect(first).toBeVisible();
  expect(calls).toBe(1);

  await page.route(/getContentFeed$/i, () => undefined, { times: 1 });
  await page.reload();
  await page.getByRole('link', { name: 'Groups' }).click();
  await expect(page).toHaveURL(/groups/);
  await page.getByRole('link', { name: 'Home' }).click();
  await expect(first).toBeVisible();
});

test('a student answers a poll, and a failed change brings the answer back', async ({
  page,
  platform,
}) => {
  await openAs(page, THEO, '/home');
  const poll = await scrollTo(page, 'Friday FlexTime slot');
  await expect(poll.locator('sl-odometer')).toHaveCount(0);
  await poll.getByRole('button', { name: 'Ceramics studio' }).click();
  await expect(poll.locator('sl-odometer')).toHaveCount(3);
  await expect(page).toHaveURL('/home/feed');
  const polls = [...contentStore(schoolOf(platform)).contents.values()].filter(one =>
    pollKind.is(one),
  );
  const { info } = polls.find(({ data }) => data.info.question.includes('FlexTime slot'))!.data;
  info.closed = true;
  await poll.getByRole('button', { name: 'Robotics workshop' }).click();
  await expect(page.getByText('This poll is closed')).toBeVisible();
  await expect(poll).toContainText('Poll closed');
  await expect(poll.getByRole('button', { pressed: true })).toContainText('Ceramics studio');
  info.closed = false;

  await page.goto('/home/polls');
  const chosen = poll.getByRole('button', { pressed: true });
  await expect(chosen).toContainText('Ceramics studio');
  platform.switches.add('failure');
  await poll.getByRole('button', { name: 'Robotics workshop' }).click();
  await expect(page.getByText('Your answer could not be saved')).toBeVisible();
  await expect(chosen).toContainText('Ceramics studio');
  await expect(
    card(page, 'theme of the dance').getByRole('button', { name: 'Masquerade' }),
  ).toBeDisabled();
});

test('a student who presses a choice that was replaced sees the new ones', async ({
  page,
  platform,
}) => {
  await openAs(page, THEO, '/home/polls');
  const poll = card(page, 'Friday FlexTime slot');
  const removed = poll.getByRole('button', { name: 'Robotics workshop' });
  await expect(removed).toBeVisible();
  const [data] = [...contentStore(schoolOf(platform)).contents.values()]
    .flatMap(one => (pollKind.is(one) ? one.data : []))
    .filter(({ info }) => info.question.includes('FlexTime slot'));
  const { value } = data!.info.pollChoices as { value: PollInfo_ListPollChoices };
  const index = value.choice.findIndex(one => one.choiceText === 'Robotics workshop');
  value.choice[index] = { ...value.choice[index]!, choiceId: 99, choiceText: 'Drumming' };

  await removed.click();
  await expect(page.getByText('The choices of this poll have changed')).toBeVisible();
  await expect(removed).toHaveCount(0);
  const added = poll.getByRole('button', { name: 'Drumming' });
  await added.click();
  await expect(added).toHaveAttribute('aria-pressed', 'true');
  await expect.poll(() => data!.answers.get('theo-lindqvist')).toBe(99);
});

test('pressing Home shows a scheduled post once its time has come', async ({ page }) => {
  await openAs(page, THEO, '/home(o:view/summer-reading)');
  await expect(contentView(page).getByText('Content Unavailable')).toBeVisible();
  await page.keyboard.press('Escape');
  const first = page.getByRole('article').first();
  await expect(first).toContainText('Early dismissal');
  await first.getByRole('button', { name: '...More' }).click();
  await expect(first).toContainText('tell the office by noon');

  await advanceClock(page, 2.1 * DAY);
  await page.getByRole('link', { name: 'Home' }).click();
  await expect(first).toContainText('The summer reading list');
  await expect(first.getByRole('img', { name: 'Pinned' })).toBeVisible();
});

test.describe('on a touch screen', () => {
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true });

  test('pulling the page down brings the newest content', async ({ page, platform }) => {
    await openAs(page, THEO, '/home');
    await expect(card(page, 'Early dismissal')).toBeVisible();
    addPost(platform, { body: 'The bus to the game leaves at three' }, 'bus-to-the-game');

    const fingers = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...ys: number[]) =>
      fingers.send('Input.dispatchTouchEvent', { type, touchPoints: ys.map(y => ({ x: 200, y })) });
    // The page handles the pull gesture from now on.
    await expect(page.locator('main')).toHaveCSS('overscroll-behavior-y', 'contain');
    await touch('touchStart', 300);
    for (const y of [330, 380, 430, 480]) await touch('touchMove', y);
    await touch('touchEnd');
    await expect(card(page, 'The bus to the game')).toBeVisible();
  });
});

test('an author finds her content and deletes a picture, which returns if that fails', async ({
  page,
  platform,
}) => {
  await openAs(page, CLARA, '/home/my-content');
  const separators = page.locator('sl-date-separator:visible');
  await expect(separators.first()).toHaveText('Upcoming');
  await expect(card(page, 'summer reading')).toContainText('Scheduled for 2 days from now');
  const post = await scrollTo(page, 'The new beds');
  await expect(separators.last()).toHaveText('History');
  await post.getByRole('heading').click();
  await contentView(page).getByRole('button', { name: 'Next picture' }).click();
  await contentView(page).getByRole('button', { name: 'View full screen' }).press('Enter');

  const lightbox = page.locator('sl-picture-carousel.full-screen');
  async function deletePicture() {
    await page.getByRole('button', { name: 'Delete picture' }).click();
    await page
      .getByRole('dialog', { name: 'delete this picture' })
      .getByRole('button', { name: 'Delete', exact: true })
      .click();
  }
  platform.switches.add('failure');
  await deletePicture();
  await expect(page.getByText('Could not delete photo. Try again later.')).toBeVisible();
  await expect(lightbox).toContainText('2 of 4');

  platform.switches.delete('failure');
  const saved = page.waitForResponse('**/sorla.content.Post/Update');
  await deletePicture();
  await saved;
  await page.reload();
  await expect(contentView(page)).toContainText('1 of 3');
  await expect(contentView(page).locator('[src*="garden-3"], [style*="garden-3"]')).toHaveCount(0);
});

test('the chosen picture stays when the browser abandons the glide to it', async ({ page }) => {
  await openAs(page, THEO, '/home(o:view/new-beds)');
  const pictures = contentView(page).locator('sl-swipe-container');
  const position = () => pictures.evaluate(one => Math.round(one.scrollLeft / one.clientWidth));
  await pictures.evaluate(element => {
    element.addEventListener('scroll', function snapBack() {
      if (element.scrollLeft < element.clientWidth * 0.6) return;
      element.removeEventListener('scroll', snapBack);
      element.scrollTo({ left: 0, behavior: 'instant' });
      element.setAttribute('data-abandoned', '');
    });
  });
  await contentView(page).getByRole('button', { name: 'Next picture' }).click();
  await expect(pictures).toHaveAttribute('data-abandoned');
  await expect.poll(position).toBe(1);
  await expect(contentView(page)).toContainText('2 of 4');

  await pictures.hover();
  await page.mouse.wheel(500, 0);
  await expect(contentView(page)).toContainText('3 of 4');
});

test('a designed graphic is drawn, and a hostile one runs nothing', async ({
  page,
  platform,
  allowedFaults,
}) => {
  // The browser reports the handlers while the sanitizer reads them in its inert document.
  allowedFaults.push(/inline event handler/);
  const attack = 'document.title="taken"';
  const school = addPost(platform, { title: 'Filler' }, 'filler');
  const path = storeSvg(
    school,
    'hostile',
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" onload='${attack}'><script>${attack}</script>
      <style>:host { position: fixed; inset: 0 } text { fill: red }</style>
      <foreignObject><img src="x" onerror='${attack}'/></foreignObject>
      <a href='javascript:${attack}'><text id="sorla_text_1" style="font-size: 9px">Default</text></a></svg>`,
  );
  const svgData = { sorla_bg_1: '{broken', sorla_text_1: JSON.stringify('<b>Hello</b>') };
  const designedSvg = { svgUrl: `/${path}`, svgData, svgManipulations: {}, stockImageSlot: [] };
  const body = `<img src="x" onerror='${attack}'><form><input name="password"></form>Harmless`;
  addPost(platform, { body, studioContentInfo: { designedSvg } }, 'hostile');

  await openAs(page, THEO, '/home');
  const hostile = card(page, 'Harmless');
  await expect(hostile.locator('tspan')).toHaveText('<b>Hello</b>');
  await expect(hostile.locator('tspan')).toHaveCSS('fill', 'rgb(255, 0, 0)');
  await expect(
    hostile.locator('script, foreignObject, [onload], [onerror], input, svg a'),
  ).toHaveCount(0);
  await expect(page).not.toHaveTitle('taken');

  await page.goto('/home(o:view/spirit-week)');
  const graphic = contentView(page).locator('sl-designed-svg');
  await expect(graphic.locator('tspan')).toHaveText([
    'Spirit Week',
    'starts Monday',
    'Wear your team color',
  ]);
  await expect(graphic.locator('linearGradient')).toHaveAttribute(
    'gradientTransform',
    'rotate(70 0.5 0.5)',
  );
});

test('a video plays, and a birthday card leads to all of its people', async ({ page }) => {
  await openAs(page, THEO, '/home(o:view/countdown)');
  await page.getByRole('button', { name: 'Play video' }).click();
  const played = () =>
    page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);
  await expect.poll(played).toBeGreaterThan(0);

  await page.goto('/home(o:view/birthdays-2026-05-08)');
  await expect(contentView(page).getByRole('heading', { name: 'FRIDAY, MAY 8th' })).toBeVisible();
  await expect(contentView(page)).toContainText('... +2 More');
  await page.getByRole('button', { name: '8 people are celebrating birthdays.' }).click();
  await expect(page.locator('sl-person-list-element')).toHaveCount(8);
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(contentView(page).getByRole('heading', { name: 'FRIDAY, MAY 8th' })).toBeVisible();
});

test('an opened announcement shows its whole text, with previews of its links', async ({
  page,
  platform,
}) => {
  const school = schoolOf(platform);
  const data = contentStore(school).contents.get('early-dismissal-content')!.data as {
    body: string;
  };
  data.body += '<p>See https://news.example.org/buses</p>';
  await openAs(page, THEO, '/home(o:view/early-dismissal)');
  await contentView(page).getByText('Buses leave').click();
  await expect(contentView(page)).toContainText('tell the office by noon');
  await expect(contentView(page).locator('sl-link-detail')).toBeVisible();
});

test('the lists of polls and likes say when they are empty', async ({ page, platform }) => {
  const school = addPost(platform, { title: 'Open day' }, 'open-day');
  const { placements } = contentStore(school);
  for (const [hash, { content }] of placements) if (pollKind.is(content)) placements.delete(hash);
  await openAs(page, THEO, '/home/polls');
  await expect(page.getByText('No polls have been added yet')).toBeVisible();
  await page.goto('/home(o:view/likes~people/open-day)');
  await expect(page.getByText('Nobody has liked Open day')).toBeVisible();
});

test('Arabic and English paragraphs each take their own side, also in the comment field', async ({
  page,
  platform,
}) => {
  const [arabic, english] = ['مرحبا بالجميع!', 'Hello everybody!'];
  addPost(platform, { body: `<p>${arabic}</p><p>${english}</p><p>${arabic}.</p>` }, 'greeting');
  await openAs(page, CLARA, '/');
  /** Where the text stands in its column, from 0 (left) to 1 (right). */
  const sideOf = (text: string) =>
    page.getByText(text, { exact: true }).evaluate(element => {
      const range = document.createRange();
      range.selectNodeContents(element);
      const own = range.getBoundingClientRect();
      const column = element.closest('sl-clipped-html, sl-comment-input .textarea')!;
      const { left, width } = column.getBoundingClientRect();
      return Math.round((own.left - left) / (width - own.width));
    });
  expect(await Promise.all([arabic, english, `${arabic}.`].map(sideOf))).toEqual([1, 0, 1]);

  // Until the post has loaded, the first keys must not press "Close".
  platform.switches.add('delay');
  await card(page, english).getByRole('button', { name: '0 comments' }).click();
  await expect(contentView(page)).toBeVisible();
  await page.keyboard.press('Space');
  platform.switches.delete('delay');
  await expect(contentView(page).getByText(english, { exact: true })).toBeVisible();
  await expect(page.locator('sl-comment-input [contenteditable=true]')).toBeFocused();
  await page.keyboard.type(`${arabic}!`);
  expect(await sideOf(`${arabic}!`)).toBe(1);
});
