import { firstValueFrom, toArray } from 'rxjs';
import type { Group } from '#generated/group';
import type { CommentManager } from '#generated/services/comment_manager';
import type { Messaging } from '#generated/services/messaging';
import type { SorlaContent } from '#generated/services/sorla_content';
import type { SorlaGroup } from '#generated/services/sorla_group';
import type { SorlaGroupContent } from '#generated/services/sorla_group_content';
import { findNewRecord } from './find-new-record.ts';
import { isSameText } from './is-same-text.ts';
import { type Search, finders } from './search.ts';

export const savedMessages = finders<typeof Messaging>({
  async sendMessage({ conversationId, messageBody, assetPath }, { client, caller, isNew }) {
    const messages = await firstValueFrom(client.getMessages({ conversationId }).pipe(toArray()));
    const saved = messages.findLast(
      ({ message }) =>
        message?.body === messageBody &&
        message.authorPerson === caller &&
        message.attachment.length === assetPath.length &&
        isNew(new Date(Number(message.timestamp))),
    )?.message;
    return saved && { newMessageId: saved.id, attachment: saved.attachment };
  },
});

export const savedComments = finders<typeof CommentManager>({
  async addComment({ contextHash, text }, { client, caller, isNew }) {
    const { comment } = await client.fetchComments({ contextHash });
    const saved = comment.findLast(
      one =>
        one.authorPersonView?.personHash === caller &&
        isSameText(one.text, text) &&
        isNew(new Date(Number(one.timestamp))),
    );
    return (
      saved && {
        newCommentContextHash: saved.commentContextHash,
        newCommentText: saved.text,
        newCommentPersonView: saved.authorPersonView,
      }
    );
  },
});

export const savedPlacements = finders<typeof SorlaContent>({
  addContent: ({ contentHash }, search) => findPlacement(search, contentHash),
});

export const savedGroupPlacements = finders<typeof SorlaGroupContent>({
  async addContent({ contentHash, sorlaGroupHash }, search) {
    const placement = await findPlacement(search, contentHash);
    return placement && { ...placement, sorlaGroupHash };
  },
});

/** Content is placed only once, so any placement is the one that was saved. */
async function findPlacement({ use }: Search, contentHash: string) {
  const [{ Content }, { ContentViews }] = await Promise.all([
    import('#generated/services/content'),
    import('#generated/services/content_views'),
  ]);
  const query = { case: 'contentHash', value: contentHash } as const;
  const { contentContextHash, disableActions } = await use(Content).getContentMetadata({ query });
  if (!contentContextHash) return undefined;
  // Some backends say only in a post's card whether it is blocked, and only moderators get that card.
  const { content } = await use(ContentViews).loadContent({
    contentHash: [{ value: contentHash }],
  });
  const card = content[0]?.view.value;
  const isBlocked = disableActions ?? (!card || ('disableActions' in card && card.disableActions));
  return { contentContextHash, ...(isBlocked && { moderationResult: { allPassed: false } }) };
}

export const savedGroups = finders<typeof SorlaGroup>({
  async create(request, search) {
    const group = await findNewRecord<Group>('getSorlaGroups', request, search);
    if (!group) return undefined;
    const { groupDetails } = await search.client.getDetails({ sorlaGroupHash: group.hash });
    return { group, groupDetails };
  },

  async join({ sorlaGroupHash }, { client, caller }) {
    const { groupDetails } = await client.getDetails({ sorlaGroupHash });
    const own = groupDetails?.member.find(({ person }) => person?.personHash === caller);
    return own && { myGroupsRank: own.rank, groupDetails };
  },
});
