import { Code, ConnectError } from '@connectrpc/connect';
import { SmsMessage } from '#generated/services/sms_message';
import type { SmsMessageInfo } from '#generated/sms_message';
import { AUTHORING_ACCESS, authoringCalls } from '../content/authoring-calls.ts';
import { contentKind } from '../content/content-kind.ts';
import { contentPublished } from '../content/content-store.ts';
import { maySee } from '../content/may-see.ts';
import { outbox } from '../outbox.ts';
import { displayNameOf } from '../people/person-view.ts';
import { platformService } from '../platform-service.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { getSetting } from '../sorla/sorla-settings.ts';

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
    check(_actor, sms) {
      requireRight(getSetting(school, 'ENABLE_SMS'));
      if (!sms.message.trim()) throw new ConnectError('The text is missing', Code.InvalidArgument);
      return sms;
    },
  }),
);

contentPublished.on((school, placement) => {
  const { content } = placement;
  if (!smsMessageKind.is(content)) return;
  const mail = {
    subject: `Text message from ${sorlaRecord(school).name}`,
    text: content.data.message,
  };
  const readers = [...school.people.values()].filter(
    person => !person.isArchived && maySee(actorOf(school, person), placement),
  );
  outbox(school.region).unshift(...readers.map(person => ({ ...mail, to: displayNameOf(person) })));
});
