import type { ImageInfo } from '#generated/common';
import type {
  ConversationPreview,
  Message,
  Message_MessageAttachment,
  NewDirectMessage,
} from '#generated/messaging';

export interface Conversation {
  readonly id: number;
  /** Undefined until the first message. */
  readonly lastMessageDate: Date | undefined;
  readonly lastMessageBody: string;
  /** Person hashes, the signed-in person's included. */
  readonly participants: readonly string[];
  readonly readStatus: boolean;
}

export interface DirectMessage {
  /** Negative until the backend has accepted the message. */
  readonly id: number;
  readonly body: string;
  readonly authorPersonHash: string;
  readonly createdDate: Date;
  /** When each participant read it. */
  readonly statusMap: Readonly<Record<string, { readonly readAt: Date | undefined }>>;
  readonly images: readonly ImageInfo[];
  readonly unsent?: {
    readonly hasFailed: boolean;
    readonly assetPathList: readonly string[];
  };
}

/** When the last message was sent. 0 if there is none. */
export const timeOf = ({ lastMessageDate }: Conversation) => lastMessageDate?.getTime() ?? 0;

const toDate = (timestamp: bigint) => (timestamp ? new Date(Number(timestamp)) : undefined);

export const toImages = (attachments: readonly Message_MessageAttachment[]): ImageInfo[] =>
  attachments.flatMap(({ image }) => image ?? []);

export const toConversation = (preview: ConversationPreview): Conversation => ({
  id: preview.conversationId,
  lastMessageDate: toDate(preview.lastMessageTimestamp),
  lastMessageBody: preview.lastMessageBody,
  participants: preview.participantPeople,
  readStatus: preview.readStatus,
});

export const toDirectMessage = (message: Message): DirectMessage => ({
  id: Number(message.id),
  body: message.body,
  authorPersonHash: message.authorPerson,
  createdDate: new Date(Number(message.timestamp)),
  statusMap: Object.fromEntries(
    Object.entries(message.status).map(([hash, { readAtTimestamp }]) => [
      hash,
      { readAt: toDate(readAtTimestamp) },
    ]),
  ),
  images: toImages(message.attachment),
});

export const fromNotice = (notice: NewDirectMessage): DirectMessage => ({
  id: notice.messageId,
  body: notice.body,
  authorPersonHash: notice.authorPersonHash,
  createdDate: new Date(Number(notice.timestamp)),
  statusMap: {},
  images: toImages(notice.attachment),
});
