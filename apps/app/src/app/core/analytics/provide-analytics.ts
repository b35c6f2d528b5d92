import { type Provider, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { AppAnalyticsPort } from '#platform/analytics/app-analytics-port.ts';
import { UserpilotAnalyticsPort } from '#platform/analytics/userpilot-analytics-port.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { TRACK_EVENT } from '#ui/press/track-event.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';

/** Without an account at the service there are no product tours, and none of its code loads. */
export function provideAnalytics({ userpilotAnalyticsToken }: EnvironmentConfig): Provider[] {
  if (!userpilotAnalyticsToken) return [];
  return [
    { provide: AppAnalyticsPort, useFactory: () => startProductTours(userpilotAnalyticsToken) },
    {
      provide: TRACK_EVENT,
      useFactory: (port: AppAnalyticsPort) => (id: string) => port.track(id),
      deps: [AppAnalyticsPort],
    },
  ];
}

function startProductTours(token: string): AppAnalyticsPort {
  const monitoring = inject(Monitoring);
  const port = new UserpilotAnalyticsPort(token, reason => monitoring.capture(reason));
  inject(Router).events.subscribe(event => {
    // Leaves out the query, which may hold private data.
    if (event instanceof NavigationEnd) port.reload(location.origin + location.pathname);
  });
  return port;
}
