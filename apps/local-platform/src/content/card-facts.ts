/*
 * Gathers the fields that card views have in common, for one placement and one viewer. `cardFacts`
 * joins the content, its author and the placement's times, state and likes, and takes the number
 * of comments from `countComments`, which walks the thread in the content store. Nothing is
 * changed or cached, so a new call shows the current state.
 */
import { clock } from '../clock.ts';
import { publicPersonView } from '../people/person-view.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { contentStore } from './content-store.ts';
import { type Placement, isPinned, ownerGroupHashOf } from './placement.ts';

/** 0 means that there is no time. */
export const toTimestamp = (time: Date | undefined): bigint => BigInt(time?.getTime() ?? 0);

/** Includes replies, but not deleted or blocked comments. */
export function countComments(school: School, { children }: Placement): number {
  const { placements } = contentStore(school);
  // A deleted comment adds 0 for itself, but the walk goes on below it: with one live reply it
  // gives 0 + 1 = 1.
  return children
    .map(hash => placements.get(hash)!)
    .filter(({ content }) => content.typeString === 'comment')
    .reduce((sum, one) => sum + Number(one.state === 'live') + countComments(school, one), 0);
}

/** Returns the fields that card views share. A view ignores those that it doesn't have. */
export function cardFacts({ school, person }: SchoolActor, placement: Placement) {
  // Without a known author, the view has no author field at all.
  const { content, likedBy } = placement;
  const author = school.people.get(content.authorHash);
  const commentCount = countComments(school, placement);
  return {
    contentHash: content.hash,
    contextHash: placement.contextHash,
    ...(author && { authorPersonView: publicPersonView(author) }),
    ownerGroupHash: ownerGroupHashOf(placement),
    timestamp: toTimestamp(placement.publishAt),
    unpublishTimestamp: toTimestamp(placement.unpublishAt),
    pinned: isPinned(placement, clock.now()),
    likeCount: likedBy.size,
    hasLiked: likedBy.has(person.hash),
    commentCount,
    totalCommentCount: commentCount,
    allowedCommentingRoleTypes: content.commentingRoles,
    disableActions: placement.state !== 'live',
  };
}

export type CardFacts = ReturnType<typeof cardFacts>;
