/*
 * Defines text messages as a kind of content and sends them when they are published. Writing and
 * sending are separate steps: the service checks the setting, the quota and the words when a text
 * is written, and the listener on `contentPublished` later sends it to the readers of the
 * placement. The listener is registered when this module loads.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { startOfDay } from 'date-fns/startOfDay';
import { SmsMessage } from '#generated/services/sms_message';
import type { SmsMessageInfo } from '#generated/sms_message';
import { clock } from '../clock.ts';
import { AUTHORING_ACCESS, authoringCalls } from '../content/authoring-calls.ts';
import { contentKind } from '../content/content-kind.ts';
import { contentPublished } from '../content/content-store.ts';
import { readersOf } from '../content/readers-of.ts';
import { displayNameOf } from '../people/person-view.ts';
import { platformService } from '../platform-service.ts';
import { requireRight } from '../roles/actor-of.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { isQuotaUsedUp, sendTexts } from './send-texts.ts';

export const smsMessageKind = contentKind<SmsMessageInfo>({
  typeString: 'sms_message',
  text: ({ message }) => message,
  shortView: ({ message }, facts) => ({
    case: 'shortSmsMessageCard',
    value: { ...facts, message },
  }),
  longView: ({ message }, facts) => ({ case: 'longSmsMessageCard', value: { ...facts, message } }),
});

export const smsMessageService = platformService(SmsMessage, AUTHORING_ACCESS, school =>
  authoringCalls(school, smsMessageKind, {
    check(_actor, sms, before) {
      requireRight(getSetting(school, 'ENABLE_SMS'));
      // `before` is missing only for a new text, so an existing one can still be edited after the
      // quota is used up.
      if (!before && isQuotaUsedUp(school)) {
        throw new ConnectError('All text messages have been sent', Code.ResourceExhausted);
      }
      if (!sms.message.trim()) throw new ConnectError('The text is missing', Code.InvalidArgument);
      return sms;
    },
  }),
);

contentPublished.on((school, placement) => {
  const { content, owner, programContextHash, publishAt } = placement;
  // Publications of other kinds arrive here too. The setting is read again, as it may have been
  // switched off since the text was written.
  if (!smsMessageKind.is(content) || !getSetting(school, 'ENABLE_SMS')) return;
  // Schools get a program's texts on its days, but not for the days before they have added it.
  const isPast = !!programContextHash && publishAt < startOfDay(clock.now());
  if (owner.type === 'program' || isPast) return;
  const text = {
    subject: `Text message from ${sorlaRecord(school).name}`,
    text: content.data.message,
  };
  const readers = readersOf(school, placement, 'text');
  // Each reader gets an entry of their own, and `sendTexts` counts entries, so a text to 30
  // readers uses 30 messages of the quota.
  sendTexts(
    school,
    readers.map(person => ({ ...text, to: displayNameOf(person) })),
  );
});
