import type { Router } from '@angular/router';
import { groupViewRoute } from '#domain/group/groups-route.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

/** Opens a group's page, and closes the search results or the overlay that would cover it. */
export function navigateToGroupView(
  router: Router,
  groupHash: string,
  /** `viewMembers` also opens the list of members. */
  state?: { readonly viewMembers: boolean },
): Promise<boolean> {
  const outlets = {
    primary: groupViewRoute(groupHash),
    [OverlayOutlet.SEARCH]: null,
    [OverlayOutlet.OVERLAY]: null,
  };
  return router.navigate(['/', { outlets }], { ...(state && { state }) });
}
