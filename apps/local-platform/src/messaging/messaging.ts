/*
 * Lets people start conversations, send and read direct messages, and mark them as read. Each call
 * finds its conversation through `own` or `readable`, which decide whether the caller may use it,
 * while `mayMessage` decides who may still be written to. `sendMessage` stores the message first
 * and then announces it to the other participants. Lists are sent as streams that end with the
 * data present at the time of the call.
 */
import { create, toBinary } from '@bufbuild/protobuf';
import { base64Encode } from '@bufbuild/protobuf/wire';
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { NewDirectMessageSchema } from '#generated/messaging';
import { Messaging } from '#generated/services/messaging';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { assets } from '../file-upload/assets.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { push } from '../notifications/notify.ts';
import { personFields } from '../people/person-view.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import {
  type StoredConversation,
  type StoredMessage,
  conversations,
  conversationsOf,
  isReadBy,
} from './conversations.ts';
import { isStaff, mayMessage, takesPart } from './may-message.ts';

const access = {
  startConversation: 'signed in',
  sendMessage: 'signed in',
  markAsRead: 'signed in',
  getConversation: 'signed in',
  getConversations: 'signed in',
  getAllConversations: [Permission.CONTENT_REPORTS_MANAGE],
  getMessages: 'signed in',
} as const;

/**
 * Used for different reasons with the same text, so that the caller can't tell them apart.
 */
const refusal = () => new ConnectError('You may not do this', Code.PermissionDenied);
const timestampOf = (time: Date | undefined) => BigInt(time?.getTime() ?? 0);
const attachmentsOf = ({ images }: StoredMessage) => images.map(image => ({ image }));

/**
 * Conversations without messages get the time 0 and so come last.
 */
const latestTime = ({ messages }: StoredConversation) => messages.at(-1)?.time.getTime() ?? 0;
/** Puts the conversation with the latest message first. */
const byLatestMessage = (one: StoredConversation, other: StoredConversation) =>
  latestTime(other) - latestTime(one);

const previewOf = (conversation: StoredConversation, { hash }: Person) => ({
  conversationId: conversation.id,
  lastMessageTimestamp: timestampOf(conversation.messages.at(-1)?.time),
  lastMessageBody: conversation.messages.at(-1)?.body ?? '',
  participantPeople: [...conversation.participants],
  // Moderators also see conversations of others, which have nothing new for them.
  readStatus: !conversation.participants.includes(hash) || isReadBy(conversation, hash),
});

/**
 * `status` lists only those who have read the message. Its author is in it from the start, and
 * whoever is missing hasn't read it yet.
 */
const messageView = (message: StoredMessage) => ({
  id: BigInt(message.id),
  timestamp: timestampOf(message.time),
  body: message.body,
  authorPerson: message.authorHash,
  status: Object.fromEntries(
    [...message.readAt].map(([hash, time]) => [hash, { readAtTimestamp: timestampOf(time) }]),
  ),
  attachment: attachmentsOf(message),
});

// eslint-disable-next-line @typescript-eslint/require-await -- a streamed answer has to be async
async function* streamOf<T>(responses: readonly T[]) {
  // The answers are complete before the first one is sent, and the stream ends after the last.
  // Later messages reach people through `announce`, not through an open stream.
  yield* responses;
}

/**
 * Leaves out the author, people who no longer exist and those who don't take part in messaging.
 * The roles are not compared here.
 */
function announce(school: School, conversation: StoredConversation, message: StoredMessage): void {
  const notice = create(NewDirectMessageSchema, {
    conversationId: conversation.id,
    messageId: message.id,
    body: message.body,
    timestamp: timestampOf(message.time),
    authorPersonHash: message.authorHash,
    attachment: attachmentsOf(message),
  });
  // The author is the caller who has just sent the message, hence no check for a missing person.
  const title = personFields(school.people.get(message.authorHash)!).displayName;
  const others = conversation.participants
    .filter(hash => hash !== message.authorHash)
    .flatMap(hash => school.people.get(hash) ?? [])
    .filter(person => takesPart(school, person));
  // The notification is for display, whereas `newDm` carries the whole message as base64 of its
  // binary form. Without text there must be an attachment, as `sendMessage` refuses empty
  // messages.
  push(school, others, {
    notification: { title, body: message.body || 'Sent a photo' },
    data: { newDm: base64Encode(toBinary(NewDirectMessageSchema, notice)) },
  });
}

