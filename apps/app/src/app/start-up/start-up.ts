import { Injector, inject, runInInjectionContext } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { Identity } from '#platform/identity/identity.ts';
import { FirstPage } from '#platform/load/first-page.ts';
import { retryWithBackoff } from '#platform/load/retry-with-backoff.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { injectReloadOffer } from './inject-reload-offer.ts';
import {
  AFTER_FIRST_PAGE,
  AFTER_SIGN_IN,
  BEFORE_FIRST_PAGE,
  type BackgroundServices,
} from './start-up-stages.ts';

/** Milliseconds after which start-up stops waiting for a step. */
const STEP_TIMEOUT = 10_000;
/** Milliseconds before a missing script is requested again. The delay doubles after each attempt. */
const RETRY_DELAY = 1000;

/**
 * Runs the three stages of start-up and resolves after the first, when the router takes over. A step that
 * fails or hangs is reported, and the application continues without it.
 */
export async function startUp(): Promise<void> {
  const injector = inject(Injector);
  const monitoring = inject(Monitoring);
  const tab = inject(TabSession);
  const offerReload = injectReloadOffer();
  const { claims$ } = inject(Identity);
  const report = (name: string) => (cause: unknown) =>
    monitoring.capture(new Error(`Start-up: ${name}`, { cause }));
  const startAll = (services: BackgroundServices) =>
    Promise.all(
      Object.entries(services).map(async ([name, load]) => {
        const loadAgain = () =>
          load().catch(async (error: unknown) => {
            await offerReload();
            throw error;
          });
        const token = await load().catch((cause: unknown) => {
          report(name)(cause);
          return retryWithBackoff(loadAgain, Infinity, RETRY_DELAY);
        });
        // Nothing waits for the service itself, because it may hang.
        void Promise.resolve()
          .then(() => injector.get(token).startup())
          .catch(report(name));
      }),
    );

  const { visible, shown } = inject(FirstPage);
  void visible.then(() => startAll(AFTER_FIRST_PAGE));
  void shown.then(async () => {
    await firstValueFrom(claims$.pipe(filter(Boolean)));
    await startAll(AFTER_SIGN_IN);
    // Pages load what is missing themselves, and report a failure.
    await import('./common-code.ts').catch(() => undefined);
  });
  // May take longer than a step: without a Sorla, all pages would fail.
  await tab.startup();
  for (const [name, run] of Object.entries(BEFORE_FIRST_PAGE)) {
    try {
      await withTimeout(runInInjectionContext(injector, run));
    } catch (cause) {
      report(name)(cause);
    }
  }
}

function withTimeout(step: unknown): Promise<unknown> {
  const timeout = new Promise((_, reject) => {
    setTimeout(() => reject(new Error('Timed out')), STEP_TIMEOUT);
  });
  return Promise.race([step, timeout]);
}
