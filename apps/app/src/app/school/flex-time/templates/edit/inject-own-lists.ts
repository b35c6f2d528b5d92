import { DestroyRef, inject } from '@angular/core';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import type { MembershipList } from '#generated/membership_list';
import { FailureService } from '#ui/failure/failure-service.ts';

/**
 * Tracks the membership lists that an editor creates before its activity is saved. When the editor
 * closes, lists that no saved activity uses are deleted.
 */
export function injectOwnLists() {
  const failures = inject(FailureService);
  const lists = inject(MembershipListService);
  const made = new Set<number>();

  inject(DestroyRef).onDestroy(() => {
    for (const id of made) lists.deleteMembershipList(id).catch(failures.report);
  });

  return {
    add: (id: number) => void made.add(id),
    /** Call this for a list that a saved activity uses. */
    keep: (id: number) => void made.delete(id),
    async copy(id: number): Promise<MembershipList> {
      const copy = await lists.copyMembershipList(id);
      made.add(copy.listId);
      return copy;
    },
  };
}
