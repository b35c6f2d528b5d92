/*
 * Declares two overlay routes: the list, which sets no access restrictions, and the upload form,
 * which requires `SORLA_FILE_CREATE`. Each dynamic import fetches its component on demand and
 * relies on that module's default export.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';

/** The overlays for the Sorla's files and for uploading some. */
export const FILES_ROUTES: Routes = [
  pageRoute({
    path: 'files',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: {},
    loadComponent: () => import('./sorla-files-component.ts'),
  }),
  pageRoute({
    path: 'files~upload',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: { permissions: { only: [Permission.SORLA_FILE_CREATE] } },
    loadComponent: () => import('./sorla-file-upload-overlay-component.ts'),
  }),
];
