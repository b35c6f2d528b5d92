import { Service, inject, signal } from '@angular/core';
import { mayBeSaved } from '#ui/failure/failure-reason.ts';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { CommentsService } from './comments-service.ts';

interface CommentDraft {
  /** HTML, with mentions. */
  readonly text: string;
  /** The text that is being posted. If it is still here after a reload, it may have been posted. */
  readonly begunText?: string;
}

const keyOf = (contextHash: string) => `~comment:${contextHash}`;
/** Older versions stored only the text. */
const toDraft = (stored: unknown): CommentDraft =>
  typeof stored === 'string' ? { text: stored } : ((stored as CommentDraft | null) ?? { text: '' });

/** Stores a draft for each content and for each comment to which somebody replies. */
@Service()
export class CommentDraftService {
  private readonly comments = inject(CommentsService);
  private readonly store = inject(DraftStore);
  /** The targets of the comments that are being sent. */
  private readonly sending = signal<readonly string[]>([]);

  async getDraft(contextHash: string): Promise<CommentDraft> {
    return toDraft(await this.store.read(keyOf(contextHash)));
  }

  /** Whether `getDraft` has read the draft, as a signal. */
  isRead(contextHash: string): boolean {
    return this.store.peek(keyOf(contextHash)) !== undefined;
  }

  /** A signal, since another tab may change the draft. Empty until `getDraft` has read it. */
  textOf(contextHash: string): string {
    return toDraft(this.store.peek(keyOf(contextHash))).text;
  }

  /**
   * Whether a comment on it is being sent, also by a field that has closed since. Otherwise, the next
   * field could send the same draft again.
   */
  isSending(contextHash: string): boolean {
    return this.sending().includes(contextHash);
  }

  /** Whether the same text was posted before, and nobody knows whether it has arrived. */
  mayBePosted(contextHash: string): boolean {
    const { text, begunText } = toDraft(this.store.peek(keyOf(contextHash)));
    return !!text && text === begunText && !this.isSending(contextHash);
  }

  saveToDraft(contextHash: string, changes: Partial<CommentDraft>): void {
    const key = keyOf(contextHash);
    this.store.write(key, { ...toDraft(this.store.peek(key)), ...changes }, 0);
  }

  clearDraft(contextHash: string): Promise<void> {
    return this.store.clear(keyOf(contextHash));
  }

  /**
   * Rejects and keeps the draft if the backend refuses the comment. Keeps the next comment too, which
   * another tab may have begun in the meantime. Calls `onRestored` if the comment was blocked and its
   * author wants to correct it.
   */
  async submitDraft(
    contextHash: string,
    parentContextHash = '',
    onRestored?: () => void,
  ): Promise<void> {
    this.sending.update(all => [...all, contextHash]);
    try {
      const draft = await this.getDraft(contextHash);
      const forget = () => this.saveToDraft(contextHash, { begunText: '' });
      const clear = async () => {
        if (this.textOf(contextHash) === draft.text) await this.clearDraft(contextHash);
        else forget();
      };
      // Stored before the answer, because the page may be reloaded until then.
      this.saveToDraft(contextHash, { begunText: draft.text });
      const posted = this.comments.addComment(
        draft.text,
        contextHash,
        parentContextHash || contextHash,
        {
          clear,
          open: () => {
            this.saveToDraft(contextHash, { text: draft.text, begunText: '' });
            onRestored?.();
          },
        },
      );
      await posted.catch((error: unknown) => {
        if (!mayBeSaved(error)) forget();
        throw error;
      });
      await clear();
    } finally {
      this.sending.update(all => all.filter(one => one !== contextHash));
    }
  }
}
