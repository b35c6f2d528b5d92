/*
 * Remembers the current URL when the check-in manager is opened and navigates back to it later.
 * The origin is held in memory only, so after a page reload the way back leads to the root.
 */
import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { CheckinManagerRoutes } from './checkin-route-names.ts';

/** Opens the check-in manager from another page, and returns to that page. */
@Service()
export class CheckinRouteService {
  private readonly router = inject(Router);
  /**
   * Empty until the manager has been opened through this service.
   */
  private originPath = '';

  async goToCheckin(keepOrigin = false): Promise<void> {
    // Callers that are already inside the manager pass true; otherwise its own URL would overwrite
    // the origin.
    if (!keepOrigin) this.originPath = this.router.url;
    // Setting the overlay outlet to null closes an open overlay in the same navigation.
    const outlets = { primary: [CheckinManagerRoutes.ROOT], [OverlayOutlet.OVERLAY]: null };
    await this.router.navigate(['/', { outlets }]);
  }

  async returnFromCheckinRoute(): Promise<void> {
    // With no origin, or when already there, navigating to it would do nothing useful, so the root
    // is used.
    const isElsewhere = this.originPath && this.originPath !== this.router.url;
    await this.router.navigateByUrl(isElsewhere ? this.originPath : '/');
  }
}
