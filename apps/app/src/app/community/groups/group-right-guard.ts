import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import type { GroupRight } from '#domain/group/group-rights.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

/**
 * Allows only people who have the right in the group. For an unknown group, the page shows a
 * message.
 */
export const groupRightGuard =
  (right: GroupRight): CanActivateFn =>
  async ({ params }) => {
    const groups = inject(GroupsFacade);
    const router = inject(Router);
    const hash = params['groupHash'] as string;
    await groups.dispatchLoadAll();
    await groups.loadGroupCollectionIfMissing(hash);
    const group = groups.getGroup(hash);
    return !group || groups.may(right, group) || router.parseUrl('/');
  };
