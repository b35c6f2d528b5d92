import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { GroupsRoute, groupViewRoute } from '#domain/group/groups-route.ts';
import { GroupsFacade } from './groups-facade.ts';

/**
 * Redirects people who may not see a group's content to its About tab. It waits until the groups
 * have loaded.
 */
export const groupMemberGuard: CanActivateFn = async ({ pathFromRoot }) => {
  const groups = inject(GroupsFacade);
  const router = inject(Router);
  const hash = pathFromRoot.map(({ paramMap }) => paramMap.get('groupHash')).find(Boolean);
  if (!hash) return false;
  await groups.dispatchLoadAll();
  await groups.loadGroupCollectionIfMissing(hash);
  return (
    // The page says that they could not be loaded, and redirects by itself once they are.
    !groups.getGroupsLoaded() ||
    groups.canAccessAllGroups() ||
    groups.may('seeContent', groups.getGroup(hash)) ||
    router.createUrlTree(['/', ...groupViewRoute(hash), GroupsRoute.GROUP_ABOUT])
  );
};
