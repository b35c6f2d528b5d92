import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { BmRoutes } from './bm-route-names.ts';

/** Opens the behavior manager from another page, and returns to that page. */
@Service()
export class PbisRouteService {
  private readonly router = inject(Router);
  private origin = '/';

  async gotoPbis(keepOrigin = false): Promise<void> {
    if (!keepOrigin) this.origin = this.router.url;
    const outlets = { primary: [BmRoutes.ROOT], [OverlayOutlet.OVERLAY]: null };
    await this.router.navigate(['/', { outlets }]);
  }

  async returnFromPBISRoute(): Promise<void> {
    await this.router.navigateByUrl(this.origin === this.router.url ? '/' : this.origin);
  }
}
