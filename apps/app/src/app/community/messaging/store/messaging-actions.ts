/*
 * Declares the NgRx actions through which messaging requests, their results and incoming messages
 * reach the effects and the reducer. A fetch or a send begins with one action and ends with its
 * success or error action, unless the user leaves the Sorla first. Several requests can run at
 * once, so their results identify the conversation they belong to.
 */
import { createAction, props } from '@ngrx/store';
import type { Conversation, DirectMessage } from '../conversation.ts';

interface InConversation {
  readonly conversationId: number;
}
type Failure = InConversation & { readonly error: unknown };
/**
 * The ID which the message had while it was pending. If it was pending as -3 and the backend
 * stored it as 57, the success action has tempMessageId -3 and message.id 57, so the reducer can
 * remove the one and add the other.
 */
type Sending = InConversation & { readonly tempMessageId: number };

/**
 * NgRx matches actions by their type text, so each text must be unique.
 */
export const MessagingActions = {
  fetchConversations: createAction('[Messaging] Fetch Conversations'),
  fetchConversationsSuccess: createAction(
    '[Messaging] Fetched Conversations Successfully',
    props<{ conversations: readonly Conversation[] }>(),
  ),
  fetchConversationsError: createAction(
    '[Messaging] Fetched Conversations Error',
    props<{ error: unknown }>(),
  ),

  fetchConversation: createAction('[Messaging] Fetch Single Conversation', props<InConversation>()),
  fetchConversationSuccess: createAction(
    '[Messaging] Fetched Single Conversation Successfully',
    props<{ conversation: Conversation }>(),
  ),
  fetchConversationError: createAction(
    '[Messaging] Fetched Single Conversation Error',
    props<Failure>(),
  ),

  fetchMessages: createAction('[Messaging] Fetch Messages', props<InConversation>()),
  fetchMessagesSuccess: createAction(
    '[Messaging] Fetched Messages Successfully',
    props<InConversation & { messages: readonly DirectMessage[] }>(),
  ),
  fetchMessagesError: createAction('[Messaging] Fetch Messages Failed', props<Failure>()),

  /** Contains the pending message with its temporary ID. */
  sendMessage: createAction(
    '[Messaging] Send Message',
    props<InConversation & { message: DirectMessage }>(),
  ),
  sendMessageSuccess: createAction(
    '[Messaging] Sent Message Successfully',
    props<Sending & { message: DirectMessage }>(),
  ),
  sendMessageError: createAction('[Messaging] Send Message Failed', props<Sending & Failure>()),

  receiveNewMessage: createAction(
    '[Messaging] Received new message',
    props<InConversation & { message: DirectMessage }>(),
  ),
  clickNewMessageNotification: createAction('[Messaging] Click new message notification'),
  markConversationAsRead: createAction(
    '[Messaging] Mark conversation as read',
    props<InConversation>(),
  ),
};
