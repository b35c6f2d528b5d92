import type { Routes } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { kioskGuard } from '#app/session/kiosk-guard.ts';
import { LANDING_ROUTES } from './landing/landing-routes.ts';

/** The pages and overlays of this area that appear inside the frame. */
export const ACCOUNT_ROUTES: Routes = [
  {
    path: 'about',
    outlet: OverlayOutlet.OVERLAY,
    loadComponent: () => import('./pages/about-us-component.ts'),
  },
  {
    path: 'feedback',
    outlet: OverlayOutlet.OVERLAY,
    loadComponent: () => import('./feedback/send-feedback-dialog.ts'),
  },
  {
    path: 'pages/:pagePath',
    title: 'Information',
    loadComponent: () => import('./pages/page-view-component.ts'),
  },
];

/** Signing in and signing up, without the frame. */
export const ACCOUNT_FRAMELESS_ROUTES: Routes = [
  {
    path: 'landing',
    canMatch: [kioskGuard],
    // Loaded eagerly: lazy loading would cost the first page two more round trips.
    children: LANDING_ROUTES,
  },
  {
    path: 'landing2',
    canMatch: [kioskGuard],
    loadChildren: () => import('./onboarding/onboarding-routes.ts'),
  },
];
