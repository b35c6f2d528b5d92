import { Service, untracked } from '@angular/core';
import type { ShortCardView, ShortPollCardView } from '#generated/content_view';
import { signalsByHash } from './signals-by-hash.ts';

export type CardUpdate = Partial<
  Pick<
    ShortCardView,
    | 'likeCount'
    | 'hasLiked'
    | 'commentCount'
    | 'totalCommentCount'
    | 'image'
    | 'imageCount'
    | 'featuredImage'
  > &
    Pick<ShortPollCardView, 'hasResponded' | 'pollResults' | 'totalChoiceCount'>
> & {
  /** The comments shown under short cards. */
  readonly commentList?: ShortCardView['comment'];
};

/**
 * Keeps changes to content that happened after its cards were loaded. Cards can't keep them,
 * because rows are created and destroyed while the list scrolls.
 */
@Service()
export class CardUpdatesService {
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

  /** Returns the view with all newer updates. Templates that call it stay current. */
  apply<View extends object>(contextHash: string, view: View): View & CardUpdate {
    const seen = this.firstSeen.get(view) ?? this.tick;
    this.firstSeen.set(view, seen);
    const newer = (this.updates(contextHash)() ?? []).filter(({ tick }) => tick > seen);
    return newer.reduce((updated, { fields }) => ({ ...updated, ...fields }), view);
  }
}
