import { pluralize } from '#ui/text/format-count.ts';

export const MENTION_TRIGGER = '@';

export interface Mentionable {
  readonly type: 'person' | 'group' | 'event';
  readonly hash: string;
  readonly displayName: string;
  readonly imageUrl?: string;
  readonly badgeIconColor?: string;
}

export const MentionMessages = {
  LIST: 'People, groups and events to mention',
  TYPES: { person: '', group: 'Group', event: 'Event' },
  TYPE_A_NAME: 'Type a name',
  SEARCHING: 'Searching…',
  NO_MATCHES: 'No matches',
  SEARCH_FAILED: 'The search failed. Keep typing to try again.',
  MATCHES: (count: number) => pluralize(count, 'match', 'matches'),
} as const;

export function mentionHtml(hash: string, displayName: string): string {
  const mention = document.createElement('sl-mention');
  mention.setAttribute('hash', hash);
  mention.textContent = MENTION_TRIGGER + displayName;
  return mention.outerHTML;
}

/**
 * Returns the text between the "@" and the caret, if it may be a name: words with single spaces.
 * E-mail addresses don't count.
 */
export const mentionSearchIn = (textBeforeCaret: string): string | undefined =>
  /(?:^|\s)@((?:[^\s@]+(?: [^\s@]+)* ?)?)$/.exec(textBeforeCaret)?.[1];
