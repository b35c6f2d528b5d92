import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { UserpilotAnalyticsPort } from '#platform/analytics/userpilot-analytics-port.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { isPrivatePage } from './private-page.ts';

/** The IDs of these controls end with a student's ID number, which must not leave the school. */
const CONTROLS_WITH_ID_NUMBERS = [
  'people-dashboard-click-edit',
  'people-dashboard-click-view-profile',
  'id-dashboard-click-temp-photo',
  'id-dashboard-click-print-id',
];

/** Reports pages by their public address, also from the phone shell. Create it in an injection context. */
export class ProductTours extends UserpilotAnalyticsPort {
  private readonly router = inject(Router);
  private readonly origin: string;

  constructor(token: string, origin: string) {
    const monitoring = inject(Monitoring);
    super(token, reason => monitoring.capture(reason));
    this.origin = origin;
    if (this.router.navigated) this.reportPage();
    this.router.events.subscribe(event => {
      if (event instanceof NavigationEnd) this.reportPage();
    });
  }

  override track(id: string): void {
    super.track(CONTROLS_WITH_ID_NUMBERS.find(name => id.startsWith(name)) ?? id);
  }

  private reportPage(): void {
    // Leaves out the query, which may hold private data.
    const [path = ''] = this.router.url.split(/[?#]/);
    if (!isPrivatePage(path)) this.reload(this.origin + path);
  }
}
