/*
 * Defines the relative routes for the form and the photo viewer. Both need the feature flag, and
 * the form also needs the permission to add photos.
 */
import type { Route, Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { ModuleToggleKey } from '#domain/sorla';
import { pageRoute } from '#app/session';

const featureFlag = { only: [ModuleToggleKey.PHOTO_GALLERY_ENABLED] };

/**
 * These routes must stay before `:uuid`, which would otherwise match `add` as a UUID.
 */
const addPhotoRoute = (place: string): Route =>
  pageRoute({
    path: `add${place}`,
    accessRestrictions: { featureFlag, permissions: { only: [Permission.GALLERY_ADD_PHOTO] } },
    loadComponent: () => import('./add/add-gallery-photo-component.ts'),
  });

/** What "gallery" opens above the page. */
export default [
  ...['', '/group/:groupHash', '/event/:eventContextHash'].map(addPhotoRoute),
  pageRoute({
    path: ':uuid',
    accessRestrictions: { featureFlag },
    loadComponent: () => import('./viewer/gallery-photo-component.ts'),
  }),
] satisfies Routes;
