import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { distinctUntilChanged, filter, map, pairwise, tap } from 'rxjs';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AppActions } from './app-actions.ts';
import { AuthActions, type PreAuthRoute } from './auth-store.ts';
import { SorlaActions, sorlaFeature } from './sorla-store.ts';

/** The keys in the session storage. */
export const PRE_AUTH_URL = 'preAuthUrl';
export const PRE_AUTH_PERSON = 'preAuthPerson';

export const authEffects = {
  leaveOnSignOut: createEffect(
    (actions$ = inject(Actions), router = inject(Router)) =>
      actions$.pipe(
        ofType(AuthActions.cleared),
        // The pages below "/landing" are for signed-out users too.
        filter(() => !router.url.startsWith('/landing')),
        tap(() => void router.navigateByUrl('/landing')),
      ),
    { functional: true, dispatch: false },
  ),

  signOutOtherTabs: createEffect(
    (actions$ = inject(Actions), tab = inject(TabSession)) =>
      actions$.pipe(
        ofType(AuthActions.cleared),
        tap(() => tab.endSession()),
      ),
    { functional: true, dispatch: false },
  ),

  /** Signing in may lead to another service's page, which ends this one. */
  keepPreAuthUrl: createEffect(
    (actions$ = inject(Actions)) =>
      actions$.pipe(
        ofType(AuthActions.cleared, AuthActions.setPreAuthRoute),
        map((action): PreAuthRoute => ('preAuthUrl' in action ? action : { preAuthUrl: '' })),
        tap(({ preAuthUrl, preAuthPerson = '' }) => {
          sessionStorage.setItem(PRE_AUTH_URL, preAuthUrl);
          sessionStorage.setItem(PRE_AUTH_PERSON, preAuthPerson);
        }),
      ),
    { functional: true, dispatch: false },
  ),

  /** Cached data and a pending "Try again" belong to one person in one Sorla. */
  clearCache: createEffect(
    (actions$ = inject(Actions), cache = inject(CacheService), failures = inject(FailureService)) =>
      actions$.pipe(
        ofType(AuthActions.cleared, SorlaActions.setCurrentSorla),
        map(action => ('payload' in action ? action.payload.hash : undefined)),
        distinctUntilChanged(),
        tap(() => {
          cache.clearAll();
          failures.withdrawRetry();
        }),
      ),
    { functional: true, dispatch: false },
  ),

  announceLeftSorla: createEffect(
    (store = inject(Store)) =>
      store.select(sorlaFeature.selectCurrentSorlaHash).pipe(
        pairwise(),
        filter(([before]) => !!before),
        map(() => AppActions.leftSorla()),
      ),
    { functional: true },
  ),

  tellMonitoring: createEffect(
    (actions$ = inject(Actions), monitoring = inject(Monitoring)) =>
      actions$.pipe(
        ofType(AuthActions.cleared, AuthActions.updatedAuthToken),
        map(action => ('sorla' in action ? action.sorla.person.personHash : undefined)),
        distinctUntilChanged(),
        tap(personHash => monitoring.setUser(personHash)),
      ),
    { functional: true, dispatch: false },
  ),
};
