/*
 * Offers the feed's content as a live search list. It reuses the feed's source, and with it the
 * visibility check, order and text query, and replaces only the group rule.
 */
import { ContentSearch } from '#generated/services/content_search';
import { platformService } from '../platform-service.ts';
import { feedItemView, feedSource, liveContentList } from './content-feed.ts';

const access = { search: 'signed in', searchControl: 'signed in' } as const;

export const contentSearch = platformService(ContentSearch, access, school => {
  const feed = feedSource(school);
  // Keeps the feed's rule for requests that name groups. Its check for the caller's own groups is
  // never reached from here.
  const inGroups = feed.rules!['groupHashes']!;
  const { stream, control } = liveContentList(
    school,
    {
      ...feed,
      rules: {
        ...feed.rules,
        // Unlike the feed, the search includes groups that the caller may read without being a
        // member.
        groupHashes: (placement, wanted, caller) => !wanted || inGroups(placement, wanted, caller),
      },
    },
    (viewer, placement) => ({
      item: { case: 'feedItem' as const, value: feedItemView(viewer, placement) },
    }),
  );
  return { search: stream, searchControl: control };
});
