/*
 * Registers the profile page and the overlay with the link form, and loads each component only
 * when its route is opened. The overlay can be opened by its address, so it asks for the edit
 * permission itself.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';

export const SORLA_PROFILE_ROUTES: Routes = [
  pageRoute({
    path: 'sorla-profile',
    title: 'Sorla Profile',
    accessRestrictions: {},
    loadComponent: async () => (await import('./sorla-profile-component.ts')).SorlaProfileComponent,
  }),
  pageRoute({
    path: 'sorla-profile-link',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: { permissions: { only: [Permission.SORLA_PROFILE_EDIT] } },
    loadComponent: async () =>
      (await import('./sorla-link-form-component.ts')).SorlaLinkFormComponent,
  }),
];
