/*
 * Holds the direct messages of a school. The store is filled with the seeded conversations through
 * the same `between` and `add` that later messages take, so both follow the same numbering and
 * reading rules. The functions at the end derive from it who takes part in what and who has
 * something unread.
 */
import type { ImageInfo } from '#generated/common';
import { type School, schoolData } from '../school.ts';
import { seededConversations } from './seed-conversations.ts';

/**
 * Message IDs count up across all conversations of the school, so one ID is enough to find a
 * message. `readAt` is filled in place as people read.
 */
export interface StoredMessage {
  readonly id: number;
  readonly time: Date;
  readonly authorHash: string;
  readonly body: string;
  readonly images: readonly ImageInfo[];
  /** When each person has read the message, by their hash. The author counts as having read it. */
  readonly readAt: Map<string, Date>;
}

export interface StoredConversation {
  readonly id: number;
  readonly participants: readonly string[];
  /** The messages, the oldest first. */
  readonly messages: StoredMessage[];
}

function createStore() {
  const all: StoredConversation[] = [];
  let lastMessageId = 0;
  return {
    all,

    /** Returns the conversation between these people. There is only one for the same people. */
    between(hashes: readonly string[]): StoredConversation {
      const participants = [...new Set(hashes)];
      // Neither side has duplicates, so equal length and inclusion mean the same people in any
      // order. A third person makes it another conversation.
      const known = all.find(
        one =>
          one.participants.length === participants.length &&
          one.participants.every(hash => participants.includes(hash)),
      );
      // The ID is the position plus one. It stays unique only as long as no conversation is
      // removed from `all`.
      if (!known) all.push({ id: all.length + 1, participants, messages: [] });
      return known ?? all.at(-1)!;
    },

    add(conversation: StoredConversation, content: Omit<StoredMessage, 'id' | 'readAt'>) {
      const readAt = new Map([[content.authorHash, content.time]]);
      const message: StoredMessage = { ...content, id: ++lastMessageId, readAt };
      conversation.messages.push(message);
      return message;
    },
  };
}

export const conversations = schoolData(school => {
  const store = createStore();
  const seeded = seededConversations(hash => school.people.has(hash), school.seededAt);
  for (const { participants, messages } of seeded) {
    const conversation = store.between(participants);
    for (const { readers, ...content } of messages) {
      const { readAt } = store.add(conversation, content);
      // Seeded readers have read the message at the moment it was sent.
      for (const hash of readers) readAt.set(hash, content.time);
    }
  }
  return store;
});

/**
 * A conversation without messages counts as read.
 */
export const isReadBy = ({ messages }: StoredConversation, personHash: string): boolean =>
  messages.every(({ readAt }) => readAt.has(personHash));

export const conversationsOf = (school: School, personHash: string): StoredConversation[] =>
  conversations(school).all.filter(({ participants }) => participants.includes(personHash));

export const hasUnreadMessages = (school: School, personHash: string): boolean =>
  conversationsOf(school, personHash).some(conversation => !isReadBy(conversation, personHash));