export const messaging = platformService(Messaging, access, school => {
  const store = conversations(school);

  /**
   * An unknown conversation causes the same error as one of other people, so that IDs reveal
   * nothing.
   */
  function own(caller: Person, conversationId: number): StoredConversation {
    const found = conversationsOf(school, caller.hash).find(({ id }) => id === conversationId);
    if (!found) throw refusal();
    return found;
  }

  /** In a district, moderators can read only the conversations of people whom they may see. */
  function moderatedBy(caller: Person): StoredConversation[] {
    const isVisible = isVisibleTo(school, caller);
    // One visible participant is enough. Somebody who is no longer in the school is checked by the
    // hash alone, so the conversation isn't skipped just because a record is gone.
    return store.all.filter(({ participants }) =>
      participants.some(hash => isVisible(school.people.get(hash) ?? { hash })),
    );
  }

  function readable(caller: Person, conversationId: number): StoredConversation {
    const isModerator = hasPermission(school, caller, Permission.CONTENT_REPORTS_MANAGE);
    const all = isModerator ? moderatedBy(caller) : [];
    // Moderators also fall back to `own`, which covers conversations they take part in themselves.
    // For everybody else the first search is empty, and `own` refuses what isn't theirs.
    return all.find(({ id }) => id === conversationId) ?? own(caller, conversationId);
  }

  const previews = (list: readonly StoredConversation[], caller: Person) =>
    streamOf(list.map(one => ({ conversation: previewOf(one, caller) })));

  return {
    startConversation({ participant }, context) {
      const caller = callerOf(context);
      // The caller is removed here and added once below, so it doesn't matter whether the client
      // sends their hash. Nobody can start a conversation with only themselves.
      const others = participant.filter(hash => hash !== caller.hash);
      if (!others.length) throw new ConnectError('Choose somebody', Code.InvalidArgument);
      // In a district, people can write to the staff of all schools.
      const isReachable = (person: Person | undefined) =>
        person &&
        (isStaff(person) || isVisibleTo(school, caller)(person)) &&
        mayMessage(school, caller, person);
      // All of them have to be reachable. An unknown hash is refused like a person who may not be
      // written to.
      if (!others.every(hash => isReachable(school.people.get(hash)))) throw refusal();
      return { newConversationId: store.between([caller.hash, ...others]).id };
    },

    sendMessage({ conversationId, messageBody: body, assetPath }, context) {
      const caller = callerOf(context);
      const conversation = own(caller, conversationId);
      // Unlike at the start, a single person who may be written to is enough. In a group of three,
      // sending still works after one of the others was archived, but not after both were.
      const hasListener = conversation.participants
        .flatMap(hash => (hash === caller.hash ? [] : (school.people.get(hash) ?? [])))
        .some(person => mayMessage(school, caller, person));
      const isOwnUpload = (path: string) => assets(school).get(path)?.ownerHash === caller.hash;
      // A path without an upload has no owner and is refused too. This check comes before the one
      // for empty messages, so outsiders to the upload learn nothing more.
      if (!hasListener || !assetPath.every(isOwnUpload)) throw refusal();
      // Text made only of spaces counts as empty, but is accepted along with an attachment.
      if (!body.trim() && !assetPath.length) {
        throw new ConnectError('The message is empty', Code.InvalidArgument);
      }
      const images = assetPath.map(path => imageInfoOf(school, path));
      const content = { time: clock.now(), authorHash: caller.hash, body, images };
      // Has to come before `announce`, which needs the ID that is given here.
      const message = store.add(conversation, content);
      announce(school, conversation, message);
      return { newMessageId: BigInt(message.id), attachment: attachmentsOf(message) };
    },

    // IDs of conversations and of messages can be mixed. Those that are unknown or belong to other
    // people are ignored without an error.
    markAsRead({ conversationId, messageId }, context) {
      const { hash } = callerOf(context);
      for (const { id, messages } of conversationsOf(school, hash)) {
        for (const message of messages) {
          const isMeant = conversationId.includes(id) || messageId.includes(BigInt(message.id));
          // Keeps the time of the first reading when the same message is marked again.
          if (isMeant && !message.readAt.has(hash)) message.readAt.set(hash, clock.now());
        }
      }
      return {};
    },

    getConversation({ conversationId }, context) {
      const caller = callerOf(context);
      return { conversation: previewOf(readable(caller, conversationId), caller) };
    },

    getConversations: (_, context) =>
      previews(conversationsOf(school, callerOf(context).hash), callerOf(context)),

    getAllConversations(_, context) {
      const caller = callerOf(context);
      // Sorts in place, which is fine because `moderatedBy` returns a new array and the order in
      // the store stays as it is.
      return previews(moderatedBy(caller).sort(byLatestMessage), caller);
    },

    getMessages({ conversationId }, context) {
      // Reading the messages doesn't mark them as read; that takes a call of `markAsRead`.
      const { messages } = readable(callerOf(context), conversationId);
      return streamOf(messages.map(message => ({ message: messageView(message) })));
    },
  };
});
