import type { ChallengeResponseCard } from '#generated/challenge';
import type {
  LongCardView,
  LongChallengeCardView,
  ShortCardView,
  ShortEventCardView,
} from '#generated/content_view';
import type { PlainMessage } from '#domain/type/plain-message.ts';

type Optional<T> = { readonly [Key in keyof T]?: T[Key] | undefined };

/** The fields that the frames of cards use. Every card view has some of them, under these names. */
export type CardView = Optional<
  Omit<PlainMessage<ShortCardView>, 'image' | 'comment'> &
    Pick<ShortEventCardView, 'banner' | 'startTimestamp'> &
    Pick<LongCardView, 'commentListPage' | 'disableActions'> &
    Pick<LongChallengeCardView, 'commentsAllowed'> &
    Pick<ChallengeResponseCard, 'ownerContextHash'> & { comment: readonly unknown[] }
>;
