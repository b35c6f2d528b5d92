import { Service, inject, untracked } from '@angular/core';
import { isPollClosed } from '#domain/content/poll-state.ts';
import { toFeedComments } from '#domain/content/to-feed-comments.ts';
import type {
  ContentView,
  LongEventCardView,
  ShortCardView,
  ShortEventCardView,
  ShortPollCardView,
} from '#generated/content_view';
import { LikeService } from './like-service.ts';
import { signalsByHash } from './signals-by-hash.ts';

export type CardUpdate = Partial<
  Pick<
    ShortCardView,
    | 'title'
    | 'likeCount'
    | 'hasLiked'
    | 'commentCount'
    | 'totalCommentCount'
    | 'image'
    | 'imageCount'
    | 'featuredImage'
  > &
    Pick<
      ShortPollCardView,
      'question' | 'choice' | 'hasResponded' | 'pollClosed' | 'pollResults' | 'totalChoiceCount'
    > &
    Pick<
      ShortEventCardView,
      | 'cancelled'
      | 'allowGoing'
      | 'eventStatus'
      | 'goingCount'
      | 'startTimestamp'
      | 'endTimestamp'
      | 'allDay'
      | 'location'
    >
> & {
  /** The comments shown under short cards. */
  readonly commentList?: ShortCardView['comment'];
};

/** The titles of these views aren't shown in lists. */
const WITHOUT_SHORT_TITLE: readonly unknown[] = ['longInspirationCard', 'longBirthdayCard'];

/**
 * Keeps changes to content that happened after its cards were loaded. Cards can't keep them,
 * because rows are created and destroyed while the list scrolls.
 */
@Service()
export class CardUpdatesService {
  private readonly likes = inject(LikeService);
  private readonly updates = signalsByHash<readonly { tick: number; fields: CardUpdate }[]>();
  private readonly firstSeen = new WeakMap<object, number>();
  private tick = 0;

  /** Pass `likeCount` and `hasLiked` together, from the same answer. */
  update(contextHash: string, fields: CardUpdate): void {
    const update = { tick: ++this.tick, fields };
    // Each visit to a card updates the same fields, so earlier updates of these fields can be
    // removed.
    const isCovered = (earlier: { fields: CardUpdate }) =>
      Object.keys(earlier.fields).every(key => key in fields);
    untracked(() =>
      this.updates(contextHash).update((earlier = []) => [
        ...earlier.filter(one => !isCovered(one)),
        update,
      ]),
    );
  }

  /** Passes what was loaded for a content's own page to its cards in the lists. */
  updateFrom(contextHash: string, { view }: ContentView): void {
    if (view.case === 'longPollCard') {
      const { question, choice, pollResults, totalChoiceCount } = view.value;
      // While a poll is open, the user may have answered after it was loaded.
      const results = { pollClosed: true, pollResults, totalChoiceCount };
      this.update(contextHash, { question, choice, ...(isPollClosed(view.value) && results) });
    }
    if (!view.value || !('likeCount' in view.value)) return;
    const { likeCount, hasLiked, commentCount, totalCommentCount, comment } = view.value;
    this.likes.complete(comment);
    const commentList = toFeedComments(comment);
    const counts = { likeCount, hasLiked, commentCount, totalCommentCount, commentList };
    const hasTitle = 'title' in view.value && !WITHOUT_SHORT_TITLE.includes(view.case);
    this.update(contextHash, {
      ...counts,
      ...(hasTitle && { title: view.value.title }),
      ...(view.case === 'longEventCard' && eventFields(view.value)),
    });
  }

  /** Returns the view with all newer updates. Templates that call it stay current. */
  apply<View extends object>(contextHash: string, view: View): View & CardUpdate {
    const seen = this.firstSeen.get(view) ?? this.tick;
    this.firstSeen.set(view, seen);
    const newer = (this.updates(contextHash)() ?? []).filter(({ tick }) => tick > seen);
    return newer.reduce((updated, { fields }) => ({ ...updated, ...fields }), view);
  }
}

function eventFields(event: LongEventCardView): CardUpdate {
  const { cancelled, allowGoing, eventStatus, goingCount, location } = event;
  const { startTimestamp, endTimestamp, allDay } = event;
  const times = { startTimestamp, endTimestamp, allDay };
  return { cancelled, allowGoing, eventStatus, goingCount, location, ...times };
}
