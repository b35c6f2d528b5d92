import type { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';

/** The routes from the root to the page in the primary outlet. */
export function routeTrail({ root }: RouterStateSnapshot): ActivatedRouteSnapshot[] {
  const trail: ActivatedRouteSnapshot[] = [];
  for (let at = primaryChild(root); at; at = primaryChild(at)) trail.push(at);
  return trail;
}

const primaryChild = ({ children }: ActivatedRouteSnapshot) =>
  children.find(({ outlet }) => outlet === 'primary');

/** A module is what has an icon in the navigation. */
export const moduleOf = (trail: readonly ActivatedRouteSnapshot[]) =>
  trail.find(({ routeConfig }) => routeConfig?.data?.['icon']);

/** The title that a page has itself; of its parents' it inherits some. */
const titleOf = ({ routeConfig, title }: ActivatedRouteSnapshot) => routeConfig?.title && title;

/** The titles of the module and of the page in it, where they have one. */
export function titlesOf(trail: readonly ActivatedRouteSnapshot[]) {
  const primary = moduleOf(trail)?.title;
  const secondary = trail.findLast(titleOf)?.title;
  return { primary, secondary: secondary === primary ? undefined : secondary };
}
