import { createActionGroup, emptyProps, props } from '@ngrx/store';
import type { OnStartupResponse } from '#generated/login';
import type { ManagedPerson } from '#generated/person_account';

/** What concerns the whole application. */
export const AppActions = createActionGroup({
  source: 'App',
  events: {
    logout: emptyProps(),
    /** The person chose another of their Sorlas; the backend already works in it. */
    'change Sorla': props<{ contextHash: string }>(),
    'change Sorla failed': emptyProps(),
    /** What waits for a person who has just signed in. */
    'loaded startup data': props<{ data: OnStartupResponse }>(),
    'People created': props<{ people: readonly ManagedPerson[] }>(),
    /** Without people when it isn't told whom. */
    'People updated': props<{ people: readonly ManagedPerson[] }>(),
    'People archived': props<{ personHashes: readonly string[] }>(),
  },
});
