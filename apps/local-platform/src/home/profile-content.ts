import { Permission } from '#domain/role/permission.ts';
import { ProfileContent } from '#generated/services/profile_content';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { feedItemView, isListable } from '../content/content-feed.ts';
import { contentStore } from '../content/content-store.ts';
import { maySee } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { platformService } from '../platform-service.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';

export const profileContent = platformService(
  ProfileContent,
  { fetchProfileContent: 'signed in' },
  school => ({
    fetchProfileContent({ personHash, offset, limit }, context) {
      const viewer = actorOf(school, callerOf(context));
      const authorHash = personHash || viewer.person.hash;
      requireRight(authorHash === viewer.person.hash || viewer.has(Permission.VIEW_PROFILE));

      const now = clock.now();
      const page = [...contentStore(school).placements.values()]
        .filter(one => one.content.authorHash === authorHash)
        .filter(one => isListable(one) && maySee(viewer, one))
        .sort((a, b) => b.publishAt.getTime() - a.publishAt.getTime())
        .slice(offset, limit ? offset + limit : undefined);
      const toView = (placement: Placement) => feedItemView(viewer, placement);
      return {
        futureItems: page.filter(({ publishAt }) => publishAt > now).map(toView),
        pastItems: page.filter(({ publishAt }) => publishAt <= now).map(toView),
      };
    },
  }),
);
