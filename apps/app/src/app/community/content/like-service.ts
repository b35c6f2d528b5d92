import { Service, inject } from '@angular/core';
import { PostManager } from '#generated/services/post_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { ContentEvents } from './content-events.ts';
import { ContentMessages } from './content-messages.ts';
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

  isLiked(contextHash: string, hasLiked = false): boolean {
    return this.chosen(contextHash)() ?? hasLiked;
  }

  likeCount(contextHash: string, count: number, hasLiked = false): number {
    return Math.max(0, count - Number(hasLiked) + Number(this.isLiked(contextHash, hasLiked)));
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
