import { inject } from '@angular/core';
import type { CanDeactivateFn, Routes } from '@angular/router';
import { authGuard } from '#app/session/auth-guard.ts';
import { ssoReturnGuard } from '#app/session/sso-return-guard.ts';
import { ACCOUNT_FRAMELESS_ROUTES } from './account/account-routes.ts';
import { CONTENT_KINDS } from './community/content/content-kind.ts';
import type LayoutComponent from './shell/layout/layout-component.ts';
import { PEOPLE_SELECTOR_FORMS } from './shared/people-selector/provide-people-selector.ts';
import { ASSIGNER_ACTIONS } from './shared/selection-assigner/assigner-actions.ts';
import { MODULE_ROUTES } from './shell/navigation/module-routes.ts';
import { loadFrame } from './start-up/load-frame.ts';
import { TOOLS_FRAMELESS_ROUTES } from './tools/tools-frameless-routes.ts';

/**
 * Calls the frame instead of importing its code, so that signed-out visitors don't load what
 * protects forms.
 */
const unsavedChangesGuard: CanDeactivateFn<LayoutComponent | null> = (
  frame,
  _route,
  _state,
  next,
) => frame?.mayNavigate(next) ?? true;

async function loadFrameRoutes(): Promise<Routes> {
  const contentKinds = inject(CONTENT_KINDS);
  const moduleRoutes = inject(MODULE_ROUTES);
  const selectorForms = inject(PEOPLE_SELECTOR_FORMS);
  const assignerActions = inject(ASSIGNER_ACTIONS);
  const {
    ContentKindRegistry,
    FRAME_ROUTES,
    PeopleSelectorFormRegistry,
    SelectionAssignerRegistry,
  } = await import('./frame-routes.ts');
  contentKinds.set(ContentKindRegistry);
  moduleRoutes.set(FRAME_ROUTES);
  selectorForms.set(PeopleSelectorFormRegistry);
  assignerActions.set(SelectionAssignerRegistry);
  return FRAME_ROUTES;
}

/** False in production builds, which drop the code that it guards. */
declare const ngDevMode: boolean;

export const APP_ROUTES: Routes = [
  ...(ngDevMode ? [{ path: 'kit', loadComponent: () => import('./kit/kit-component.ts') }] : []),
  // The guard either redirects or declines. A `redirectTo` route would not run its guards.
  { path: '**', canMatch: [ssoReturnGuard], children: [] },
  ...ACCOUNT_FRAMELESS_ROUTES,
  ...TOOLS_FRAMELESS_ROUTES,
  {
    path: '',
    canMatch: [authGuard],
    canDeactivate: [unsavedChangesGuard],
    // Makes the guard run for navigations inside the frame too.
    runGuardsAndResolvers: 'always',
    loadComponent: loadFrame,
    loadChildren: loadFrameRoutes,
  },
];
