import { format, isAfter, isThisYear, isToday, isYesterday, subMinutes } from 'date-fns';
import { MINUTE } from '#ui/time/inject-now.ts';
import { relativeTime } from '#ui/time/relative-time.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import type { DirectMessage } from '../conversation.ts';

const RUN_LENGTH = 5 * MINUTE;

export interface MessageRow {
  readonly message: DirectMessage;
  /** The oldest message of a run, which shows the time and the author. */
  readonly isRunHead: boolean;
}

/**
 * Splits messages, the oldest first, into runs: consecutive messages of one author that are less than
 * five minutes older than the newest of them.
 */
export function groupMessageRuns(messages: readonly DirectMessage[]): MessageRow[] {
  const rows: MessageRow[] = [];
  let newest: DirectMessage | undefined;
  for (let index = messages.length - 1; index >= 0; index--) {
    const [message, before] = [messages[index]!, messages[index - 1]];
    newest ??= message;
    const isRunHead =
      before?.authorPersonHash !== message.authorPersonHash ||
      newest.createdDate.getTime() - before.createdDate.getTime() >= RUN_LENGTH;
    if (isRunHead) newest = undefined;
    rows.push({ message, isRunHead });
  }
  return rows.reverse();
}

export function formatMessageTimestamp(date: Date): string {
  const now = new Date();
  if (isAfter(date, subMinutes(now, 5))) return MessagingMessages.JUST_NOW;
  if (isAfter(date, subMinutes(now, 45))) return relativeTime(date);
  if (isToday(date)) return MessagingMessages.TODAY + format(date, 'p');
  if (isYesterday(date)) return MessagingMessages.YESTERDAY + format(date, 'p');
  return format(date, isThisYear(date) ? 'MMM do, p' : 'MMM do yyyy, p');
}
