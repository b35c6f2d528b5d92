import { Service, computed, inject } from '@angular/core';
import { type Route, Router } from '@angular/router';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { moduleOf, routeTrail, titlesOf } from '#app/shell/page-title/route-trail.ts';
import { MODULE_ROUTES } from './module-routes.ts';
import type { SecondaryNavigationItem } from './secondary-navigation-item.ts';
import { sortModules } from './navigation-orders.ts';

interface ModuleItem extends SecondaryNavigationItem {
  readonly icon: string;
  /** Set for a module that opens above the page. */
  readonly outlet: string | undefined;
  readonly link: readonly unknown[];
}

/** Derives the current position and the available pages from the route table. */
@Service()
export class NavigationService {
  private readonly router = inject(Router);
  private readonly moduleRoutes = inject(MODULE_ROUTES);
  private readonly accessChecker = inject(NavigationAccessChecker);
  private readonly permissions = inject(PermissionsService);

  /** The modules that the user may open: the routes with an icon. */
  readonly primaryNavigationRoutes = computed(() => {
    const modules = this.openOf(this.moduleRoutes().filter(({ data }) => data?.['icon'])).map(
      (route): ModuleItem => ({
        ...toItem('', route),
        icon: route.data!['icon'] as string,
        outlet: route.outlet,
        link: route.outlet
          ? ['/', { outlets: { [route.outlet]: [route.path] } }]
          : ['/', ...route.path!.split('/')],
      }),
    );
    return sortModules(modules, this.permissions.sorlaRoleType());
  });

  private readonly trail = computed(() => {
    this.router.lastSuccessfulNavigation();
    return routeTrail(this.router.routerState.snapshot);
  });
  private readonly currentPath = computed(() => pathOf(this.trail()));
  private readonly titles = computed(() => titlesOf(this.trail()));

  readonly currentRouteConfig = computed(() => this.trail().at(-1)?.routeConfig ?? undefined);
  /** The module's title, or that of a page outside the modules. */
  readonly primaryTitle = computed(() => this.titles().primary ?? this.titles().secondary);

  /** The pages of the current module: the routes with `navigationVisibility`. */
  readonly secondaryNavigationRoutes = computed((): readonly SecondaryNavigationItem[] => {
    const trail = this.trail();
    const module = moduleOf(trail);
    if (!module) return [];
    const frame = trail
      .slice(trail.indexOf(module))
      .find(at => this.pagesOf(at.routeConfig).length);
    if (!frame) return [];
    const path = pathOf(trail.slice(0, trail.indexOf(frame) + 1));
    return this.pagesOf(frame.routeConfig).map(route => {
      const item = toItem(path, route);
      const children = this.pagesOf(route).map(child => toItem(item.path, child));
      return children.length ? { ...item, children } : item;
    });
  });

  isRouteActive({ path, exactPathMatching = false }: SecondaryNavigationItem): boolean {
    const current = this.currentPath();
    return current === path || (!exactPathMatching && current.startsWith(`${path}/`));
  }

  /** Whether the user may open the page at this path. Pages that a module loads lazily count as open. */
  canOpen(path: string): boolean {
    let pages: readonly Route[] | undefined = this.moduleRoutes();
    for (const segment of path.split('/')) {
      if (!pages) break;
      const page: Route | undefined = pages.find(
        route => route.path === segment && !route.outlet && route.redirectTo === undefined,
      );
      if (!page || !this.accessChecker.canAccess(page.data)) return false;
      pages = page.children;
    }
    return true;
  }

  private pagesOf(route: Route | null): Route[] {
    const pages = route?.children ?? [];
    return this.openOf(pages.filter(({ data }) => data?.['navigationVisibility']));
  }

  private openOf(routes: Route[]): Route[] {
    return routes.filter(({ data }) => this.accessChecker.canAccess(data));
  }
}

function toItem(parent: string, { path, title, data }: Route): SecondaryNavigationItem {
  return {
    path: [parent, path].filter(Boolean).join('/'),
    title: title as string,
    description: data?.['description'] as string | undefined,
    isBeta: data?.['isBeta'] as boolean | undefined,
    // The first page of a module often has the same path as the module itself.
    exactPathMatching: !path,
  };
}

const pathOf = (trail: ReturnType<typeof routeTrail>) =>
  trail.flatMap(({ url }) => url.map(({ path }) => path)).join('/');
