import { afterEach, expect, it, vi } from 'vitest';
import { fuzzySearch } from '#domain/fuzzy-search/fuzzy-search.ts';
import type { Conversation, DirectMessage } from '../conversation.ts';
import { MessagingActions } from '../store/messaging-actions.ts';
import { messagingFeature } from '../store/messaging-store.ts';
import { formatMessageTimestamp, groupMessageRuns } from './group-message-runs.ts';
import { shortenFileName } from './shorten-file-name.ts';

afterEach(() => void vi.useRealTimers());

const message = (id: number, authorPersonHash = 'a', minute = id): DirectMessage => ({
  id,
  authorPersonHash,
  createdDate: new Date(2026, 4, 12, 10, minute),
  body: '',
  statusMap: {},
  images: [],
});

it.each([
  ['2026-05-12T10:20', 'Just now'],
  ['2026-05-12T10:10', '5 minutes ago'],
  ['2026-05-12T09:30', 'Today, 9:30 AM'],
  ['2026-05-11T23:59', 'Yesterday, 11:59 PM'],
  ['2026-01-05T15:05', 'Jan 5th, 3:05 PM'],
  ['2025-12-31T23:59', 'Dec 31st 2025, 11:59 PM'],
])('shows %s as "%s"', (time, text) => {
  vi.setSystemTime(new Date('2026-05-12T10:15'));
  expect(formatMessageTimestamp(new Date(time))).toBe(text);
});

it.each([
  [
    [message(0), message(3), message(6)],
    [0, 3],
  ],
  [
    [message(0), message(5)],
    [0, 5],
  ],
  [
    [message(1), message(2, 'b'), message(3)],
    [1, 2, 3],
  ],
])('measures a run from its newest message (%#)', (messages, heads) => {
  const rows = groupMessageRuns(messages).filter(({ isRunHead }) => isRunHead);
  expect(rows.map(row => row.message.id)).toEqual(heads);
});

it.each([
  ['holiday-photo.jpg', 'holiday-ph.jpg'],
  ['picture.png', 'picture.png'],
  ['scan.2026.05.12.jpeg', 'scan.2026..jpeg'],
])('uploads %s as %s', (name, uploaded) => {
  expect(shortenFileName(new File([], name)).name).toBe(uploaded);
});

it('keeps pending and pushed messages through a fetch, and holds each message once', () => {
  const conversationId = 7;
  const unsent = { hasFailed: false, assetPathList: [] };
  const pending = { ...message(-1, 'a', 0), body: 'Hi', unsent };
  let state = messagingFeature.reducer(undefined, { type: 'start' });
  const idsAfter = (action: { type: string }) => {
    state = messagingFeature.reducer(state, action);
    return state.threads[conversationId]!.messages.map(({ id }) => id);
  };
  idsAfter(MessagingActions.sendMessage({ conversationId, message: pending }));
  idsAfter(MessagingActions.receiveNewMessage({ conversationId, message: message(3) }));

  const messages = [message(2), message(1)];
  expect(idsAfter(MessagingActions.fetchMessagesSuccess({ conversationId, messages }))).toEqual([
    1, 2, 3, -1,
  ]);
  // The message has arrived, but the answer to its call has not.
  const arrived = { ...message(4), body: 'Hi' };
  const fetched = { conversationId, messages: [...messages, arrived] };
  expect(idsAfter(MessagingActions.fetchMessagesSuccess(fetched))).toEqual([1, 2, 3, 4]);
  idsAfter(MessagingActions.receiveNewMessage({ conversationId, message: message(5) }));
  const sent = { conversationId, tempMessageId: -1, message: message(4, 'a', 6) };
  expect(idsAfter(MessagingActions.sendMessageSuccess(sent))).toEqual([1, 2, 3, 4, 5]);
});

