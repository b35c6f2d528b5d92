import { DestroyRef, inject } from '@angular/core';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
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
    /** Resolves to the ID of the copy. */
    async copy(id: number): Promise<number> {
      const { id: _, contextHash, ...source } = await lists.getMembershipList(id, true);
      const copy = await lists.updateMembershipList(source);
      made.add(copy.id);
      return copy.id;
    },
  };
}
