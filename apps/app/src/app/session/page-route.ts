import type { Data, Route } from '@angular/router';
import { accessRestrictionsGuard } from './access-restrictions-guard.ts';
import type { AccessRestrictions } from './access-restrictions.ts';

interface PageRoute extends Route {
  /** Who may see the link and open the page. `{}` allows everyone who passes the parent route. */
  readonly accessRestrictions: AccessRestrictions;
  /** Makes the route a module in the navigation. Needs a `title`. */
  readonly icon?: string;
  /** Lists the page in its module's row, or in a menu of that row. Needs a `title`. */
  readonly navigationVisibility?: boolean;
  /** Sends a user who may not open this page to the first sibling that they may open. */
  readonly enableAutoRedirect?: boolean;
  /** Further route data, such as `description`, `isBeta` or `searchScope`. */
  readonly data?: Data & { readonly accessRestrictions?: never };
}

/** Builds a route's data and its guard together, so a hidden link cannot leave the page open. */
export function pageRoute({
  accessRestrictions,
  icon,
  navigationVisibility,
  enableAutoRedirect,
  ...route
}: PageRoute): Route {
  return {
    ...route,
    canActivate: [accessRestrictionsGuard, ...(route.canActivate ?? [])],
    data: {
      ...route.data,
      accessRestrictions,
      // Leave unset keys out: they would hide the values inherited from the parent route.
      ...(icon && { icon }),
      ...(navigationVisibility && { navigationVisibility }),
      ...(enableAutoRedirect && { enableAutoRedirect }),
    },
  };
}
