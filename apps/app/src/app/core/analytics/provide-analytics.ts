import { type Provider, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { AppAnalyticsPort, UserpilotAnalyticsPort } from '#platform/analytics';
import { Monitoring } from '#platform/monitoring';
import { TRACK_EVENT } from '#ui/press';
import type { EnvironmentConfig } from '#app/core/config';

/** Without an account at the service there are no product tours, and nothing of it loads. */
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
    // The query may hold what is nobody else's business.
    if (event instanceof NavigationEnd) port.reload(location.origin + location.pathname);
  });
  return port;
}
