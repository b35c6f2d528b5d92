import { Service, inject, untracked } from '@angular/core';
import type { CommentView } from '#generated/comment';
import type { FeedComment } from '#generated/content_view';
import { PostManager } from '#generated/services/post_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { ContentEvents } from './content-events.ts';
import { ContentMessages } from './content-messages.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { signalsByHash } from './signals-by-hash.ts';

/**
 * The user's likes. Callers pass `hasLiked` from their loaded view. It applies until the user
 * changes it, so views that were loaded before and after a like show the same count.
 */
@Service()
export class LikeService {
  private readonly client = grpcClient(PostManager);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly chosen = signalsByHash<boolean>();
  private readonly saving = new WeakSet<object>();
  /** Whether the user likes the comments that the feed has shown. */
  private readonly inFeed = sessionSignal(() => new Map<string, boolean>());

  isLiked(contextHash: string, hasLiked = false): boolean {
    return this.chosen(contextHash)() ?? hasLiked;
  }

  likeCount(contextHash: string, count: number, hasLiked = false): number {
    return Math.max(0, count - Number(hasLiked) + Number(this.isLiked(contextHash, hasLiked)));
  }

  rememberFeed({ commentContextHash, hasLiked }: FeedComment): void {
    this.inFeed().set(commentContextHash, hasLiked);
  }

  /**
   * Call this when comments arrive. Some backends say only in the feed which ones the user likes, but
   * the counts always include those likes.
   */
  complete(comments: readonly CommentView[]): void {
    for (const one of comments) {
      const hash = one.commentContextHash;
      one.hasLiked ??= untracked(() => this.isLiked(hash, this.inFeed().get(hash)));
      this.complete(one.comment);
    }
  }

  /** Changes the state at once. If the call fails, it is reverted and a message is shown. */
  toggleLike(contextHash: string, hasLiked = false): Promise<void> {
    return this.saves.add(this.saveLike(contextHash, hasLiked));
  }

  private async saveLike(contextHash: string, hasLiked: boolean): Promise<void> {
    const chosen = this.chosen(contextHash);
    let saved = chosen() ?? hasLiked;
    chosen.set(!saved);
    // Only one call runs at a time, so that quick taps arrive in their order.
    if (this.saving.has(chosen)) return;
    this.saving.add(chosen);
    try {
      while (chosen() !== saved) {
        if (saved) await expectOk(this.client.unlikePost({ contextHash }));
        else await expectOk(this.client.likePost({ contextHash }));
        saved = !saved;
        if (saved) this.events.emitAddLike({ contentContextHash: contextHash });
      }
    } catch (error) {
      chosen.set(saved);
      this.failures.show(
        saved ? ContentMessages.UNLIKE_FAILED : ContentMessages.LIKE_FAILED,
        error,
      );
    } finally {
      this.saving.delete(chosen);
    }
  }
}
