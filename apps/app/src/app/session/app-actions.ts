import { createActionGroup, emptyProps, props } from '@ngrx/store';
import type { OnStartupResponse } from '#generated/login';

/** Actions that concern the whole application. */
export const AppActions = createActionGroup({
  source: 'App',
  events: {
    logout: emptyProps(),
    /** The person chose another of their Sorlas, and the backend already works in it. */
    'change Sorla': props<{ contextHash: string }>(),
    'change Sorla failed': emptyProps(),
    /**
     * Dispatched after a sign-out or a change of Sorla. State that belongs to the old Sorla resets
     * on it.
     */
    'left Sorla': emptyProps(),
    /** Dispatched when Home has been drawn. In a Sorla without a feed, it opens a student's ID. */
    'Show StudentId': emptyProps(),
    /** The data that loads after a person has signed in, such as unread notifications. */
    'loaded startup data': props<{ data: OnStartupResponse }>(),
  },
});
