import { createActionGroup, emptyProps, props } from '@ngrx/store';
import type { OnStartupResponse } from '#generated/login';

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
  },
});
