/*
 * Turns the comments under a placement into views for one viewer. `commentPage` selects a page and
 * `commentView` builds each entry, calling `commentPage` again for the replies, so the recursion
 * ends at comments without replies.
 */
import { create } from '@bufbuild/protobuf';
import { type CommentView, CommentViewSchema } from '#generated/comment';
import { countComments, toTimestamp } from '../content/card-facts.ts';
import { contentStore } from '../content/content-store.ts';
import type { Placement } from '../content/placement.ts';
import { publicPersonView } from '../people/person-view.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';

const COMMENTS_PER_PAGE = 10;

/**
 * Returns the oldest comment first. Deleted comments are included, while blocked ones never
 * appeared.
 */
function commentsOn(school: School, { children }: Placement): Placement<string>[] {
  // Children can be of other kinds too. The cast to string data holds only once the filter has
  // checked the type.
  const { placements } = contentStore(school);
  return children
    .map(hash => placements.get(hash) as Placement<string>)
    .filter(({ content, state }) => content.typeString === 'comment' && state !== 'blocked');
}

function commentView(viewer: SchoolActor, comment: Placement<string>): CommentView {
  const { school, person } = viewer;
  const { content, likedBy } = comment;
  const author = school.people.get(content.authorHash);
  // A deleted comment keeps its place and its replies, but its text, likes and author are left
  // out.
  const deleted = comment.state === 'deleted';
  return create(CommentViewSchema, {
    commentContextHash: comment.contextHash,
    timestamp: toTimestamp(comment.publishAt),
    commentCount: countComments(school, comment),
    comment: commentPage(viewer, comment),
    deleted,
    ...(!deleted && {
      text: content.data,
      likeCount: likedBy.size,
      hasLiked: likedBy.has(person.hash),
      ...(author && { authorPersonView: publicPersonView(author) }),
    }),
  });
}

/**
 * Page 0 contains the newest threads, each with the first page of its replies. Within a page, the
 * oldest comment comes first.
 */
export function commentPage(viewer: SchoolActor, placement: Placement, page = 0): CommentView[] {
  const comments = commentsOn(viewer.school, placement);
  // Pages are counted back from the newest comment. With 25 comments, page 0 covers indexes 15 to
  // 24, page 2 covers 0 to 4, and page 3 is empty because both bounds stop at 0.
  const end = Math.max(0, comments.length - page * COMMENTS_PER_PAGE);
  return comments
    .slice(Math.max(0, end - COMMENTS_PER_PAGE), end)
    .map(comment => commentView(viewer, comment));
}
