import { EnvironmentInjector, Service, createEnvironmentInjector, inject } from '@angular/core';
import type { SwUpdate } from '@angular/service-worker';
import { Subject, filter, fromEvent, merge, timer } from 'rxjs';
import { AppRuntimeService } from '../device/app-runtime-service.ts';

const SCRIPT = '/sorla-sw.js';
const CHECK_PERIOD = 3_600_000;

/** False in production builds, the only ones that have a worker. */
declare const ngDevMode: boolean;

/** Registers the service worker in browsers, and reports when it has found a newer build. */
@Service()
export class VersionUpdates {
  private readonly injector = inject(EnvironmentInjector);
  private readonly runtime = inject(AppRuntimeService);
  private updates: SwUpdate | undefined;

  readonly versionReady$ = new Subject<void>();

  async startup(): Promise<void> {
    if (ngDevMode || this.runtime.isNativeApp() || !('serviceWorker' in navigator)) return;
    const { SwUpdate, provideServiceWorker } = await import('@angular/service-worker');
    // A child injector runs no initializers, so the worker is registered here.
    const injector = createEnvironmentInjector([provideServiceWorker(SCRIPT)], this.injector);
    const updates = injector.get(SwUpdate);
    updates.versionUpdates.subscribe(event => {
      if (event.type !== 'VERSION_READY') return;
      this.updates = updates;
      // The page always comes from the network, so it can be newer than the worker's latest build.
      const { main } = event.latestVersion.appData as { main: string };
      if (!document.querySelector(`script[src$="${main}"]`)) this.versionReady$.next();
    });
    await navigator.serviceWorker.register(SCRIPT);
    merge(timer(0, CHECK_PERIOD), fromEvent(document, 'visibilitychange'))
      .pipe(filter(() => !document.hidden))
      // The check fails without a connection. The next one makes up for it.
      .subscribe(() => void updates.checkForUpdate().catch(() => undefined));
  }

  /** Switches to the build that is waiting, if there is one. Reload afterwards. */
  async activateUpdate(): Promise<void> {
    await this.updates?.activateUpdate();
  }
}
