import { InjectionToken, type Signal, inject, signal } from '@angular/core';
import type { PersonMinimal } from '#domain/person/person-minimal.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { AuthInfoService } from './auth-info-service.ts';

/** The person that a personal page is about. */
export interface ShownPerson {
  readonly hash: Signal<string>;
  /** Undefined until it is loaded. */
  readonly person: Signal<PersonMinimal | undefined>;
  /** Their pages lie below this path, with the same names in "My Tools" as in a profile. */
  readonly path: Signal<string>;
  /** False in "My Tools", whose pages are one's own. */
  readonly isProfile: boolean;
}

/** Provided anew by whatever frames the pages of another person. */
export const SHOWN_PERSON = new InjectionToken<ShownPerson>('shown person', {
  providedIn: 'root',
  factory: () => {
    const { authPersonHash, authPerson } = inject(AuthInfoService);
    return {
      hash: authPersonHash,
      person: authPerson,
      path: signal(ToolsRoutes.ROOT).asReadonly(),
      isProfile: false,
    };
  },
});

/** The person of the profile around the page; without one, the signed-in person. */
export const injectShownPerson = (): ShownPerson => inject(SHOWN_PERSON);
