import { Service } from '@angular/core';
import { type Observable, debounceTime, defaultIfEmpty, defer, finalize, map } from 'rxjs';
import { Messaging } from '#generated/services/messaging';
import { type MessageStream, grpcClient } from '#wire/client/grpc-client.ts';
import {
  type Conversation,
  type DirectMessage,
  toConversation,
  toDirectMessage,
  toImages,
} from './conversation.ts';

const BATCH_PAUSE = 500;

/** Turns the messaging calls into plain records. */
@Service()
export class MessagingApiService {
  private readonly client = grpcClient(Messaging);

  async startConversation(personHashes: readonly string[]): Promise<number> {
    const response = await this.client.startConversation({ participant: [...personHashes] });
    return response.newConversationId;
  }

  async sendMessage(conversationId: number, messageBody: string, assetPaths: readonly string[]) {
    const { newMessageId, attachment } = await this.client.sendMessage({
      conversationId,
      messageBody,
      assetPath: [...assetPaths],
    });
    return { messageId: Number(newMessageId), images: toImages(attachment) };
  }

  async markConversationsAsRead(conversationIds: readonly number[]): Promise<void> {
    await this.client.markAsRead({ conversationId: [...conversationIds] });
  }

  async getConversation(conversationId: number): Promise<Conversation> {
    const { conversation } = await this.client.getConversation({ conversationId });
    if (!conversation) throw new Error(`There is no conversation ${conversationId}`);
    return toConversation(conversation);
  }

  getMessages(conversationId: number): Observable<DirectMessage[]> {
    return collect(
      () => this.client.getMessages({ conversationId }),
      ({ message }) => message && toDirectMessage(message),
    );
  }

  getConversations(): Observable<Conversation[]> {
    return collect(
      () => this.client.getConversations({}),
      ({ conversation }) => conversation && toConversation(conversation),
    );
  }

  /** Every conversation of the Sorla, for moderators. */
  getAllConversations(): Observable<Conversation[]> {
    return collect(
      () => this.client.getAllConversations({}),
      ({ conversation }) => conversation && toConversation(conversation),
    );
  }
}

/** Emits the list so far whenever the stream pauses, and when it ends. */
function collect<Response, Item>(
  open: () => MessageStream<Response>,
  toItem: (response: Response) => Item | undefined,
): Observable<Item[]> {
  return defer(() => {
    const stream = open();
    const items: Item[] = [];
    return stream.pipe(
      map(response => {
        const item = toItem(response);
        if (item) items.push(item);
      }),
      debounceTime(BATCH_PAUSE),
      defaultIfEmpty(undefined),
      map(() => [...items]),
      finalize(stream.close),
    );
  });
}
