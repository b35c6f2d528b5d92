import { InjectionToken, type Signal, inject, signal } from '@angular/core';
import type { PersonMinimal } from '#domain/person/person-minimal.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { AuthInfoService } from './auth-info-service.ts';

/** The person whose profile or personal tools a page shows. */
export interface ShownPerson {
  readonly hash: Signal<string>;
  /** Undefined until it is loaded. The profile of somebody who has left says so. */
  readonly person: Signal<(PersonMinimal & { readonly archived?: boolean }) | undefined>;
  /**
   * The path of the person's pages. The pages have the same names in "My Tools" and in a profile.
   */
  readonly path: Signal<string>;
  /** False in "My Tools", which shows the signed-in person's own pages. */
  readonly isProfile: boolean;
}

/** Components that frame another person's pages provide it anew. */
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

/** The person whose profile contains the page, or else the signed-in person. */
export const injectShownPerson = (): ShownPerson => inject(SHOWN_PERSON);
