import { DestroyRef, inject } from '@angular/core';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';

/**
 * The membership lists that an editor makes before its activity is saved. Whichever way the editor is left,
 * those that no saved activity uses are deleted.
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
    /** A saved activity uses this one. */
    keep: (id: number) => void made.delete(id),
    /** Answers the ID of the copy. */
    async copy(id: number): Promise<number> {
      const { id: _, contextHash, ...source } = await lists.getMembershipList(id, true);
      const copy = await lists.updateMembershipList(source);
      made.add(copy.id);
      return copy.id;
    },
  };
}
