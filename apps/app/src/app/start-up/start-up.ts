import { Injector, type ProviderToken, inject, runInInjectionContext } from '@angular/core';
import { FirstPage } from '#platform/load';
import { Monitoring } from '#platform/monitoring';
import { startSession } from './start-session.ts';
import { AppConfigService } from '#app/core/config';
import { clearInitialOutlets } from './clear-initial-outlets.ts';
import { followAssetHost } from './follow-asset-host.ts';

interface Startable {
  startup(): unknown;
}

/** Before the first page, one after the other. It waits for them, so only what it cannot do without. */
const BEFORE_FIRST_PAGE: Readonly<Record<string, () => unknown>> = {
  'first address': clearInitialOutlets,
  'remote configuration': () => void inject(AppConfigService).startup(),
  'asset host': followAssetHost,
  session: startSession,
};

/** When the first page is shown, side by side. Their code is loaded then. */
const AFTER_FIRST_PAGE: Readonly<Record<string, () => Promise<ProviderToken<Startable>>>> = {
  'deep links': async () => (await import('#app/core/deep-link')).DeepLinkService,
  'push messages': async () => (await import('#platform/push')).FirebaseMessaging,
  'real-time events': async () =>
    (await import('../session/realtime-events/generic-realtime-event-handler.ts'))
      .GenericRealtimeEventHandler,
  'first-use screens': async () => (await import('#app/account/welcome')).FtueService,
  'external links': async () =>
    (await import('../core/link-opener/external-link-service.ts')).ExternalLinkService,
  'work after a sign-in': async () => (await import('./startup-service.ts')).StartupService,
};

/** After that many milliseconds the next step takes its turn. */
const LONGEST_STEP = 10_000;

/**
 * Starts the application. The router takes over when it ends, which it does in any case: a step that
 * fails or hangs is reported, and the application goes on without it.
 */
export async function startUp(): Promise<void> {
  const injector = inject(Injector);
  const monitoring = inject(Monitoring);
  const report = (name: string) => (cause: unknown) =>
    monitoring.capture(new Error(`Start-up: ${name}`, { cause }));

  void inject(FirstPage).shown.then(() => {
    for (const [name, load] of Object.entries(AFTER_FIRST_PAGE)) {
      load()
        .then(token => injector.get(token).startup())
        .catch(report(name));
    }
  });
  for (const [name, run] of Object.entries(BEFORE_FIRST_PAGE)) {
    try {
      await inTime(runInInjectionContext(injector, run));
    } catch (cause) {
      report(name)(cause);
    }
  }
}

function inTime(step: unknown): Promise<unknown> {
  const limit = new Promise((_, reject) => {
    setTimeout(() => reject(new Error('It takes too long')), LONGEST_STEP);
  });
  return Promise.race([step, limit]);
}
