import { Service } from '@angular/core';
import type { ContentFeedItemView } from '#generated/content_feed';
import { Poll } from '#generated/services/poll';
import { ProfileContent } from '#generated/services/profile_content';
import { grpcClient } from '#wire/client/grpc-client.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';

export interface ProfileContentItem {
  readonly feedItemView: ContentFeedItemView;
  readonly isFuture: boolean;
}

/** The lists of Home's tabs, except for the feed. */
@Service()
export class HomeListsService {
  private readonly profileContent = grpcClient(ProfileContent);

  readonly polls = grpcClient(Poll);

  /**
   * Loads one page of a person's content, starting with scheduled content. An empty hash means the
   * user.
   */
  readonly getProfileContent = async (page: {
    readonly offset: number;
    readonly limit: number;
    readonly filter: { readonly personHash: string };
  }): Promise<StreamEntry<ProfileContentItem>[]> => {
    const { offset, limit, filter } = page;
    const request = { offset, limit, ...filter };
    const { futureItems, pastItems } = await this.profileContent.fetchProfileContent(request);
    return [...futureItems, ...pastItems].map((feedItemView, index) => ({
      itemId: feedItemView.contentContextHash?.value ?? '',
      item: { feedItemView, isFuture: index < futureItems.length },
    }));
  };
}
