import { Injector, inject } from '@angular/core';
import { type Route, Router, type Routes } from '@angular/router';
import { Permission, SorlaRoleType } from '#domain/role';
import { ModuleToggleKey } from '#domain/sorla';
import { OverlayOutlet } from '#ui/outlet';
import { LANDING_ROUTES } from './account/landing/landing-routes.ts';
import { PeopleSelectorFormRegistry } from './people-selector-form-registry.ts';
import { PeopleSelectorRoute } from './shared/people-selector/people-selector-route.ts';
import { buildGlobalSearchRoutes } from './shell/search/build-global-search-routes.ts';
import { SelectionAssignerRegistry } from './selection-assigner-registry.ts';
import { SelectionAssignerRoutes } from './shared/selection-assigner/selection-assigner-routes.ts';
import { accessRestrictionsGuard, authGuard, kioskGuard, ssoReturnGuard } from '#app/session';

/** The modules. Those with an icon stand in the navigation, which sorts them by their titles. */
const modules: Routes = [
  {
    path: 'hall-pass',
    title: 'Hall Pass',
    data: {
      icon: 'sl-hallpass-menu',
      accessRestrictions: {
        featureFlag: { only: [ModuleToggleKey.HALLPASS_ENABLED] },
        permissions: { atLeastOne: [Permission.HALL_PASS_MANAGE] },
      },
    },
    canActivate: [accessRestrictionsGuard],
    loadChildren: () => import('./school/hall-pass/hpm-routes.ts'),
  },
  {
    path: 'people',
    title: 'People',
    data: {
      icon: 'sl-people-menu',
      accessRestrictions: {
        permissions: {
          atLeastOne: [
            Permission.SORLA_PEOPLE_MANAGE,
            Permission.SORLA_ACCOUNT_MANAGE,
            Permission.USER_LIST_VIEW,
          ],
        },
      },
    },
    canActivate: [accessRestrictionsGuard],
    loadChildren: () => import('./admin/people/people-routes.ts'),
  },
  {
    path: 'sorla-manager',
    title: 'Settings',
    data: {
      icon: 'sl-sorla-menu',
      accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_ACCOUNT_MANAGE] } },
    },
    canActivate: [accessRestrictionsGuard],
    loadChildren: () => import('./admin/sorla-manager/sorla-manager-routes.ts'),
  },
];

/** What opens above the page. */
const overlays: Routes = [
  {
    path: 'about',
    outlet: OverlayOutlet.OVERLAY,
    loadComponent: () => import('./account/pages/about-us-component.ts'),
  },
  {
    path: 'feedback',
    outlet: OverlayOutlet.OVERLAY,
    loadComponent: () => import('./account/feedback/send-feedback-dialog.ts'),
  },
  {
    path: 'people',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./admin/people/people-admin-overlay-routes.ts'),
  },
  {
    path: PeopleSelectorRoute.ROOT,
    outlet: OverlayOutlet.MODAL,
    loadChildren: async () => {
      const { peopleSelectorRouting } =
        await import('./shared/people-selector/people-selector-routing.ts');
      return peopleSelectorRouting(PeopleSelectorFormRegistry);
    },
  },
  {
    path: SelectionAssignerRoutes.ROOT,
    outlet: OverlayOutlet.MODAL,
    loadChildren: async () => {
      const { selectionAssignerRouting } =
        await import('./shared/selection-assigner/selection-assigner-routing.ts');
      return selectionAssignerRouting(SelectionAssignerRegistry);
    },
  },
  {
    path: `${SelectionAssignerRoutes.ROOT}/:action`,
    pathMatch: 'full',
    redirectTo: async ({ params, queryParams }) => {
      const router = inject(Router);
      const modal = [SelectionAssignerRoutes.ROOT, params['action'] as string];
      const outlets = { primary: [await findStart()], [OverlayOutlet.MODAL]: modal };
      return router.createUrlTree(['/', { outlets }], { queryParams });
    },
  },
];

const HOME = 'home';

/** Home, or the first module for those who have none. Without any module, home is a page that says so. */
async function findStart(): Promise<string> {
  const injector = inject(Injector);
  const { NavigationService } = await import('#app/shell/navigation');
  const modules = injector.get(NavigationService).primaryNavigationRoutes();
  const start = modules.find(({ path }) => path === HOME) ?? modules[0];
  return start?.path ?? HOME;
}

const errorPage = () => import('./shell/error-pages/error-page-component.ts');
const errorRoutes: Routes = [
  { path: 'access-denied', title: 'Error 403', loadComponent: errorPage },
  { path: 'not-found', title: 'Error 404', loadComponent: errorPage },
  { path: 'server-error', title: 'Error 500', loadComponent: errorPage },
  { path: '**', redirectTo: 'not-found' },
];

/** False in production builds, which leave out what stands behind it. */
declare const ngDevMode: boolean;

/** The components of the kit that need a signed-in person and the frame's outlets. */
const signedInKit: Routes = ngDevMode
  ? [
      {
        path: 'kit-membership-lists',
        title: 'Membership lists',
        loadComponent: () => import('./kit/kit-membership-lists-component.ts'),
      },
      {
        path: 'members/:id',
        outlet: OverlayOutlet.OVERLAY,
        loadComponent: async () =>
          (await import('#app/shared/membership-list/components'))
            .ViewMembershipListMembersComponent,
      },
    ]
  : [];

export const APP_ROUTES: Routes = [
  ...(ngDevMode ? [{ path: 'kit', loadComponent: () => import('./kit/kit-component.ts') }] : []),
  // It leads elsewhere or does not match; redirects don't ask their guards.
  { path: '**', canMatch: [ssoReturnGuard], children: [] },
  {
    path: 'landing',
    canMatch: [kioskGuard],
    // Not loaded later: the first page would wait for two more round trips.
    children: LANDING_ROUTES,
  },
  {
    path: 'landing2',
    canMatch: [kioskGuard],
    loadChildren: () => import('./account/onboarding/onboarding-routes.ts'),
  },
  {
    path: 'kiosk',
    canMatch: [authGuard],
    canActivate: [accessRestrictionsGuard],
    data: { accessRestrictions: { role: { only: [SorlaRoleType.KIOSK] } } },
    loadChildren: () => import('./tools/kiosk/kiosk-routes.ts'),
  },
  {
    path: '',
    canMatch: [authGuard],
    loadComponent: () => import('./shell/layout/layout-component.ts'),
    children: [
      ...modules,
      ...overlays,
      ...buildGlobalSearchRoutes(),
      ...signedInKit,
      {
        path: 'pages/:pagePath',
        title: 'Information',
        loadComponent: () => import('./account/pages/page-view-component.ts'),
      },
      {
        path: HOME,
        title: 'Home',
        canMatch: [async () => (await findStart()) === HOME],
        loadComponent: () => import('./shell/error-pages/no-modules-component.ts'),
      },
      ...['', HOME].map((path): Route => ({ path, pathMatch: 'full', redirectTo: findStart })),
      ...errorRoutes,
    ],
  },
];
