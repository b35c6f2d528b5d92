import type { CommentView } from '#generated/comment';

type Thread = readonly CommentView[];

/** Returns all comments and replies in reading order. */
export const flatten = (thread: Thread): CommentView[] =>
  thread.flatMap(comment => [comment, ...flatten(comment.comment)]);

/**
 * Includes replies but not deleted comments, like the content's own count. The replies needn't have
 * come with their comments.
 */
export const countOf = (thread: Thread): number =>
  thread.reduce((sum, one) => sum + Number(!one.deleted) + countReplies(one), 0);

const countReplies = ({ comment, commentCount }: CommentView): number =>
  Math.max(commentCount, countOf(comment));

/** The number of replies that didn't come with their comment. */
export const countMissing = (comment: CommentView): number =>
  countReplies(comment) - countOf(comment.comment);

/** Replaces the replies that are loaded. The number of the others stays the same. */
export const withReplies = (comment: CommentView, replies: CommentView[]): CommentView => ({
  ...comment,
  comment: replies,
  commentCount: countMissing(comment) + countOf(replies),
});

/** Changes one comment. Other threads stay the same objects, so they aren't rendered again. */
export function changeComment(
  thread: Thread,
  hash: string,
  change: (comment: CommentView) => CommentView,
): CommentView[] {
  return thread.map(comment => {
    if (comment.commentContextHash === hash) return change(comment);
    const replies = changeComment(comment.comment, hash, change);
    const isChanged = replies.some((reply, index) => reply !== comment.comment[index]);
    return isChanged ? withReplies(comment, replies) : comment;
  });
}

/** New comments shift the pages, so an older page can contain comments that are already loaded. */
export function withOlder(thread: Thread, page: Thread): CommentView[] {
  const known = new Set(thread.map(({ commentContextHash }) => commentContextHash));
  const added = page.filter(({ commentContextHash }) => !known.has(commentContextHash));
  return [...added, ...thread].sort((a, b) => Number(a.timestamp - b.timestamp));
}

/**
 * Adds the threads of the newest page, and brings those that are already loaded up to date. They may
 * come with fewer replies.
 */
export function withNewest(thread: Thread, page: Thread): CommentView[] {
  const current = new Map(page.map(comment => [comment.commentContextHash, comment]));
  const updated = thread.map(comment => {
    const now = current.get(comment.commentContextHash);
    return now ? { ...now, comment: withNewest(comment.comment, now.comment) } : comment;
  });
  return withOlder(updated, page);
}
