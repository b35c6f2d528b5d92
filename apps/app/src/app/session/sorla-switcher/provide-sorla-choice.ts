import { type Provider } from '@angular/core';
import { injectWhenNeeded } from '#platform/load';
import { SORLA_CHOICE } from '#app/session';

/** Here, and not where it is asked: the dialog stands on what stands on the session. */
export function provideSorlaChoice(): Provider {
  return {
    provide: SORLA_CHOICE,
    useFactory: () => {
      const switcher = injectWhenNeeded(
        async () => (await import('./sorla-switcher-service.ts')).SorlaSwitcherService,
      );
      return async () => (await switcher()).chooseSorla();
    },
  };
}
