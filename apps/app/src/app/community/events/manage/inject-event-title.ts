import { type Signal, computed, inject, resource } from '@angular/core';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';

/** The title of the event with this context hash. Empty until it has loaded. */
export function injectEventTitle(contextHash: Signal<string>): Signal<string> {
  const cache = inject(ContentDataCacheService);
  const content = resource({
    params: contextHash,
    loader: ({ params }) => cache.getData({ contextHash: params, storeData: true }),
  });
  return computed(() => {
    const view = content.hasValue() ? content.value()?.view : undefined;
    return view?.case === 'longEventCard' ? stripHtml(view.value.title) : '';
  });
}
