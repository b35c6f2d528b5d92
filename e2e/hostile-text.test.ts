import { readFile } from 'node:fs/promises';
import { createClient } from '@connectrpc/connect';
import { type Page, expect } from '@playwright/test';
import { addDays } from 'date-fns/addDays';
import { SCHOOL_MORNING } from '../apps/local-platform/src/clock.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { CommentManager } from '#generated/services/comment_manager';
import { Event } from '#generated/services/event';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { Messaging } from '#generated/services/messaging';
import { PbisManager } from '#generated/services/pbis_manager';
import { PeopleCollection } from '#generated/services/people_collection';
import { PeopleManager } from '#generated/services/people_manager';
import { PointsManager } from '#generated/services/points_manager';
import { Poll } from '#generated/services/poll';
import { Post } from '#generated/services/post';
import { SorlaContent } from '#generated/services/sorla_content';
import { SorlaGroup } from '#generated/services/sorla_group';
import { SorlaGroupContent } from '#generated/services/sorla_group_content';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { UserLists } from '#generated/services/user_lists';
import { openAs, test } from './test.ts';
import { transportOf } from './transport-of.ts';

const ATTACK = "document.title='taken'";
/** Each text is both markup for a page and a formula for a spreadsheet. */
const PAYLOADS = [
  `=1+1<img src="//evil.example/a" onerror="${ATTACK}">`,
  `+1"><svg onload="${ATTACK}"><script src="//evil.example/b"></script>`,
  `-1</title></textarea><iframe srcdoc="<script>${ATTACK}</script>"></iframe>`,
  `@a{{constructor.constructor("${ATTACK}")()}}<style>*{background:url(//evil.example/c)}</style>`,
];
const STUDENTS = ['rania-almeida', 'malik-bailey', 'odette-bailey', 'zach-bauer'];
const HELEN = 'helen-marchetti';
const GROUP = 'garden-club';

/**
 * The text that remains where staff may write markup, as in the titles of posts, events and polls.
 */
