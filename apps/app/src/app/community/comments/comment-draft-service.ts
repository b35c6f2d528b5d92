import { Service, inject } from '@angular/core';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { CommentsService } from './comments-service.ts';

interface CommentDraft {
  /** HTML, with mentions. */
  readonly text: string;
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

  async getDraft(contextHash: string): Promise<CommentDraft> {
    return toDraft(await this.store.read(keyOf(contextHash)));
  }

  /** A signal, since another tab may change the draft. Empty until `getDraft` has read it. */
  textOf(contextHash: string): string {
    return toDraft(this.store.peek(keyOf(contextHash))).text;
  }

  saveToDraft(contextHash: string, draft: CommentDraft): void {
    this.store.write(keyOf(contextHash), draft, 0);
  }

  clearDraft(contextHash: string): Promise<void> {
    return this.store.clear(keyOf(contextHash));
  }

  /**
   * Rejects and keeps the draft if the backend refuses the comment. Calls `onRestored` if the
   * comment was blocked and its author wants to correct it.
   */
  async submitDraft(
    contextHash: string,
    parentContextHash = '',
    onRestored?: () => void,
  ): Promise<void> {
    const draft = await this.getDraft(contextHash);
    await this.comments.addComment(draft.text, contextHash, parentContextHash || contextHash, {
      clear: () => this.clearDraft(contextHash),
      open: () => {
        this.saveToDraft(contextHash, draft);
        onRestored?.();
      },
    });
    await this.clearDraft(contextHash);
  }
}
