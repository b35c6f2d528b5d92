import type { Routes } from '@angular/router';
import { preventNavigationGuard } from '#app/core/leave-page/prevent-navigation-guard.ts';
import { COMPOSER_TYPES } from './composer-route.ts';
import { ComposerTypeTable } from './composer-types.ts';
import { mayComposeGuard } from './may-compose-guard.ts';
import { matchComposer } from './match-composer.ts';

/** The routes below "content" in the overlay outlet. */
export default [
  { path: '', pathMatch: 'full', redirectTo: '/' },
  {
    matcher: matchComposer,
    providers: [{ provide: COMPOSER_TYPES, useValue: ComposerTypeTable }],
    canActivate: [mayComposeGuard],
    canDeactivate: [preventNavigationGuard],
    loadComponent: () => import('./composer-page-component.ts'),
  },
] satisfies Routes;
