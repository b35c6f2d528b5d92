import type { NavigationExtras, Router } from '@angular/router';
import { OverlayOutlet } from './overlay-outlet.ts';

/** Takes away the page above the page, and answers whether it went. */
export function closeOverlayOutlet(router: Router, extras?: NavigationExtras): Promise<boolean> {
  return router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: null } }], {
    replaceUrl: true,
    ...extras,
  });
}
