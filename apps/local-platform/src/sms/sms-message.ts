import type { SmsMessageInfo } from '#generated/sms_message';
import { contentKind } from '../content/content-kind.ts';

export const smsMessageKind = contentKind<SmsMessageInfo>({
  typeString: 'sms_message',
  text: ({ message }) => message,
  shortView: ({ message }, facts) => ({
    case: 'shortSmsMessageCard',
    value: { ...facts, message },
  }),
  longView: ({ message }, facts) => ({ case: 'longSmsMessageCard', value: { ...facts, message } }),
});
