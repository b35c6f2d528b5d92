/*
 * Turns the place in the route into a gallery scope and loads it again when the place changes.
 */
import { type ResourceRef, inject, resource } from '@angular/core';
import { type ContentEventMinimal, EventsFacade } from '#app/community/event-data/events-facade.ts';
import { GalleryMessages } from './gallery-messages.ts';
import { type GalleryScope, injectGroupScope } from './gallery-scope.ts';

/** The group or event in the route. If both are set, the event is used. */
interface GalleryPlace {
  readonly eventContextHash?: string | undefined;
  readonly groupHash?: string | undefined;
}

/**
 * `event` is set only if the scope came from an event.
 */
type PlaceScope = GalleryScope & { readonly event?: ContentEventMinimal };

export function injectGalleryScope(place: () => GalleryPlace): ResourceRef<PlaceScope | undefined> {
  const events = inject(EventsFacade);
  const findGroupScope = injectGroupScope();
  return resource({
    params: place,
    loader: async ({ params: { eventContextHash, groupHash } }): Promise<PlaceScope> => {
      if (!eventContextHash) return findGroupScope(groupHash);
      const event = await events.fetchEventByContextHash(eventContextHash);
      if (event) return { contentHash: event.hash, groupHash: '', event };
      // Failing matters here: a scope with two empty hashes would show the photos of the whole
      // Sorla instead of reporting the missing event.
      throw new Error(GalleryMessages.NO_EVENT);
    },
  });
}
