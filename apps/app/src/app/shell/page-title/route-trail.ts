import type { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';

/** The routes from the root to the page in the primary outlet. */
export function routeTrail({ root }: RouterStateSnapshot): ActivatedRouteSnapshot[] {
  const trail: ActivatedRouteSnapshot[] = [];
  for (let at = primaryChild(root); at; at = primaryChild(at)) trail.push(at);
  return trail;
}

const primaryChild = ({ children }: ActivatedRouteSnapshot) =>
  children.find(({ outlet }) => outlet === 'primary');

/** A route with an icon is a module. */
export const moduleOf = (trail: readonly ActivatedRouteSnapshot[]) =>
  trail.find(({ routeConfig }) => routeConfig?.data?.['icon']);

/** Returns the route's own title. Angular also gives a route some titles of its parents. */
const titleOf = ({ routeConfig, title }: ActivatedRouteSnapshot) => routeConfig?.title && title;

/** Returns the titles of the module and of the page in it, if they have one. */
export function titlesOf(trail: readonly ActivatedRouteSnapshot[]) {
  const primary = moduleOf(trail)?.title;
  const secondary = trail.findLast(titleOf)?.title;
  return { primary, secondary: secondary === primary ? undefined : secondary };
}
