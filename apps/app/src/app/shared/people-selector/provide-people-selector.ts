import { InjectionToken, inject } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { tap } from 'rxjs';
import { type AccessRestrictions, AuthActions } from '#app/session';
import type { PeopleSelectorForm } from './people-selector-form.ts';
import { PeopleSelectorRoute } from './people-selector-route.ts';

interface RegisteredForm {
  /** Its segment in the address. */
  readonly path: string;
  readonly accessRestrictions: AccessRestrictions;
  readonly load: () => Promise<PeopleSelectorForm<never>>;
}

export type PeopleSelectorForms = Readonly<Record<string, RegisteredForm>>;

export const PEOPLE_SELECTOR_FORMS = new InjectionToken<PeopleSelectorForms>('selector forms');

/** Page data may name people, whom the next person at this device must not see. */
const forgetPageData = createEffect(
  (actions$ = inject(Actions)) =>
    actions$.pipe(
      ofType(AuthActions.cleared),
      tap(() => {
        for (const key of Object.keys(sessionStorage)) {
          if (key.startsWith(PeopleSelectorRoute.ROOT)) sessionStorage.removeItem(key);
        }
      }),
    ),
  { functional: true, dispatch: false },
);

export const providePeopleSelector = (forms: PeopleSelectorForms) => [
  { provide: PEOPLE_SELECTOR_FORMS, useValue: forms },
  provideEffects({ forgetPageData }),
];