const LEFT_OF_MARKUP = ['@a{{constructor.constructor('];
/** File names can't contain markup, but could become markup when decoded. */
const FILE_NAMES = PAYLOADS.map(text =>
  text.replaceAll(/[\\/:*?"<>|]/g, sign => `&#${sign.charCodeAt(0)};`),
);

/** Puts each text into names, notes and content that others see, through the calls that the forms make. */
async function writeEverywhere(platform: Platform): Promise<string[]> {
  const office = transportOf(platform, HELEN);
  const passes = createClient(HallPassManager, office);
  const behaviors = createClient(PbisManager, office);
  const checkins = createClient(CheckinManager, office);
  const points = createClient(PointsManager, office);
  const teacher = transportOf(platform, 'clara-whitlock');
  const groups = createClient(SorlaGroup, teacher);
  const messages = createClient(Messaging, teacher);
  const { newConversationId: conversationId } = await messages.startConversation({
    participant: [HELEN],
  });

  let commented = '';
  for (const [index, text] of PAYLOADS.entries()) {
    const student = STUDENTS[index]!;
    const names = { firstName: { newString: text }, lastName: { newString: text } };
    const people = [{ personHash: { value: student }, ...names }];
    await createClient(PeopleManager, office).updatePeople({ people });

    const { hallPassType } = await passes.updateHallPassType({
      hallPassType: { name: text, active: true, defaultHallPassTime: 5 },
    });
    await passes.createHallPass({
      hallPassTypeId: hallPassType!.id,
      personHashIssuedTo: [student],
      note: text,
    });
    const { type } = await behaviors.updateType({
      type: { name: text, categoryId: 1, active: true, points: 1 },
    });
    await behaviors.createBehavior({ typeId: type!.id, recipientIds: [student], message: text });
    const { checkinReason } = await checkins.upsertCheckinReason({
      checkinReason: { name: text, active: true },
    });
    await checkins.checkin({
      checkinReasonId: checkinReason!.id,
      peopleHashes: [student],
      note: text,
    });
    await points.addPoints({
      personHash: [student],
      pointValue: 1,
      reason: text,
      category: 'Other',
    });
    await points.upsertPointReward({ pointReward: { name: text, active: true, pointCost: 1 } });

    await createClient(SorlaGroup, office).create({
      inputs: { name: text, description: text, categoryId: 1 },
    });
    await groups.addFileAssets({
      sorlaGroupHash: GROUP,
      asset: [{ url: 'https://garden.example', name: text }],
    });
    const { contentHash } = await createClient(Post, teacher).new({ title: text, body: text });
    const { contentContextHash } = await createClient(SorlaGroupContent, teacher).addContent({
      sorlaGroupHash: GROUP,
      contentHash,
    });
    commented ||= contentContextHash;
    await createClient(CommentManager, teacher).addComment({ contextHash: commented, text });
    await messages.sendMessage({ conversationId, messageBody: text });
  }
  return [`/home(o:view/${commented})`, `/messaging(o:messaging/c/${conversationId})`];
}

/**
 * Does the same for lists, activities and files, and for an event and a poll that contain all of
 * the texts.
 */
async function writeListsAndContent(platform: Platform) {
  const office = transportOf(platform, HELEN);
  const lists = createClient(MembershipListManager, office);
  const events = createClient(Event, office);
  const publish = async (saved: { contentHash: string }) =>
    (await createClient(SorlaContent, office).addContent(saved)).contentContextHash;

  const stickers: number[] = [];
  for (const [index, text] of PAYLOADS.entries()) {
    const list = { listName: text, listActive: true, members: STUDENTS };
    const sticker = { ...list, listType: 'STICKER' };
    const { membershipList } = await lists.updateMembershipList({ membershipList: sticker });
    stickers.push(membershipList!.listId);
    await lists.updateMembershipList({ membershipList: { ...list, listType: 'SCHOOL_TEAM' } });
    await createClient(UserLists, office).createUserList({
      title: text,
      description: text,
      active: true,
      public: true,
    });
    await createClient(FlexTimeManager, office).upsertFlexTimeActivity({
      flexTimeActivity: {
        name: text,
        description: text,
        location: text,
        createdByPerson: { hash: HELEN },
      },
    });
    await createClient(SorlaManager, office).addFiles({
      file: [{ assetPath: 'local-platform/assets/seed-file-4.pdf', name: FILE_NAMES[index]! }],
    });
  }

  const [title = '', eventHost = '', eventLocation = '', ticketInfo = ''] = PAYLOADS;
  const eventStart = toDateTime(addDays(SCHOOL_MORNING, 1));
  const eventEnd = toDateTime(addDays(SCHOOL_MORNING, 2));
  const event = await publish(
    await events.new({
      title,
      eventHost,
      eventLocation,
      ticketInfo,
      eventStart,
      eventEnd,
      hasTickets: true,
    }),
  );
  const ticket = STUDENTS.map(personHash => ({
    personHash,
    guests: PAYLOADS.map(guestName => ({ guestName })),
  }));
  await events.addEventTickets({ contextHash: event, ticket });
  const choice = PAYLOADS.map(choiceText => ({ choiceText }));
  const poll = await publish(
    await createClient(Poll, office).new({
      question: title,
      pollStyleId: 1,
      pollChoices: { case: 'listPollChoices', value: { choice } },
    }),
  );
  return { stickerId: stickers[0]!, event, poll };
}

async function exportedText(page: Page): Promise<string> {
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export data' }).click();
  return readFile(await (await download).path(), 'utf8');
}

function expectNoFormula(table: string): void {
  for (const text of PAYLOADS) expect(table).toContain(`"'${text.replaceAll('"', '""')}`);
  expect(table).not.toMatch(/(^|,)("[-=+@\t\r]|[=+@])/m);
}

async function visit(page: Page, path: string, shown: readonly string[]): Promise<void> {
  await page.goto(path);
  for (const text of shown) await expect(page.locator('body'), path).toContainText(text);
  await expect(page.locator('iframe, [onerror], [onload]'), path).toHaveCount(0);
  await expect(page, path).not.toHaveTitle('taken');
}

test.describe('markup and formulas that people type', () => {
  test.slow();
  let content: string[];
  let foreignRequests: string[];

  test.beforeEach(async ({ page, context, platform, allowedFaults }) => {
    // Staff may write markup in posts and comments. The browser reports the handlers while the sanitizer
    // reads them in its inert document, and the foreign images that the security policy blocks.
    allowedFaults.push(/inline event handler/, /Loading the image 'http:\/\/evil.example/);
    foreignRequests = [];
    await context.route(/evil\.example/, route => {
      foreignRequests.push(route.request().url());
      return route.abort();
    });
    content = await writeEverywhere(platform);
    await openAs(page, 'helen.marchetti@mapleridge.example', '/tools/notifications');
  });

  test.afterEach(() => {
    expect(foreignRequests).toEqual([]);
  });

  test('stay text on the pages of others', async ({ page }) => {
    for (const path of [
      '/hall-pass/dashboard',
      '/hall-pass/types',
      '/points-manager/rewards',
      '/people',
      '/groups/list',
      `/groups/view/${GROUP}/files`,
    ]) {
      await visit(page, path, PAYLOADS);
    }
    for (const path of [`/groups/view/${GROUP}/feed`, ...content]) {
      await visit(page, path, LEFT_OF_MARKUP);
    }
  });

  test('stay text in lists, files, events and polls', async ({ page, platform }) => {
    const { event, poll } = await writeListsAndContent(platform);
    for (const [path, shown] of [
      ['/home/files', FILE_NAMES],
      ['/people/user-lists', PAYLOADS],
      ['/id/stickers', PAYLOADS],
      ['/flextime/activity-templates', PAYLOADS],
      ['/points-manager/teams', PAYLOADS],
      [`/events/schedule(o:view/${event})`, PAYLOADS.slice(1)],
      [`/home/polls(o:view/${poll})`, LEFT_OF_MARKUP],
    ] as const) {
      await visit(page, path, shown);
    }
  });

  test('stay text in reports and their exports', async ({ page }) => {
    for (const report of [
      'hall-pass/reports/hall_pass_history',
      'behaviors/reports/pbis_history',
      'checkin/reports/checkin_history',
      'points-manager/reports/points_history',
    ]) {
      await visit(page, `/${report}?start_date=2026-05-12&end_date=2026-05-12`, PAYLOADS);
      expectNoFormula(await exportedText(page));
    }
  });
});

test('exported lists of people hold no formula', async ({ platform }) => {
  await writeEverywhere(platform);
  const { stickerId: listId, event: contextHash } = await writeListsAndContent(platform);
  const office = transportOf(platform, HELEN);
  const points = createClient(PointsManager, office);
  for (const chunks of [
    createClient(SorlaPeopleManager, office).exportPeople({}),
    createClient(PeopleCollection, office).exportPeopleForSelector({}),
    createClient(MembershipListManager, office).exportMembershipList({ listId }),
    createClient(Event, office).exportTickets({ contextHash }),
    points.exportLeaderboard({ report: { case: 'team', value: true } }),
    points.exportLeaderboard({ report: { case: 'person', value: true } }),
  ]) {
    const pieces: Uint8Array[] = [];
    for await (const { info } of chunks) if (info.case === 'chunk') pieces.push(info.value);
    expectNoFormula(Buffer.concat(pieces).toString());
  }
});