it('shows a sent message in the list of conversations, however its answer comes', () => {
  const conversationId = 7;
  const conversation: Conversation = {
    id: conversationId,
    lastMessageDate: message(1).createdDate,
    lastMessageBody: 'Before',
    participants: [],
    readStatus: true,
  };
  const sent = { ...message(2), body: 'Sent' };
  const answered = MessagingActions.sendMessageSuccess({
    conversationId,
    tempMessageId: -1,
    message: sent,
  });
  const lastAfter = (...actions: { type: string }[]) => {
    const loaded = MessagingActions.fetchConversationSuccess({ conversation });
    const { conversations } = [loaded, ...actions].reduce(messagingFeature.reducer, undefined)!;
    return conversations[conversationId]!.lastMessageBody;
  };
  const fetched = MessagingActions.fetchMessagesSuccess({ conversationId, messages: [sent] });
  const reply = { ...message(3, 'b'), body: 'Reply' };
  const received = MessagingActions.receiveNewMessage({ conversationId, message: reply });
  expect(lastAfter(answered)).toBe('Sent');
  expect(lastAfter(fetched, answered)).toBe('Sent');
  expect(lastAfter(fetched, received, answered)).toBe('Reply');
});

it('drops a failed message once it turns out to have arrived', () => {
  const conversationId = 7;
  const failed = (id: number) => ({
    ...message(id, 'a', 3),
    unsent: { hasFailed: true, assetPathList: [] },
  });
  const actions = [
    MessagingActions.fetchMessagesSuccess({ conversationId, messages: [message(1)] }),
    MessagingActions.sendMessage({ conversationId, message: failed(-1) }),
    MessagingActions.sendMessage({ conversationId, message: failed(-2) }),
    MessagingActions.fetchMessagesSuccess({ conversationId, messages: [message(1), message(2)] }),
  ];
  let state = messagingFeature.reducer(undefined, { type: 'start' });
  for (const action of actions) state = messagingFeature.reducer(state, action);
  expect(state.threads[conversationId]!.messages.map(({ id }) => id)).toEqual([1, 2, -2]);
});

it('keeps a failed message when an older one with the same text is loaded', () => {
  const conversationId = 7;
  const failed = { ...message(-1, 'a', 30), unsent: { hasFailed: true, assetPathList: [] } };
  const actions = [
    MessagingActions.sendMessage({ conversationId, message: failed }),
    // A long conversation arrives in parts.
    MessagingActions.fetchMessagesSuccess({ conversationId, messages: [message(2)] }),
    MessagingActions.fetchMessagesSuccess({ conversationId, messages: [message(2), message(1)] }),
  ];
  let state = messagingFeature.reducer(undefined, { type: 'start' });
  for (const action of actions) state = messagingFeature.reducer(state, action);
  expect(state.threads[conversationId]!.messages.map(({ id }) => id)).toEqual([1, 2, -1]);
});

it('keeps a conversation read when an older answer arrives', () => {
  const unread: Conversation = {
    id: 7,
    lastMessageDate: message(1).createdDate,
    lastMessageBody: 'Hello',
    participants: ['a'],
    readStatus: false,
  };
  const list = MessagingActions.fetchConversationsSuccess({ conversations: [unread] });
  const actions = [list, MessagingActions.markConversationAsRead({ conversationId: 7 }), list];
  let state = messagingFeature.reducer(undefined, { type: 'start' });
  for (const action of actions) state = messagingFeature.reducer(state, action);
  expect(state.conversations[7]!.readStatus).toBe(true);
});

it('keeps the message just sent in the list when an older answer arrives', () => {
  const before: Conversation = {
    id: 7,
    lastMessageDate: message(1).createdDate,
    lastMessageBody: 'Hello',
    participants: ['a'],
    readStatus: true,
  };
  const list = MessagingActions.fetchConversationsSuccess({ conversations: [before] });
  const sent = { ...message(2), body: 'Coming' };
  const actions = [
    list,
    MessagingActions.sendMessageSuccess({ conversationId: 7, tempMessageId: -1, message: sent }),
    list,
    MessagingActions.fetchConversationSuccess({ conversation: before }),
  ];
  let state = messagingFeature.reducer(undefined, { type: 'start' });
  for (const action of actions) state = messagingFeature.reducer(state, action);
  expect(state.conversations[7]!.lastMessageBody).toBe('Coming');
});

it.each([
  ['lucia', [0]],
  ['brandt osakr', [1]],
  ['Иван', [2]],
  ['(', []],
])('finds conversations by "%s"', (text, ids) => {
  const names = ['Lucía Ferreira', 'Dele Adeyemi Oskar Brandt', 'Иван Петров'];
  const conversations = names.map((_, id) => ({ id }) as Conversation);
  const found = fuzzySearch(conversations, ({ id }) => names[id]!, text);
  expect(found.map(({ id }) => id)).toEqual(ids);
});
