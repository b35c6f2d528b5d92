import { Injector, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { EMPTY, catchError, from, ignoreElements, map, of, switchMap } from 'rxjs';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AppActions } from './app-actions.ts';
import { SessionMessages } from './session-messages.ts';
import { SorlaFacade } from './sorla-facade.ts';
import { SorlaActions } from './sorla-store.ts';

export const sorlaEffects = {
  /** A second change cancels one that is under way. */
  changedSorla$: createEffect(
    (
      actions$ = inject(Actions),
      injector = inject(Injector),
      failures = inject(FailureService),
      sorlaFacade = inject(SorlaFacade),
    ) =>
      actions$.pipe(
        ofType(AppActions.changeSorla),
        switchMap(({ contextHash }) =>
          // Loaded on demand, since the first page doesn't need the administration's calls.
          from(import('./sorla-loader-service.ts')).pipe(
            switchMap(({ SorlaLoaderService }) =>
              injector.get(SorlaLoaderService).load(contextHash),
            ),
            switchMap(sorla => sorlaFacade.setSorlaSettings(sorla)),
            ignoreElements(),
            catchError((error: unknown) => {
              failures.show(SessionMessages.CHANGE_SORLA_FAILED, error);
              return of(AppActions.changeSorlaFailed());
            }),
          ),
        ),
      ),
    { functional: true },
  ),

  allSorlas$: createEffect(
    (
      actions$ = inject(Actions),
      injector = inject(Injector),
      failures = inject(FailureService),
      sorlaFacade = inject(SorlaFacade),
    ) =>
      actions$.pipe(
        ofType(SorlaActions.getAllSorlas),
        switchMap(() =>
          from(import('./sorla-loader-service.ts')).pipe(
            switchMap(({ SorlaLoaderService }) => injector.get(SorlaLoaderService).loadAll()),
            map(sorlas => {
              const known = new Set(sorlaFacade.allSorlas().map(({ hash }) => hash));
              return SorlaActions.setSorlaCollection({
                payload: sorlas.filter(({ hash }) => !known.has(hash)),
              });
            }),
            catchError((error: unknown) => {
              failures.show(SessionMessages.LOAD_SORLAS_FAILED, error);
              return EMPTY;
            }),
          ),
        ),
      ),
    { functional: true },
  ),
};
