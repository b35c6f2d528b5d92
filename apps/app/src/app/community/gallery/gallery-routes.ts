/*
 * Defines the addresses of the gallery page and of what it opens in the overlay outlet. The page's
 * three addresses load the same component and differ only in their parameters. The form and the
 * viewer are separate routes, so they can open above whatever page is showing.
 */
import type { Route, Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';

const featureFlag = { only: [ModuleToggleKey.PHOTO_GALLERY_ENABLED] };

/**
 * The gallery as a tab of Home. The first route shows all photos, and the others those of a group
 * or an event.
 */
export const HOME_GALLERY_ROUTES: Routes = [
  '',
  '/group/:groupHash',
  '/event/:eventContextHash',
].map(place =>
  pageRoute({
    path: `gallery${place}`,
    title: 'Gallery',
    navigationVisibility: !place,
    accessRestrictions: { featureFlag },
    enableAutoRedirect: true,
    loadComponent: () => import('./sl-home-gallery-component.ts'),
  }),
);

const addPhotoRoute = (place: string): Route =>
  pageRoute({
    path: `gallery/add${place}`,
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: { featureFlag, permissions: { only: [Permission.GALLERY_ADD_PHOTO] } },
    loadComponent: () => import('./add/add-gallery-photo-component.ts'),
  });

/**
 * The first match wins, so the routes for adding come before `gallery/:uuid`. The redirect matches
 * by prefix: `gallery/group/abc` becomes `home/gallery/group/abc`.
 */
export const GALLERY_ROUTES: Routes = [
  { path: 'gallery', redirectTo: 'home/gallery' },
  ...['', '/group/:groupHash', '/event/:eventContextHash'].map(addPhotoRoute),
  pageRoute({
    path: 'gallery/:uuid',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: { featureFlag },
    loadComponent: () => import('./viewer/gallery-photo-component.ts'),
  }),
];
