/*
 * Builds the list of routes that the application shows inside its frame, from the route lists of
 * each area and some that are put together here. Angular takes the first route that matches, so
 * the order of the final list matters: the wildcards that lead to the error page come last.
 * Selector and assigner routes fill the modal outlet, and a link to a single assigner action is
 * rewritten into a start page with the modal above it. The empty path uses the same choice of
 * start page.
 */
import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ACCOUNT_ROUTES } from './account/account-routes.ts';
import { buildAdminRoutes } from './admin/admin-routes.ts';
import { COMMUNITY_ROUTES } from './community/community-routes.ts';
import { ContentKindRegistry } from './content-kind-registry.ts';
import { PeopleSelectorFormRegistry } from './people-selector-form-registry.ts';
import { SCHOOL_ROUTES } from './school/school-routes.ts';
import { SelectionAssignerRegistry } from './selection-assigner-registry.ts';
import { BROADCAST_ROUTES } from './shared/notifications/notifications-routes.ts';
import { PeopleSelectorRoute } from './shared/people-selector/people-selector-route.ts';
import { SelectionAssignerRoutes } from './shared/selection-assigner/selection-assigner-routes.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { buildGlobalSearchRoutes } from './shell/search/build-global-search-routes.ts';
import { TOOLS_ROUTES } from './tools/tools-routes.ts';

export { ContentKindRegistry, PeopleSelectorFormRegistry, SelectionAssignerRegistry };

/**
 * The people selector and the assigner. They open above any page, with the forms and actions from
 * the registries.
 */
const selectorRoutes: Routes = [
  {
    path: PeopleSelectorRoute.ROOT,
    outlet: OverlayOutlet.MODAL,
    // The routing code is fetched when the path is first opened. The registry is imported at the
    // top instead, so it arrives together with this module and is handed over as a class.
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
    // This route has no outlet, so it matches an ordinary path and turns it into two outlets. With
    // the action "kit" and a Sorla that has Home, the primary outlet gets "home" and the modal
    // gets the root path followed by "kit". The full match keeps longer paths from being
    // redirected.
    redirectTo: ({ params, queryParams }) => {
      // Angular runs redirect functions in an injection context. The function has to stay
      // synchronous, because findStart injects a service too and would throw after an await.
      const router = inject(Router);
      const modal = [SelectionAssignerRoutes.ROOT, params['action'] as string];
      const outlets = { primary: [findStart()], [OverlayOutlet.MODAL]: modal };
      // The new tree holds only what is passed to it, so the query parameters would be lost
      // without this option.
      return router.createUrlTree(['/', { outlets }], { queryParams });
    },
  },
];

/** The start page: Home, or "My Tools" in a Sorla without it. */
const findStart = () => (inject(NavigationService).canOpen('home') ? 'home' : ToolsRoutes.ROOT);

/**
 * Angular unwraps the default export of the module. All three error pages load the same component
 * and differ in path and title.
 */
const errorPage = () => import('./shell/error-pages/error-page-component.ts');
/**
 * A wildcard matches only within its own outlet, so each overlay outlet needs one besides that of
 * the primary outlet. Their redirect starts with a slash to replace the whole URL. A relative one
 * would look for the error page inside the overlay. Routes added after these wildcards would not
 * be reached.
 */
const errorRoutes: Routes = [
  { path: 'access-denied', title: 'Error 403', loadComponent: errorPage },
  { path: 'not-found', title: 'Error 404', loadComponent: errorPage },
  { path: 'server-error', title: 'Error 500', loadComponent: errorPage },
  { path: '**', redirectTo: 'not-found' },
  ...Object.values(OverlayOutlet).map(outlet => ({ path: '**', outlet, redirectTo: '/not-found' })),
];

/** False in production builds, which drop the code that it guards. */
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
        // The component is a named export, so it has to be picked from the module by hand.
        loadComponent: async () =>
          (await import('#app/shared/membership-list/view-membership-list-members-component.ts'))
            .ViewMembershipListMembersComponent,
      },
    ]
  : [];

/**
 * The pages inside the frame. They load together with it, so signed-out visitors don't load them.
 */
export const FRAME_ROUTES: Routes = [
  ...ACCOUNT_ROUTES,
  ...buildAdminRoutes(async () => (await import('./profile-tab-registry.ts')).ProfileTabRegistry),
  ...TOOLS_ROUTES,
  ...COMMUNITY_ROUTES,
  ...SCHOOL_ROUTES,
  ...BROADCAST_ROUTES,
  ...selectorRoutes,
  ...buildGlobalSearchRoutes(),
  ...signedInKit,
  { path: '', pathMatch: 'full', redirectTo: findStart },
  ...errorRoutes,
];
