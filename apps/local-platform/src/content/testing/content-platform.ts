/*
 * Sets up a school for tests of content and lets them act as several of its people. The services
 * run on one test platform with a fixed time, and each person gets clients over a transport of
 * their own. What one person changes can therefore be checked through the clients of another. Two
 * helpers shorten the most verbose requests: reading the feed and opening a single item.
 */
import { createClient } from '@connectrpc/connect';
import { CommentManager } from '#generated/services/comment_manager';
import { Content } from '#generated/services/content';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { ContentFeed } from '#generated/services/content_feed';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { ContentViews } from '#generated/services/content_views';
import { Post } from '#generated/services/post';
import { PostManager } from '#generated/services/post_manager';
import { SorlaContent } from '#generated/services/sorla_content';
import { SorlaGroup } from '#generated/services/sorla_group';
import { SorlaGroupContent } from '#generated/services/sorla_group_content';
import { SCHOOL_MORNING } from '../../clock.ts';
import { commentManager } from '../../comments/comment-manager.ts';
import { groupFileCalls } from '../../groups/file-calls.ts';
import { groupMemberCalls } from '../../groups/member-calls.ts';
import { groupResets } from '../../groups/reset-calls.ts';
import { sorlaGroup } from '../../groups/sorla-group.ts';
import { metadataScraper } from '../../link-previews/metadata-scraper.ts';
import { contentReportManager } from '../../moderation/content-report-manager.ts';
import { moderationFeed, reportsFeed } from '../../moderation/moderation-feeds.ts';
import { peopleCollection } from '../../people/people-collection.ts';
import { postService } from '../../posts/post.ts';
import '../../posts/seed-posts.ts';
import { testPlatform } from '../../test-platform.ts';
import { contentCleanup, contentMetadata, contentViews, likeCalls } from '../content-calls.ts';
import { contentFeed } from '../content-feed.ts';
import { emailContent } from '../email-content.ts';
import { contentSearch } from '../content-search.ts';
import { likesManager } from '../likes-manager.ts';
import { sorlaContent, sorlaGroupContent } from '../placement-calls.ts';

/** The services that tests of content need. They use posts. */
export const CONTENT_SERVICES = [
  ...[contentCleanup, contentFeed, contentMetadata, contentViews, likeCalls, contentReportManager],
  ...[sorlaContent, sorlaGroupContent, postService, sorlaGroup, groupMemberCalls, groupFileCalls],
  ...[emailContent, groupResets, peopleCollection],
  ...[commentManager, contentSearch, likesManager, metadataScraper, moderationFeed, reportsFeed],
];

/** Returns the school of `someone`, with clients for each of its people. */
export function contentPlatform(someone = 'clara-whitlock') {
  // The platform is created once for each call of this function, and all the clients below belong
  // to it. The fixed time makes results that depend on publish dates repeatable.
  const { school, transportFor } = testPlatform(CONTENT_SERVICES, {
    caller: someone,
    now: SCHOOL_MORNING,
  });
  // Signs in nobody by itself: the hash only selects the transport, and with it the caller that
  // the services see. Calling it twice for one person gives new clients but the same school.
  function as(personHash: string) {
    const transport = transportFor(personHash);
    const feed = createClient(ContentFeed, transport);
    const views = createClient(ContentViews, transport);
    return {
      cleanup: createClient(ContentCleanup, transport),
      comments: createClient(CommentManager, transport),
      feed,
      groups: createClient(SorlaGroup, transport),
      inGroup: createClient(SorlaGroupContent, transport),
      inSorla: createClient(SorlaContent, transport),
      likes: createClient(PostManager, transport),
      metadata: createClient(Content, transport),
      posts: createClient(Post, transport),
      reports: createClient(ContentReportManager, transport),
      transport,
      /** Returns the context hashes in the whole feed. */
      async feedIds(filter: Record<string, string> = {}) {
        // Wraps each plain string in the form of the generated message. A filter of key a and
        // value b becomes an entry a whose values have the case stringValue and the value b.
        // Without a filter the map is empty.
        const keyValues = Object.fromEntries(
          Object.entries(filter).map(([key, value]) => [
            key,
            { values: { case: 'stringValue' as const, value } },
          ]),
        );
        // The ids keep the order in which the feed returns them, so tests can also check the
        // sorting.
        const { items } = await feed.getContentFeed({ streamFilter: { keyValues } });
        return items.map(({ itemMetadata }) => itemMetadata!.id);
      },
      // Gives the view of one item, or undefined if the answer has no content, so a test can
      // expect undefined instead of catching an error.
      async open(value: string) {
        const { content } = await views.loadContent({ contentContextHash: [{ value }] });
        return content[0]?.view.value;
      },
    };
  }
  // The school itself is returned too, for tests that read or change its data without a call.
  return { school, as };
}
