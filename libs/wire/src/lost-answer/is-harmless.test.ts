import { globSync } from 'node:fs';
import type { DescFile, DescMethod, DescService } from '@bufbuild/protobuf';
import { beforeAll, expect, it } from 'vitest';
import { isHarmless, isReading } from './is-harmless.ts';

/** The calls of all services, by "Service.call". */
const calls = new Map<string, DescMethod>();

beforeAll(async () => {
  const files = globSync(`${process.cwd()}/libs/generated-grpc-web/src/services/*_pb.js`);
  const modules = await Promise.all(files.map(file => import(file) as Promise<object>));
  for (const value of modules.flatMap(
    module => Object.values(module) as (DescFile | DescService)[],
  )) {
    if (value.kind !== 'service') continue;
    for (const method of value.methods) calls.set(`${value.name}.${method.localName}`, method);
  }
});

it.each([
  ['a list', 'HallPassManager.getHallPasses', 'reads'],
  ['a live list', 'ContentFeed.streamContentFeed', 'reads'],
  ['an opened post', 'ContentViews.loadContent', 'reads'],
  ['a leaderboard', 'PointsManager.personLeaderboard', 'reads'],
  ['a downloaded file', 'SorlaPeopleManager.exportPeople', 'reads'],
  ['whether a place is free', 'FlexTimeManager.validateAssign', 'reads'],
  ['the groups of the person', 'LoginManager.onStartup', 'reads'],
  // The same number stands for another conversation in another Sorla.
  ['the number of a conversation', 'Messaging.startConversation', 'reads'],

  // It says which Sorla is open, so its answer may be from any.
  ['the session check', 'LoginManager.validate', 'is harmless'],
  ['the filter of a live list', 'ContentFeed.streamContentFeedControl', 'is harmless'],
  ['a post that nobody sees yet', 'Post.new', 'is harmless'],
  ['a notification that was seen', 'NotificationManager.markRead', 'is harmless'],

  ['an answer to a challenge', 'ChallengeResponse.new', 'writes'],
  ['a check-in at an event', 'Event.checkInUsers', 'writes'],
  ['an import that reports its progress', 'PbisManager.importBehaviors', 'writes'],
])('%s: %s %s', (_, call, expected) => {
  const method = calls.get(call)!;
  const kind = isReading(method) ? 'reads' : isHarmless(method) ? 'is harmless' : 'writes';
  expect(kind).toBe(expected);
});

/** With these words, the names of calls begin that write. */
const WRITING =
  'accept activate add approve archive assign bulk cancel change check(In|Out|in|out) clone complete create deactivate decline delete expire generate go import invite join leave like move new override process redeem register remove replace report republish resend reset resolve self send set start sync toggle trigger undo unlike unlink unpin unset update upsert';

it('has no call of which nobody has said whether it writes', () => {
  const isWriting = new RegExp(`^(${WRITING.replaceAll(' ', '|')})(?![a-z])`);
  const unclear = [...calls].filter(
    ([, method]) => !isHarmless(method) && !isWriting.test(method.localName),
  );
  expect(unclear.map(([name]) => name)).toEqual([]);
});
