import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { FailureService } from '#ui/failure/failure-service.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { EventContentService } from '#app/community/event-data/event-content-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { EventManageMessages } from './event-manage-messages.ts';

/** Allows only people who manage the event. The event is loaded by the hash in the URL. */
export const eventManagerGuard: CanActivateFn = async ({ params }, { url }) => {
  const cache = inject(ContentDataCacheService);
  const events = inject(EventContentService);
  const failures = inject(FailureService);
  const groups = inject(GroupsFacade);
  const router = inject(Router);
  const contextHash = String(params['hash']);
  try {
    const view = (await cache.getData({ contextHash, storeData: true }))?.view;
    if (view?.case === 'longEventCard') {
      const { ownerGroupHash } = view.value;
      if (ownerGroupHash) await groups.loadGroupCollectionIfMissing(ownerGroupHash);
      if (events.checkIfCanManageEvent(view.value)) return true;
    }
  } catch (error) {
    failures.show(EventManageMessages.FAILED, error, () => router.navigateByUrl(url));
    // If the overlay was opened from the event's own page, that page stays open.
    if (router.navigated) return false;
  }
  const page = router.parseUrl(url);
  const { primary } = page.root.children;
  page.root.children = primary ? { primary } : {};
  return page;
};
