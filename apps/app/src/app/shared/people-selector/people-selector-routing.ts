/*
 * Turns each registered form into a route of the form's path plus a page name. The guard runs
 * first and lets the route open only if page data is stored for that pair. Then the resolvers load
 * the form and read the same data for the component.
 */
import { inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type CanActivateFn,
  Router,
  type Routes,
} from '@angular/router';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { PageDataStorage } from './page-data-storage.ts';
import { PeopleSelectorMessages } from './people-selector-messages.ts';
import { PeopleSelectorOverlayComponent } from './people-selector-overlay-component.ts';
import type { PeopleSelectorForms } from './provide-people-selector.ts';

/** A URL that wasn't opened in this tab has no page data, so it redirects to the page beneath. */
const pageDataGuard: CanActivateFn = ({ url: [path, page] }, { url }) => {
  // Both segments exist because the route matches a path and a page. A form's path must therefore
  // be a single segment, or the second one wouldn't be the page.
  if (inject(PageDataStorage).get(path!.path, page!.path)) return true;
  inject(SystemAlertSnackBarService).error(PeopleSelectorMessages.MISSING_PAGE_DATA);
  // Only the modal outlet is taken out of the requested URL, so
  // "/other(modal:people-selector/test/add)" becomes "/other" and other outlets and query
  // parameters stay.
  const beneath = inject(Router).parseUrl(url);
  Reflect.deleteProperty(beneath.root.children, OverlayOutlet.MODAL);
  return beneath;
};

export const peopleSelectorRouting = (forms: PeopleSelectorForms): Routes =>
  Object.values(forms).map(({ path, accessRestrictions, load }) =>
    pageRoute({
      path: `${path}/:page`,
      component: PeopleSelectorOverlayComponent,
      accessRestrictions,
      canActivate: [pageDataGuard],
      resolve: {
        form: load,
        pageData: ({ params }: ActivatedRouteSnapshot) =>
          inject(PageDataStorage).get(path, params['page'] as string),
      },
    }),
  );
