/*
 * Answers the calls that open content, read its metadata, delete it, and add or remove likes. Each
 * call turns the caller into an actor and looks for the placement with that actor's rights.
 * Loading skips what it can't find for the actor, while metadata and deletion throw
 * `noSuchContent`. A deletion marks placements as deleted through the content store, and a like
 * changes the `likedBy` set of the placement.
 */
import { Permission } from '#domain/role/permission.ts';
import { Content } from '#generated/services/content';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { ContentViews } from '#generated/services/content_views';
import { PostManager } from '#generated/services/post_manager';
import { callerOf } from '../caller.ts';
import { commentPage } from '../comments/comment-page.ts';
import { platformService } from '../platform-service.ts';
import { deleteProgram } from '../programs/program-content.ts';
import { programs } from '../programs/programs.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import { cardFacts, toTimestamp } from './card-facts.ts';
import { kindOf } from './content-kind.ts';
import { findOpened, findOwnOrVisible } from './content-rights.ts';
import { contentDeleted, remove } from './content-store.ts';
import { actingAt, isAuthor, isInProgram, noSuchContent, requireLive } from './may-see.ts';
import type { Placement } from './placement.ts';

/** Returns the `ContentView` of a placement, if its kind has a long card. */
function contentView(viewer: SchoolActor, placement: Placement) {
  const { content, contextHash } = placement;
  const facts = { ...cardFacts(viewer, placement), comment: commentPage(viewer, placement) };
  // Kinds without `longView` give undefined here. The result is then undefined too, and
  // `loadContent` leaves the item out.
  const view = kindOf(content).longView?.(content.data, facts, viewer);
  const hashes = {
    contentContextHash: { value: contextHash },
    contentHash: { value: content.hash },
  };
  return view && { ...hashes, view };
}

export const contentViews = platformService(ContentViews, { loadContent: 'signed in' }, school => ({
  loadContent({ contentContextHash, contentHash }, context) {
    // One viewer serves the whole request and is built with the first context hash only, or with
    // undefined if the request has just content hashes.
    const viewer = actingAt(actorOf(school, callerOf(context)), contentContextHash[0]?.value);
    const queries = [
      ...contentContextHash.map(({ value }) => ({ case: 'contentContextHash', value }) as const),
      ...contentHash.map(({ value }) => ({ case: 'contentHash', value }) as const),
    ];
    // The response lists context hashes first, then content hashes. With hashes A, B and C, where
    // B isn't found, it has A and C, so clients must match items by hash and not by position.
    const placements = queries.flatMap(query => findOpened(viewer, query) ?? []);
    return { content: placements.flatMap(one => contentView(viewer, one) ?? []) };
  },
}));

export const contentMetadata = platformService(
  Content,
  { getContentMetadata: 'signed in' },
  school => ({
    getContentMetadata({ query }, context) {
      const viewer = actingAt(actorOf(school, callerOf(context)), query.value);
      // Unlike `loadContent`, this also finds blocked content for its author.
      const placement = findOwnOrVisible(viewer, query);
      if (!placement) throw noSuchContent();
      const { content, owner, series } = placement;
      const facts = cardFacts(viewer, placement);
      // The hash of an owning program takes precedence over the placement's own
      // `programContextHash`. The pin's end is passed on only while `facts.pinned` is true.
      return {
        ...facts,
        typeString: content.typeString,
        contentContextHash: placement.contextHash,
        authorPersonHash: content.authorHash,
        ownerSorlaHash: owner.type === 'sorla' ? viewer.school.hash : '',
        programContextHash:
          owner.type === 'program' ? owner.hash : (placement.programContextHash ?? ''),
        publishTimestamp: facts.timestamp,
        pinEndTimestamp: toTimestamp(facts.pinned ? placement.pinEnd : undefined),
        sorlaDesignerContent: kindOf(content).isDesigned?.(content.data) ?? false,
        recurringEventContentHash: series?.contentHash ?? '',
        recurringEventContextHash: series?.contextHash ?? '',
      };
    },
  }),
);

export const contentCleanup = platformService(ContentCleanup, { delete: 'signed in' }, school => ({
  delete({ query }, context) {
    const actor = actingAt(actorOf(school, callerOf(context)), query.value);
    // The hash may name a whole program instead of a placement. That case has to return early, and
    // its response has no `undoId`.
    const program = programs(school.region).catalogue.get(query.value ?? '');
    if (program) {
      requireRight(actor.has(Permission.SUPERADMIN));
      deleteProgram(school, program, actor.person);
      return {};
    }
    const placement = findOwnOrVisible(actor, query);
    if (!placement) throw noSuchContent();
    const { content } = placement;
    // Authors may delete their own content without either permission. For content in a program,
    // `CONTENT_DELETE_OTHERS` isn't enough.
    const deletesOthers = actor.has(
      isInProgram(actor.school, content) ? Permission.SUPERADMIN : Permission.CONTENT_DELETE_OTHERS,
    );
    requireRight(isAuthor(actor, content) || deletesOthers);
    // Read this before `remove`, which sets the state to deleted. Otherwise `contentDeleted` would
    // never be emitted.
    const wasDeleted = placement.state === 'deleted';
    remove(actor.school, placement, actor.person);
    // Deleting a series also deletes its occurrences, but the event is emitted once, for the
    // series placement.
    if (!wasDeleted) contentDeleted.emit(actor.school, placement);
    // The deleted placement stays in the store under its context hash, so the hash can still
    // identify it for an undo.
    return { undoId: placement.contextHash };
  },
}));

const mayLike = [Permission.CONTENT_LIKES_LIKE] as const;

export const likeCalls = platformService(
  PostManager,
  { likePost: mayLike, unlikePost: mayLike },
  school => ({
    likePost({ contextHash }, context) {
      const caller = callerOf(context);
      // `likedBy` is a set of person hashes, so repeating a like or an unlike changes nothing.
      requireLive(actorOf(school, caller), contextHash).likedBy.add(caller.hash);
      return {};
    },
    unlikePost({ contextHash }, context) {
      const caller = callerOf(context);
      requireLive(actorOf(school, caller), contextHash).likedBy.delete(caller.hash);
      return {};
    },
  }),
);
