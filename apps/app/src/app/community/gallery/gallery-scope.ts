import { type ResourceRef, inject, resource } from '@angular/core';
import { type ContentEventMinimal, EventsFacade } from '#app/community/event-data';
import { GroupsFacade } from '#app/shared/group-data';
import { GalleryMessages } from './gallery-messages.ts';

/** Whose gallery it is. Both are empty for the whole Sorla. */
export interface GalleryScope {
  /** The content hash of an event. */
  readonly contentHash: string;
  readonly groupHash: string;
  readonly event?: ContentEventMinimal;
}

/** As the routes name it. An event wins over a group. */
export interface GalleryPlace {
  readonly eventContextHash?: string | undefined;
  readonly groupHash?: string | undefined;
}

/** People of a district see the gallery of their own school, not that of the whole Sorla. */
export function injectGalleryScope(
  place: () => GalleryPlace = () => ({}),
): ResourceRef<GalleryScope | undefined> {
  const events = inject(EventsFacade);
  const groups = inject(GroupsFacade);
  return resource({
    params: place,
    loader: async ({ params: { eventContextHash, groupHash } }): Promise<GalleryScope> => {
      if (eventContextHash) {
        const event = await events.fetchEventByContextHash(eventContextHash);
        if (!event) throw new Error(GalleryMessages.NO_EVENT);
        return { contentHash: event.hash, groupHash: '', event };
      }
      const [school = ''] = groupHash ? [groupHash] : await groups.getParentGroupHashes();
      return { contentHash: '', groupHash: school };
    },
  });
}
