import { InjectionToken, inject, signal } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { tap } from 'rxjs';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import type { PeopleSelectorForm } from './people-selector-form.ts';
import type { DataOf, NameOf, PeopleSelectorHandle } from './people-selector-handle.ts';
import { PeopleSelectorRoute } from './people-selector-route.ts';

interface RegisteredForm<Data = never> {
  /** The form's segment in the URL. */
  readonly path: string;
  readonly accessRestrictions: AccessRestrictions;
  readonly load: () => Promise<PeopleSelectorForm<Data>>;
}

export type PeopleSelectorForms = Readonly<Record<string, RegisteredForm>>;

/** One entry for each handle, under its name, with a form that accepts the handle's data. */
export type PeopleSelectorRegistry<Handles extends PeopleSelectorHandle> = {
  readonly [Handle in Handles as NameOf<Handle>]: RegisteredForm<DataOf<Handle>>;
};

/** Set with the frame's routes, so that signed-out visitors don't load the registry. */
export const PEOPLE_SELECTOR_FORMS = new InjectionToken('selector forms', {
  providedIn: 'root',
  factory: () => signal<PeopleSelectorForms>({}),
});

/** Page data may contain people's names, which the next user of this device must not see. */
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

export const providePeopleSelector = () => provideEffects({ forgetPageData });
