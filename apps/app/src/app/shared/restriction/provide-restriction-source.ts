/*
 * Provides the restriction input with a thin source whose methods wait for the real service and
 * forward to it.
 */
import type { Provider } from '@angular/core';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { RESTRICTION_SOURCE, type RestrictionSource } from '#ui/source/restriction-source.ts';

/**
 * The dynamic import keeps the service out of the initial bundle, which a static import of it
 * would undo.
 */
const load = () => import('./restriction-source-service.ts').then(m => m.RestrictionSourceService);

/** The school's data for the restriction input. It loads with the first condition. */
export const provideRestrictionSource = (): Provider => ({
  provide: RESTRICTION_SOURCE,
  useFactory: (): RestrictionSource => {
    const source = injectWhenNeeded(load);
    return {
      options: async kind => (await source()).options(kind),
      people: async listId => (await source()).people(listId),
      editPeople: async (listType, list) => (await source()).editPeople(listType, list),
    };
  },
});
