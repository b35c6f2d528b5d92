/*
 * Maps the challenge pages to a lazily loaded list of child routes, and three further screens to
 * the overlay outlet, so that they can open without replacing the page beneath. Leaving the answer
 * preview is decided by its `mayLeave()`, and is allowed if there is no instance to ask.
 */
import type { Routes } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import type ChallengeAnswerPreviewOverlayComponent from './answer/challenge-answer-preview-overlay-component.ts';

/** The pages of challenges, and their overlays above other pages. */
export const CHALLENGES_ROUTES: Routes = [
  { path: 'challenge', loadChildren: () => import('./challenge-pages-routes.ts') },
  {
    path: 'challenge/challenge~people/:hash',
    outlet: OverlayOutlet.OVERLAY,
    title: 'People',
    loadComponent: () => import('./people/challenge-people-overlay-component.ts'),
  },
  {
    path: 'challenge~answer/preview/:challengeId',
    outlet: OverlayOutlet.OVERLAY,
    title: 'Preview',
    canDeactivate: [
      (page: ChallengeAnswerPreviewOverlayComponent | null) => page?.mayLeave() ?? true,
    ],
    loadComponent: () => import('./answer/challenge-answer-preview-overlay-component.ts'),
  },
  {
    path: 'challenge~answer/:challengeId',
    outlet: OverlayOutlet.OVERLAY,
    title: 'Challenge',
    loadComponent: () => import('./answer/challenge-answer-overlay-component.ts'),
  },
];
