import { plain } from '#domain/name-search/plain.ts';
import type { HandlerContext } from '@connectrpc/connect';
import { toFeedComments } from '#domain/content/to-feed-comments.ts';
import type { StreamControl, StreamFilter } from '#generated/list_stream';
import { ContentFeed } from '#generated/services/content_feed';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { commentPage } from '../comments/comment-page.ts';
import { requireGroup } from '../groups/group-access.ts';
import { groups, rankOf } from '../groups/groups.ts';
import type { ListSource } from '../lists/list-source.ts';
import { liveViews } from '../lists/live-list.ts';
import { pageOf } from '../lists/page-of.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { cardFacts } from './card-facts.ts';
import { kindOf } from './content-kind.ts';
import { contentStore } from './content-store.ts';
import { maySee } from './may-see.ts';
import { type Placement, isInFeed, isInWindow, isPinned, ownerGroupHashOf } from './placement.ts';
import { plainText } from './plain-text.ts';

/** `wanted` may contain several values separated by commas. An empty text accepts all. */
const isAmong = (value: string, wanted: string | number | boolean) =>
  !wanted || String(wanted).split(',').includes(value);

/** Whether a placement can appear in a feed. */
export const isListable = (placement: Placement): boolean =>
  placement.state === 'live' && hasCard(placement);

/** Whether a list has a card for a placement. A recurring series is represented by its occurrences. */
export const hasCard = (placement: Placement): boolean =>
  isInFeed(placement) &&
  placement.series?.contextHash !== placement.contextHash &&
  !!kindOf(placement.content).shortView;

/**
 * Sorts pinned content first, and then the newest. The days of an event are published at the same
 * time and follow each other in the order of their dates.
 */
function inFeedOrder(placements: readonly Placement[], now: Date): Placement[] {
  const groupOf = ({ series, contextHash }: Placement) => series?.contextHash ?? contextHash;
  const ages = new Map<string, number>();
  for (const one of placements) {
    if (!ages.has(groupOf(one))) ages.set(groupOf(one), ages.size);
  }
  const ageOf = (one: Placement) => ages.get(groupOf(one))!;
  const dateOf = ({ content }: Placement) => kindOf(content).dateOf?.(content.data) ?? 0;
  return placements.toSorted(
    (a, b) =>
      Number(isPinned(b, now)) - Number(isPinned(a, now)) ||
      b.publishAt.getTime() - a.publishAt.getTime() ||
      ageOf(b) - ageOf(a) ||
      dateOf(a) - dateOf(b),
  );
}

/** The current content that a caller may see, in the order of a feed. */
export function feedSource(school: School): ListSource<Placement> {
  function isInOwnFeed({ owner }: Placement, caller: Person): boolean {
    const group = owner.type === 'group' && groups(school).get(owner.hash);
    return !group || ['MEMBER', 'OWNER'].includes(rankOf(group, caller) ?? '');
  }
  return {
    find(caller, filter) {
      const [actor, now] = [actorOf(school, caller), clock.now()];
      // The list of the caller's own content also contains scheduled and expired content.
      const isOwnList = !!filter?.keyValues['filterByCurrentUser']?.values.value;
      const isCurrent = (one: Placement) =>
        isInWindow(one, now) || (isOwnList && one.content.authorHash === caller.hash);
      const placements = [...contentStore(school).placements.values()].filter(
        one => isListable(one) && isCurrent(one) && maySee(actor, one),
      );
      return inFeedOrder(placements, now);
    },
    idOf: ({ contextHash }) => contextHash,
    rules: {
      deletedOnly: (_placement, wanted) => !wanted,
      contentType: ({ content }, wanted) => isAmong(kindOf(content).contentType, wanted),
      groupHashes: (placement, wanted, caller) =>
        wanted ? isAmong(ownerGroupHashOf(placement), wanted) : isInOwnFeed(placement, caller),
      filterByCurrentUser: ({ content }, wanted, caller) =>
        !wanted || content.authorHash === caller.hash,
      query({ content }, wanted) {
        const html = kindOf(content).text(content.data);
        // A tag separates words, as between two paragraphs.
        const text = plain(plainText(html.replace(/<[^>]*>/g, ' ')));
        const words = plain(String(wanted)).split(/\s+/);
        return words.every(word => text.includes(word));
      },
    },
  };
}

/** Without a group, a feed contains the Sorla's content and that of the caller's groups. */
export const withFeedDefaults = (filter: StreamFilter | undefined): StreamFilter => ({
  $typeName: 'list_stream.StreamFilter',
  keyValues: {
    groupHashes: {
      $typeName: 'list_stream.StreamFilterType',
      values: { case: 'stringValue', value: '' },
    },
    ...filter?.keyValues,
  },
});

/** Returns the `ContentFeedItemView` of a placement for which `hasCard` is true. */
export function feedItemView(viewer: SchoolActor, placement: Placement) {
  const { content, contextHash } = placement;
  const comment = toFeedComments(commentPage(viewer, placement));
  const facts = { ...cardFacts(viewer, placement), comment };
  return {
    contentContextHash: { value: contextHash },
    view: kindOf(content).shortView!(content.data, facts, viewer),
    pinned: facts.pinned,
    allowedCommentingRoleTypes: facts.allowedCommentingRoleTypes,
    disableActions: facts.disableActions,
  };
}

/** A live list of placements, which also follows the comments, people and counts on their cards. */
export function liveContentList<View>(
  school: School,
  source: ListSource<Placement>,
  toView: (viewer: SchoolActor, placement: Placement) => View,
) {
  const { stream, control } = liveViews(school, source, reader => {
    const viewer = actorOf(school, reader);
    return placement => toView(viewer, placement);
  });
  return {
    stream,
    control: (request: StreamControl, context: HandlerContext) => {
      if (request.info.case === 'streamId') return control(request, context);
      const info = { case: 'streamFilter', value: withFeedDefaults(request.info.value) } as const;
      return control({ ...request, info }, context);
    },
  };
}

const access = {
  getContentFeed: 'signed in',
  streamContentFeed: 'signed in',
  streamContentFeedControl: 'signed in',
} as const;

export const contentFeed = platformService(ContentFeed, access, school => {
  const source = feedSource(school);
  const { stream, control } = liveContentList(school, source, feedItemView);
  return {
    streamContentFeed: stream,
    streamContentFeedControl: control,
    getContentFeed({ streamFilter, offset, limit }, context) {
      const viewer = actorOf(school, callerOf(context));
      const filter = withFeedDefaults(streamFilter);
      const { values } = filter.keyValues['groupHashes']!;
      const groupHashes = values.case === 'stringValue' ? values.value.split(',') : [];
      for (const hash of groupHashes.filter(Boolean)) requireGroup(viewer, hash, 'seeContent');
      const { items } = pageOf(source, viewer.person, { filter, offset, limit });
      return { items: items.map(one => ({ ...one, item: feedItemView(viewer, one.item) })) };
    },
  };
});
