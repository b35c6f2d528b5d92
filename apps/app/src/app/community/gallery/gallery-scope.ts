import { type ResourceRef, inject, resource } from '@angular/core';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

/** Whose gallery it is. Both are empty for the whole Sorla. */
export interface GalleryScope {
  /** The content hash of an event. */
  readonly contentHash: string;
  readonly groupHash: string;
}

/** People of a district see the gallery of their own school, not that of the whole Sorla. */
export function injectGroupScope(): (groupHash?: string) => Promise<GalleryScope> {
  const groups = inject(GroupsFacade);
  return async groupHash => {
    const [hash = ''] = groupHash ? [groupHash] : await groups.getParentGroupHashes();
    return { contentHash: '', groupHash: hash };
  };
}

/** The scope of a group, or that of the Sorla without one. */
export function injectGroupScopeOf(groupHash: () => string): ResourceRef<GalleryScope | undefined> {
  const findScope = injectGroupScope();
  return resource({ params: groupHash, loader: ({ params }) => findScope(params) });
}
