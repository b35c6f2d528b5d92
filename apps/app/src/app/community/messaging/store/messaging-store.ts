import { createFeature, createReducer, on } from '@ngrx/store';
import { AppActions } from '#app/session/app-actions.ts';
import { type Conversation, type DirectMessage, timeOf } from '../conversation.ts';
import { MessagingActions as Actions } from './messaging-actions.ts';

interface Load {
  readonly isLoaded: boolean;
  readonly error: unknown;
}

export interface Thread extends Load {
  /** The oldest first. Messages that aren't sent yet come last. */
  readonly messages: readonly DirectMessage[];
}

interface MessagingState {
  readonly conversations: Readonly<Record<number, Conversation>>;
  readonly threads: Readonly<Record<number, Thread>>;
  readonly list: Load;
  /** The value from the sign-in, which counts until the list has loaded. */
  readonly hadUnread: boolean;
}

export const EMPTY_THREAD: Thread = { messages: [], isLoaded: false, error: undefined };

/** How much the device's clock may be ahead of the backend's, in milliseconds. */
const CLOCK_TOLERANCE = 60_000;

const initialState: MessagingState = {
  conversations: {},
  threads: {},
  list: { isLoaded: false, error: undefined },
  hadUnread: false,
};

const inOrder = (a: DirectMessage, b: DirectMessage) =>
  Number(!!a.unsent) - Number(!!b.unsent) ||
  a.createdDate.getTime() - b.createdDate.getTime() ||
  Math.abs(a.id) - Math.abs(b.id);

function changeThread(state: MessagingState, id: number, changes: Partial<Thread>): MessagingState {
  const thread = { ...(state.threads[id] ?? EMPTY_THREAD), ...changes };
  return { ...state, threads: { ...state.threads, [id]: thread } };
}

/**
 * Adds messages or replaces them by ID. The others stay, since a fetch doesn't contain pending or
 * just received messages.
 */
function putMessages(
  state: MessagingState,
  id: number,
  messages: readonly DirectMessage[],
  replacedId?: number,
): MessagingState {
  const held = state.threads[id]?.messages.filter(message => message.id !== replacedId) ?? [];
  const byId = new Map([...held, ...messages].map(message => [message.id, message]));
  return changeThread(state, id, { messages: [...byId.values()].sort(inOrder) });
}

/**
 * Returns the held messages without the unsent ones that are among the new messages of a fetch. Of
 * those, only the answer is late or was lost.
 */
function dropArrived({ messages }: Thread, fetched: readonly DirectMessage[]) {
  const known = new Set(messages.map(({ id }) => id));
  const added = fetched.filter(({ id }) => !known.has(id));
  return messages.filter(({ body, authorPersonHash, createdDate, unsent }) => {
    if (!unsent) return true;
    // An older message may have the same text.
    const earliest = createdDate.getTime() - CLOCK_TOLERANCE;
    const index = added.findIndex(
      one =>
        one.createdDate.getTime() >= earliest &&
        one.body === body &&
        one.authorPersonHash === authorPersonHash &&
        one.images.length === unsent.assetPathList.length,
    );
    // Of two equal messages, only one may have arrived.
    if (index >= 0) added.splice(index, 1);
    return index < 0;
  });
}

function putConversations(state: MessagingState, list: readonly Conversation[]): MessagingState {
  const added = Object.fromEntries(list.map(conversation => [conversation.id, conversation]));
  return { ...state, conversations: { ...state.conversations, ...added } };
}

/**
 * A message may have been sent, received or read after the request, so the later one stays the last,
 * and a conversation that was read stays read until it has a new message.
 */
function putFetched(state: MessagingState, list: readonly Conversation[]): MessagingState {
  const merged = list.map(fetched => {
    const held = state.conversations[fetched.id];
    if (!held || timeOf(held) < timeOf(fetched)) return fetched;
    const { lastMessageDate, lastMessageBody } = held;
    const isSame = timeOf(held) === timeOf(fetched);
    const readStatus = held.readStatus || (isSame && fetched.readStatus);
    return { ...fetched, lastMessageDate, lastMessageBody, readStatus };
  });
  return putConversations(state, merged);
}

function changeConversation(state: MessagingState, id: number, changes: Partial<Conversation>) {
  const conversation = state.conversations[id];
  return conversation ? putConversations(state, [{ ...conversation, ...changes }]) : state;
}

const asLast = ({ createdDate, body }: DirectMessage) => ({
  lastMessageDate: createdDate,
  lastMessageBody: body,
});

export const messagingFeature = createFeature({
  name: 'messaging',
  reducer: createReducer(
    initialState,
    on(AppActions.leftSorla, () => initialState),
    on(AppActions.loadedStartupData, (state, { data }) => ({
      ...state,
      hadUnread: data.hasUnreadDirectMessages,
    })),

    on(Actions.fetchConversations, state => ({
      ...state,
      list: { ...state.list, error: undefined },
    })),
    on(Actions.fetchConversationsSuccess, (state, { conversations }) => ({
      ...putFetched(state, conversations),
      list: { isLoaded: true, error: undefined },
    })),
    on(Actions.fetchConversationsError, (state, { error }) => ({
      ...state,
      list: { ...state.list, error },
    })),
    on(Actions.fetchConversationSuccess, (state, { conversation }) =>
      putFetched(state, [conversation]),
    ),

    on(Actions.fetchMessages, (state, { conversationId: id }) =>
      changeThread(state, id, { error: undefined }),
    ),
    on(Actions.fetchMessagesSuccess, (state, { conversationId: id, messages }) => {
      const held = dropArrived(state.threads[id] ?? EMPTY_THREAD, messages);
      const changed = changeThread(state, id, { messages: held, isLoaded: true });
      return putMessages(changed, id, messages);
    }),
    on(Actions.fetchConversationError, Actions.fetchMessagesError, (state, action) =>
      changeThread(state, action.conversationId, { error: action.error }),
    ),

    on(Actions.sendMessage, (state, { conversationId: id, message }) =>
      putMessages(state, id, [message]),
    ),
    on(Actions.sendMessageSuccess, (state, { conversationId: id, message, tempMessageId }) => {
      // A fetch may have brought the message, with its own time, before the answer to the call.
      const fetched = state.threads[id]?.messages.find(held => held.id === message.id);
      const sent = fetched ?? message;
      const changed = putMessages(state, id, [sent], tempMessageId);
      const conversation = state.conversations[id];
      const time = fetched?.createdDate.getTime() ?? Infinity;
      const hasLater = !!conversation && timeOf(conversation) > time;
      return hasLater ? changed : changeConversation(changed, id, asLast(sent));
    }),
    on(Actions.sendMessageError, (state, { conversationId: id, tempMessageId }) => {
      const message = state.threads[id]?.messages.find(held => held.id === tempMessageId);
      if (!message?.unsent) return state;
      const unsent = { ...message.unsent, hasFailed: true };
      return putMessages(state, id, [{ ...message, unsent }]);
    }),

    on(Actions.receiveNewMessage, (state, { conversationId: id, message }) =>
      changeConversation(putMessages(state, id, [message]), id, {
        ...asLast(message),
        readStatus: false,
      }),
    ),
    on(Actions.markConversationAsRead, (state, { conversationId: id }) =>
      changeConversation(state, id, { readStatus: true }),
    ),
  ),
});
