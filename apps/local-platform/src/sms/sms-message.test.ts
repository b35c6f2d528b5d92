/*
 * Tests when a published text message reaches the outbox, and that the quota limits the writing of
 * new texts but not the sending of existing ones. `setUp` builds a platform on a fixed morning
 * with text messages switched on. Most cases call `save` and `place` directly, without the checks
 * of the service, while the quota test goes through the clients.
 */
import { create } from '@bufbuild/protobuf';
import { Code, createClient } from '@connectrpc/connect';
import { startOfDay } from 'date-fns/startOfDay';
import { expect, it } from 'vitest';
import { SmsMessage } from '#generated/services/sms_message';
import { SorlaContent } from '#generated/services/sorla_content';
import { SmsMessageInfoSchema } from '#generated/sms_message';
import { SCHOOL_MORNING } from '../clock.ts';
import { place, save } from '../content/content-store.ts';
import type { Owner } from '../content/placement.ts';
import { sorlaContent } from '../content/placement-calls.ts';
import { outbox } from '../outbox.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { smsQuota } from './send-texts.ts';
import { smsMessageKind, smsMessageService } from './sms-message.ts';

function setUp() {
  const services = [smsMessageService, sorlaContent];
  const { school, transport } = testPlatform(services, {
    caller: 'helen-marchetti',
    now: SCHOOL_MORNING,
  });
  sorlaSettings(school).settings.ENABLE_SMS = true;
  const textsSent = () => outbox(school.region).filter(({ text }) => text === 'Snow day').length;
  return { school, transport, textsSent };
}

const SNOW_DAY = create(SmsMessageInfoSchema, { message: 'Snow day' });
const TODAY = startOfDay(SCHOOL_MORNING);
const SORLA = { type: 'sorla' } as const;
const PROGRAM = { type: 'program', hash: 'winter' } as const;
const IN_PROGRAM = { programContextHash: 'winter-here' };

// The start of today isn't before itself, so the first text goes out, while the second one, from
// 1970, is past. A text that belongs to the program itself isn't sent, whatever its date.
it.each<[string, boolean, Owner, object]>([
  ["today's text of a program", true, SORLA, { ...IN_PROGRAM, publishAt: TODAY }],
  ['a text of a program from before', false, SORLA, { ...IN_PROGRAM, publishAt: new Date(0) }],
  ['the program itself', false, PROGRAM, {}],
])('sends %s: %s', (_, isSent, owner, options) => {
  const { school, textsSent } = setUp();
  const text = save(school, smsMessageKind, { hash: 'robin-vale' }, SNOW_DAY);
  place(school, text, owner, options);
  expect(textsSent() > 0).toBe(isSent);
});

it('sends nothing while text messages are switched off', () => {
  const { school, textsSent } = setUp();
  sorlaSettings(school).settings.ENABLE_SMS = false;
  const text = save(school, smsMessageKind, { hash: 'robin-vale' }, SNOW_DAY);
  place(school, text, SORLA);
  expect(textsSent()).toBe(0);
});

it('refuses new texts once the quota is used up, and sends those written before', async () => {
  const { school, transport, textsSent } = setUp();
  const texts = createClient(SmsMessage, transport);
  const quota = smsQuota(school);
  // Leaves room for a single message. Both calls of `new` below still succeed, because writing a
  // text doesn't raise the count.
  quota.maxSendCount = quota.currentSendCount + 1;
  const before = quota.currentSendCount;
  const [first, second] = [
    await texts.new({ message: 'Snow day' }),
    await texts.new({ message: 'Sno' }),
  ];
  const publish = createClient(SorlaContent, transport).addContent;

  await publish({ contentHash: first.contentHash });
  // The count rises by one for each reader. At least one reader is needed here, or the quota
  // wouldn't be used up and the next call would succeed.
  expect(quota.currentSendCount).toBe(before + textsSent());
  await expect(texts.new({ message: 'More' })).rejects.toMatchObject({
    code: Code.ResourceExhausted,
  });
  const sent = textsSent();
  // The update passes despite the quota, which is checked only for new texts. It also gives the
  // second text the words that `textsSent` looks for, so the same readers make the number double.
  await texts.update({ contentHash: second.contentHash, message: { newString: 'Snow day' } });
  await publish({ contentHash: second.contentHash });
  expect(textsSent()).toBe(2 * sent);
});
