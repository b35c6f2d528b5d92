import { StatusCode } from '#generated/common';
import type { ChallengeResponse } from '#generated/services/challenge_response';
import type { PollAnswer } from '#generated/services/poll_answer';
import type { PostManager } from '#generated/services/post_manager';
import { type Search, finders } from './search.ts';

const OK = { status: StatusCode.OK };

/** Likes, and answers to events. The content itself shows whether it has them. */
export const savedPostAnswers = finders<typeof PostManager>({
  async likePost({ contextHash }, search) {
    const card = await readCard(search, contextHash);
    return card && 'hasLiked' in card && card.hasLiked ? OK : undefined;
  },
  async unlikePost({ contextHash }, search) {
    const card = await readCard(search, contextHash);
    return card && 'hasLiked' in card && !card.hasLiked ? OK : undefined;
  },
  async checkInToEvent({ contextHash, status }, search) {
    const card = await readCard(search, contextHash);
    return card && 'eventStatus' in card && card.eventStatus === status ? OK : undefined;
  },
});

export const savedChallengeResponses = finders<typeof ChallengeResponse>({
  async new({ ownerContextHash }, search) {
    const card = await readCard(search, ownerContextHash);
    const isSaved = card?.$typeName === 'sorla.content.LongChallengeCardView' && card.hasResponded;
    return isSaved ? {} : undefined;
  },
});

export const savedPollAnswers = finders<typeof PollAnswer>({
  async set({ pollContentContextHash, pollChoiceId }, search) {
    const card = await readCard(search, pollContentContextHash);
    const isSaved = card && 'pollResults' in card && card.hasResponded === pollChoiceId;
    return isSaved ? card.pollResults : undefined;
  },
});

async function readCard({ use }: Search, value: string) {
  const { ContentViews } = await import('#generated/services/content_views');
  const { content } = await use(ContentViews).loadContent({ contentContextHash: [{ value }] });
  return content[0]?.view.value;
}
