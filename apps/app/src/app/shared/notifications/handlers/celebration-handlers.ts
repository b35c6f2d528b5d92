/*
 * Opens the celebration dialogs for points and badges. Points open at once, while a badge waits
 * for its delay and is dropped if the user leaves the Sorla before it ends.
 */
import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { firstValueFrom, map, takeUntil, timer } from 'rxjs';
import { AppActions } from '#app/session/app-actions.ts';
import {
  BadgeDialogService,
  PointsDialogService,
} from '#app/shared/celebration/celebration-services.ts';
import type { NotificationHandler } from '../notification-handlers.ts';

/** A badge often comes together with points, whose celebration is shown first. In milliseconds. */
const BADGE_DELAY = 3000;

export const celebratePoints: NotificationHandler = ({ title, body }) =>
  void inject(PointsDialogService).open({ text: title, body, showConfetti: true });

export const celebrateBadge: NotificationHandler = ({ title, body, image }) => {
  // Injected up front, because the injection context is gone when the timer fires.
  const dialog = inject(BadgeDialogService);
  const celebration$ = timer(BADGE_DELAY).pipe(
    takeUntil(inject(Actions).pipe(ofType(AppActions.leftSorla))),
    map(() => void dialog.open({ text: title, body, image, showConfetti: true })),
  );
  // Leaving early completes the stream without a value. The default then resolves the promise,
  // which would otherwise reject with an EmptyError.
  return firstValueFrom(celebration$, { defaultValue: undefined });
};
