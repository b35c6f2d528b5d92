import { Service, inject } from '@angular/core';
import type { AddCommentResponse, CommentView } from '#generated/comment';
import { CommentManager } from '#generated/services/comment_manager';
import { Announcer } from '#ui/announce/announcer.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { LikeService } from '#app/community/content/like-service.ts';
import type { SubmittedDraft } from '#app/community/content/inject-verdict-handler.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { withOlder } from './comment-thread.ts';
import { CommentsMessages } from './comments-messages.ts';

/** Reads and writes comments. Calls reject if they fail or are refused. */
@Service()
export class CommentsService {
  private readonly analytics = inject(AnalyticsService);
  private readonly announcer = inject(Announcer);
  private readonly client = grpcClient(CommentManager);
  private readonly events = inject(ContentEvents);
  private readonly likes = inject(LikeService);
  private readonly reports = inject(ContentReportService);

  private readonly threads = new WeakMap<readonly CommentView[], readonly CommentView[]>();

  /**
   * Returns what has become of a page of comments since it was loaded. Lists keep that page, while
   * the views of their items come and go.
   */
  threadOf(page: readonly CommentView[]): readonly CommentView[] | undefined {
    return this.threads.get(page);
  }

  keepThread(page: readonly CommentView[], thread: readonly CommentView[]): void {
    this.threads.set(page, thread);
  }

  /** Page 0 contains the newest threads. */
  async fetchComments(contextHash: string, page: number): Promise<CommentView[]> {
    const { comment } = await expectOk(this.client.fetchComments({ contextHash, page }));
    this.likes.complete(comment);
    return comment;
  }

  /** Returns the comment with all replies to it. */
  async fetchReplies(comment: CommentView): Promise<CommentView> {
    let replies: CommentView[] = [];
    // There can't be more pages than replies, so this ends even if the backend repeats one.
    for (let number = 0; number <= replies.length; number++) {
      const page = await this.fetchComments(comment.commentContextHash, number);
      if (!page.length) break;
      replies = withOlder(replies, page);
    }
    return { ...comment, comment: replies };
  }

  /**
   * `contextHash` belongs to the content, or to the comment being answered. A blocked comment
   * counts as sent. Other parts of the application learn of it only if its author publishes it
   * anyway.
   */
  async addComment(
    text: string,
    contextHash: string,
    parentContextHash: string,
    draft: SubmittedDraft,
  ): Promise<void> {
    const added = await this.send(text, contextHash);
    const { moderationResult, newCommentContextHash } = added;
    const announce = () => {
      this.announcer.say(CommentsMessages.POST_SUCCESS);
      this.events.emitCommentSuccess({
        parentContentContextHash: parentContextHash,
        replyContentContextHash: contextHash,
        newCommentContextHash,
        newCommentBody: added.newCommentText,
        newCommentPersonView: added.newCommentPersonView,
      });
    };

    const hasPassed = this.reports.handleContentModerationResult(
      moderationResult,
      newCommentContextHash,
      { draft, onOverride: announce },
    );
    if (hasPassed) {
      this.analytics.sendCommentCreatedEvent({ success: true });
      announce();
    } else {
      this.analytics.sendContentBlockedEvent({ type: 'comment' });
    }
  }

  private async send(text: string, contextHash: string): Promise<AddCommentResponse> {
    try {
      return await expectOk(this.client.addComment({ contextHash, text }));
    } catch (error) {
      this.events.emitCommentError({ parentContentContextHash: contextHash, error });
      this.analytics.sendCommentCreatedEvent({ success: false, error: String(error) });
      throw error;
    }
  }
}
