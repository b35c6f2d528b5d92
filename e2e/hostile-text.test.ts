import { readFile } from 'node:fs/promises';
import { createClient } from '@connectrpc/connect';
import { createGrpcWebTransport } from '@connectrpc/connect-node';
import { type Page, expect } from '@playwright/test';
import { issueIdToken } from '../apps/local-platform/src/session/issue-id-token.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { CommentManager } from '#generated/services/comment_manager';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { Messaging } from '#generated/services/messaging';
import { PbisManager } from '#generated/services/pbis_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { PointsManager } from '#generated/services/points_manager';
import { Post } from '#generated/services/post';
import { SorlaGroup } from '#generated/services/sorla_group';
import { SorlaGroupContent } from '#generated/services/sorla_group_content';
import { openAs, test } from './test.ts';

const ATTACK = "document.title='taken'";
/** Each is markup for a page, and a formula for a spreadsheet. */
const PAYLOADS = [
  `=1+1<img src="//evil.example/a" onerror="${ATTACK}">`,
  `+1"><svg onload="${ATTACK}"><script src="//evil.example/b"></script>`,
  `-1</title></textarea><iframe srcdoc="<script>${ATTACK}</script>"></iframe>`,
  `@a{{constructor.constructor("${ATTACK}")()}}<style>*{background:url(//evil.example/c)}</style>`,
];
const STUDENTS = ['rania-almeida', 'malik-bailey', 'odette-bailey', 'zach-bauer'];
const HELEN = 'helen-marchetti';
const GROUP = 'garden-club';

/** Puts each text into names, notes and content that others see, through the calls that the forms make. */
async function writeEverywhere({ regions, url }: Platform): Promise<string[]> {
  const [region] = regions;
  const as = (hash: string) =>
    createGrpcWebTransport({
      baseUrl: url,
      httpVersion: '1.1',
      interceptors: [
        next => request => {
          const person = region!.schools[0]!.people.get(hash)!;
          request.header.set('token', issueIdToken(region!, person, 60_000));
          return next(request);
        },
      ],
    });
  const office = as(HELEN);
  const passes = createClient(HallPassManager, office);
  const behaviors = createClient(PbisManager, office);
  const checkins = createClient(CheckinManager, office);
  const points = createClient(PointsManager, office);
  const teacher = as('clara-whitlock');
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

async function exportedText(page: Page): Promise<string> {
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export data' }).click();
  return readFile(await (await download).path(), 'utf8');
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
      await visit(page, path, ['@a{{constructor.constructor(']);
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
      const table = await exportedText(page);
      for (const text of PAYLOADS) expect(table).toContain(`"'${text.replaceAll('"', '""')}"`);
      expect(table).not.toMatch(/(^|,)"?[=+@]/m);
    }
  });
});
