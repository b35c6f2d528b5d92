import type { CommentView } from '#generated/comment';
import type { FeedComment } from '#generated/content_view';

const COMMENTS_UNDER_A_CARD = 2;

/** The comments that a short card shows: the newest threads, without their replies. */
export function toFeedComments(threads: readonly CommentView[]): FeedComment[] {
  return threads
    .filter(({ deleted }) => !deleted)
    .slice(-COMMENTS_UNDER_A_CARD)
    .map(({ authorPersonView: author, ...comment }) => ({
      $typeName: 'sorla.content.FeedComment',
      commentContextHash: comment.commentContextHash,
      body: comment.text,
      bodyMentionRange: comment.textMentionRange,
      timestamp: comment.timestamp,
      likeCount: comment.likeCount,
      hasLiked: comment.hasLiked ?? false,
      displayName: author?.displayName ?? '',
      ...(author && { personView: author }),
    }));
}
