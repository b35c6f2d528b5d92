import type { Router } from '@angular/router';
import { OverlayOutlet } from './overlay-outlet.ts';

/** Closes the overlay that is part of the URL, and resolves to whether it closed. */
export function closeOverlayOutlet(router: Router): Promise<boolean> {
  return router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: null } }], {
    replaceUrl: true,
    queryParamsHandling: 'preserve',
  });
}
