import { Injector, type Provider, inject, runInInjectionContext } from '@angular/core';
import { AppAnalyticsPort } from '#platform/analytics/app-analytics-port.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { TRACK_EVENT } from '#ui/press/track-event.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';

/** Without an account at the service there are no product tours, and none of its code loads. */
export function provideAnalytics({
  app_origin,
  userpilotAnalyticsToken: token,
}: EnvironmentConfig): Provider[] {
  if (!token) return [];
  return [
    { provide: AppAnalyticsPort, useFactory: () => loadProductTours(token, app_origin) },
    {
      provide: TRACK_EVENT,
      useFactory: (port: AppAnalyticsPort) => (id: string) => port.track(id),
      deps: [AppAnalyticsPort],
    },
  ];
}

function loadProductTours(token: string, origin: string): AppAnalyticsPort {
  const injector = inject(Injector);
  const monitoring = inject(Monitoring);
  const loaded = import('./product-tours.ts').then(({ ProductTours }) =>
    runInInjectionContext(injector, () => new ProductTours(token, origin)),
  );
  loaded.catch((reason: unknown) => monitoring.capture(reason));
  const call = (use: (port: AppAnalyticsPort) => void) => void loaded.then(use, () => undefined);
  return {
    track: id => call(tours => tours.track(id)),
    identify: identity => call(tours => tours.identify(identity)),
    openResourceCenter: () => call(tours => tours.openResourceCenter()),
    whenLoaded: loaded.then(
      tours => tours.whenLoaded,
      () => false,
    ),
  };
}
