import { Permission } from '#domain/role/permission.ts';
import { ProfileContent } from '#generated/services/profile_content';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { feedItemView, hasCard, isListable } from '../content/content-feed.ts';
import { contentStore } from '../content/content-store.ts';
import { isOwnBlocked } from '../content/content-rights.ts';
import { maySee } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { timesOf } from '../events/event-data.ts';
import { eventKind } from '../events/event-kind.ts';
import { platformService } from '../platform-service.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';

/**
 * Returns the time by which a profile is sorted: the start of an event, or the publish date of
 * other content.
 */
function timeOf({ content, publishAt }: Placement): Date {
  const start = eventKind.is(content) ? timesOf(content.data.info).start : undefined;
  return start ?? publishAt;
}

/**
 * The content of one person. Coming content is listed first, starting with the earliest. Past
 * content follows, starting with the latest.
 */
export const profileContent = platformService(
  ProfileContent,
  { fetchProfileContent: 'signed in' },
  school => ({
    fetchProfileContent({ personHash, offset, limit }, context) {
      const viewer = actorOf(school, callerOf(context));
      const authorHash = personHash || viewer.person.hash;
      requireRight(authorHash === viewer.person.hash || viewer.has(Permission.VIEW_PROFILE));

      const now = clock.now();
      // Blocked content is still to come. Its author finds it on top.
      const rankOf = (one: Placement) => (one.state === 'blocked' ? 2 : Number(timeOf(one) > now));
      const isFuture = (one: Placement) => rankOf(one) > 0;
      const distance = (one: Placement) => Math.abs(timeOf(one).getTime() - now.getTime());
      const page = [...contentStore(school).placements.values()]
        .filter(one => one.content.authorHash === authorHash)
        .filter(one =>
          isOwnBlocked(viewer, one) ? hasCard(one) : isListable(one) && maySee(viewer, one),
        )
        .sort((a, b) => rankOf(b) - rankOf(a) || distance(a) - distance(b))
        .slice(offset, limit ? offset + limit : undefined);
      const toView = (placement: Placement) => feedItemView(viewer, placement);
      return {
        futureItems: page.filter(isFuture).map(toView),
        pastItems: page.filter(one => !isFuture(one)).map(toView),
      };
    },
  }),
);
