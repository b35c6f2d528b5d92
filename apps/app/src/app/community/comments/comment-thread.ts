import type { CommentView } from '#generated/comment';

type Thread = readonly CommentView[];

/** Every comment and reply, in reading order. */
export const flatten = (thread: Thread): CommentView[] =>
  thread.flatMap(comment => [comment, ...flatten(comment.comment)]);

/** Replies count and deleted comments do not, as in the content's own count. */
export const countOf = (thread: Thread): number =>
  flatten(thread).filter(({ deleted }) => !deleted).length;

/** Changes one comment. The threads beside it stay the same objects, and so are not drawn again. */
export function changeComment(
  thread: Thread,
  hash: string,
  change: (comment: CommentView) => Partial<Pick<CommentView, 'comment' | 'deleted' | 'text'>>,
): CommentView[] {
  return thread.map(comment => {
    if (comment.commentContextHash === hash) return { ...comment, ...change(comment) };
    const replies = changeComment(comment.comment, hash, change);
    const isChanged = replies.some((reply, index) => reply !== comment.comment[index]);
    return isChanged ? { ...comment, comment: replies } : comment;
  });
}

/** New comments shift the pages, so an older page can repeat what is loaded. */
export function withOlder(thread: Thread, page: Thread): CommentView[] {
  const known = new Set(thread.map(({ commentContextHash }) => commentContextHash));
  const added = page.filter(({ commentContextHash }) => !known.has(commentContextHash));
  return [...added, ...thread].sort((a, b) => Number(a.timestamp - b.timestamp));
}
