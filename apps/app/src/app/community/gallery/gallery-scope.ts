import { type ResourceRef, inject, resource } from '@angular/core';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

/**
 * Selects the photos of a group or an event. If both fields are empty, selects those of the whole
 * Sorla.
 */
export interface GalleryScope {
  /** The content hash of an event. */
  readonly contentHash: string;
  readonly groupHash: string;
}

/** In a district, people see the gallery of their own school instead of the whole Sorla's. */
export function injectGroupScope(): (groupHash?: string) => Promise<GalleryScope> {
  const groups = inject(GroupsFacade);
  return async groupHash => {
    const [hash = ''] = groupHash ? [groupHash] : await groups.getParentGroupHashes();
    return { contentHash: '', groupHash: hash };
  };
}

/** Returns the scope for a group or, if the hash is empty, for the Sorla. */
export function injectGroupScopeOf(groupHash: () => string): ResourceRef<GalleryScope | undefined> {
  const findScope = injectGroupScope();
  return resource({ params: groupHash, loader: ({ params }) => findScope(params) });
}
