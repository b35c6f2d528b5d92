/*
 * Builds the route tree of the moderation pages, either for one Sorla or for all of them, and the
 * separate routes for the old-style redirect and the report form. Both variants share the same
 * components; what differs is the access restriction, the `globalContent` data and the direct
 * messages page.
 */
import type { Route, Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';
import { pageRoute } from '#app/session/page-route.ts';

/**
 * Has to match the `moderation` path and its `reports` child below, because the redirect joins it
 * to "home/moderation/reports".
 */
export const REPORTS_PATH = ['home', 'moderation', 'reports'];

const OWN_SORLA = {
  featureFlag: { only: ['communityEnabled'] },
  permissions: { only: [Permission.CONTENT_REPORTS_MANAGE] },
} as const;
const ALL_SORLAS = { permissions: { only: [Permission.SUPERADMIN] } } as const;

/** The moderation pages. With `globalContent`, a super administrator sees the feeds of all Sorlas. */
export function moderationRoute({ globalContent = false } = {}): Route {
  const accessRestrictions = globalContent ? ALL_SORLAS : OWN_SORLA;
  // The restrictions come after the spread, so they replace any that the given route has.
  const page = (route: Route, restrictions: AccessRestrictions = accessRestrictions) =>
    pageRoute({ ...route, accessRestrictions: restrictions, navigationVisibility: true });
  // `feed` names the list and is separate from the path: the path `content` shows the list
  // `moderation`.
  const feed = (path: string, title: string, feed: 'reports' | 'moderation') =>
    page({
      path,
      title,
      data: { feed, globalContent },
      loadComponent: () => import('./feeds/moderation-feed-component.ts'),
    });
  // The spread replaces `featureFlag` as a whole, so `communityEnabled` has to be repeated beside
  // the second flag.
  const directMessages = page(
    {
      path: 'direct-messages',
      title: 'Direct messages',
      loadComponent: () => import('./moderation-direct-messages-component.ts'),
    },
    { ...OWN_SORLA, featureFlag: { only: ['communityEnabled', 'directMessagingEnabled'] } },
  );
  // The redirect needs `pathMatch: 'full'`, since an empty path is otherwise a prefix of each
  // child's address.
  return page({
    path: 'moderation',
    title: 'Moderation',
    data: { globalContent },
    loadComponent: () => import('./moderation-component.ts'),
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'reports' },
      feed('reports', 'Reported content', 'reports'),
      feed('content', 'Moderated content', 'moderation'),
      ...(globalContent ? [] : [directMessages]),
    ],
  });
}

export const MODERATION_ROUTES: Routes = [
  { path: 'moderation/sorla', redirectTo: REPORTS_PATH.join('/') },
  pageRoute({
    path: 'report/:hash/:photoUuid',
    outlet: OverlayOutlet.OVERLAY,
    title: 'Report content',
    accessRestrictions: { permissions: { only: [Permission.CONTENT_REPORT_CREATE] } },
    loadComponent: () => import('./report-content-form-component.ts'),
  }),
];
