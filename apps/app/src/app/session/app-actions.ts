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
    /** After a sign-out or a change of Sorla. State that belongs to the old one resets on this. */
    'left Sorla': emptyProps(),
    /** Home has been drawn. In a Sorla without a feed, a student's ID opens on this. */
    'Show StudentId': emptyProps(),
    /** What waits for a person who has just signed in. */
    'loaded startup data': props<{ data: OnStartupResponse }>(),
  },
});
