import type { Routes } from '@angular/router';
import { ModuleToggleKey } from '#domain/sorla';
import { pageRoute } from '#app/session';

const featureFlag = { only: [ModuleToggleKey.PHOTO_GALLERY_ENABLED] };

/** The gallery as a tab of Home. The first row shows all photos, the others those of a group or an event. */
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
