import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { NavigationAccessChecker } from './navigation-access-checker.ts';

/**
 * Enforces a route's `accessRestrictions`; `pageRoute` adds it. A refused user goes to the start page or,
 * with `enableAutoRedirect`, to the first sibling that they may open.
 */
export const accessRestrictionsGuard: CanActivateFn = route => {
  const checker = inject(NavigationAccessChecker);
  const { parent, routeConfig } = route;
  // Checks only this route's own rules. Each parent route has its own guard.
  const data = routeConfig?.data;
  if (checker.canAccess(data)) return true;

  const router = inject(Router);
  const siblings = data?.['enableAutoRedirect'] ? parent?.routeConfig?.children : undefined;
  const sibling = siblings?.find(
    one => one !== routeConfig && one.redirectTo === undefined && checker.canAccess(one.data),
  );
  if (!sibling) {
    // Redirecting to the start page would loop if the user came from there.
    const isFromStart = String(router.currentNavigation()?.initialUrl) === '/';
    return router.parseUrl(isFromStart ? '/access-denied' : '/');
  }
  const parentPath = parent!.pathFromRoot.flatMap(({ url }) => url.map(({ path }) => path));
  return router.createUrlTree(['/', ...parentPath, ...(sibling.path ? [sibling.path] : [])]);
};
