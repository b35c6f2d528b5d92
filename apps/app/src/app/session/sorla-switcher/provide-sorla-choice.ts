import { Injector, type Provider, inject } from '@angular/core';
import { SORLA_CHOICE } from '#app/session/sorla-choice.ts';

/** Connects sign-in to the Sorla switcher, which depends on it. The dialog's code loads on first use. */
export function provideSorlaChoice(): Provider {
  return {
    provide: SORLA_CHOICE,
    useFactory: () => {
      const injector = inject(Injector);
      return async () => {
        const { SorlaSwitcherService } = await import('./sorla-switcher-service.ts');
        return injector.get(SorlaSwitcherService).chooseSorla();
      };
    },
  };
}
