import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { NavigationAccessChecker } from './navigation-access-checker.ts';

/**
 * Keeps people out of a route that asks more than they may. With `enableAutoRedirect` they come to the
 * first of its siblings that is open to them, else to the start.
 */
export const accessRestrictionsGuard: CanActivateFn = route => {
  const checker = inject(NavigationAccessChecker);
  const { parent, routeConfig } = route;
  // Its own rules: those of its parents are theirs to guard.
  const data = routeConfig?.data;
  if (checker.canAccess(data)) return true;

  const router = inject(Router);
  const siblings = data?.['enableAutoRedirect'] ? parent?.routeConfig?.children : undefined;
  const sibling = siblings?.find(
    one => one !== routeConfig && one.redirectTo === undefined && checker.canAccess(one.data),
  );
  if (!sibling) {
    // Who comes from the start would only be led here again.
    const isFromStart = String(router.currentNavigation()?.initialUrl) === '/';
    return router.parseUrl(isFromStart ? '/access-denied' : '/');
  }
  const parentPath = parent!.pathFromRoot.flatMap(({ url }) => url.map(({ path }) => path));
  return router.createUrlTree(['/', ...parentPath, ...(sibling.path ? [sibling.path] : [])]);
};
