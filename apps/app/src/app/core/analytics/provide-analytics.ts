import { type Provider, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { AppAnalyticsPort } from '#platform/analytics/app-analytics-port.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { TRACK_EVENT } from '#ui/press/track-event.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';
import { isPrivatePage } from './private-page.ts';

/** The IDs of these controls end with a student's ID number, which must not leave the school. */
const CONTROLS_WITH_ID_NUMBERS = [
  'people-dashboard-click-edit',
  'people-dashboard-click-view-profile',
  'id-dashboard-click-temp-photo',
  'id-dashboard-click-print-id',
];

/** Without an account at the service there are no product tours, and none of its code loads. */
export function provideAnalytics({ userpilotAnalyticsToken }: EnvironmentConfig): Provider[] {
  if (!userpilotAnalyticsToken) return [];
  return [
    { provide: AppAnalyticsPort, useFactory: () => startProductTours(userpilotAnalyticsToken) },
    {
      provide: TRACK_EVENT,
      useFactory: (port: AppAnalyticsPort) => (id: string) => port.track(withoutIdNumber(id)),
      deps: [AppAnalyticsPort],
    },
  ];
}

function withoutIdNumber(id: string): string {
  return CONTROLS_WITH_ID_NUMBERS.find(name => id.startsWith(name)) ?? id;
}

function startProductTours(token: string): AppAnalyticsPort {
  const monitoring = inject(Monitoring);
  const router = inject(Router);
  const report = (reason: unknown) => monitoring.capture(reason);
  const loaded = import('#platform/analytics/userpilot-analytics-port.ts').then(
    ({ UserpilotAnalyticsPort }) => new UserpilotAnalyticsPort(token, report),
  );
  loaded.catch(report);
  const call = (use: (port: AppAnalyticsPort) => void) => void loaded.then(use, () => undefined);
  const port: AppAnalyticsPort = {
    track: id => call(tours => tours.track(id)),
    identify: identity => call(tours => tours.identify(identity)),
    reload: url => call(tours => tours.reload(url)),
    openResourceCenter: () => call(tours => tours.openResourceCenter()),
  };
  const reportPage = () => {
    // Leaves out the query, which may hold private data.
    const [path = ''] = router.url.split(/[?#]/);
    if (!isPrivatePage(path)) port.reload(location.origin + path);
  };
  if (router.navigated) reportPage();
  router.events.subscribe(event => {
    if (event instanceof NavigationEnd) reportPage();
  });
  return port;
}
