/*
 * Builds the catalogue routes from the paths of the caller and hands those paths to the components
 * as route data.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { SlProgramFormComponent } from './sl-program-form-component.ts';
import { SlProgramViewComponent } from './sl-program-view-component.ts';
import { SlProgramsListComponent } from './sl-programs-list-component.ts';

const accessRestrictions = { permissions: { only: [Permission.SUPERADMIN] } } as const;

/**
 * The routes for the list of all programs, for each program and, with a `createPath`, for the form.
 */
export function programCatalogueRoutes(
  backPath: string,
  viewPath: string,
  { createPath = undefined as string | undefined, headline = '' },
) {
  // Empty parts are dropped before joining, so "/admin/program" with an empty view path gains no
  // trailing slash. The `create` route must stay before the one with `:programHash`: with an empty
  // view path, that parameter would otherwise match "create" as a hash.
  return [
    pageRoute({
      path: '',
      pathMatch: 'full',
      accessRestrictions,
      data: { programsPath: [backPath, viewPath].filter(Boolean).join('/'), createPath, headline },
      component: SlProgramsListComponent,
    }),
    ...(createPath
      ? [pageRoute({ path: 'create', accessRestrictions, component: SlProgramFormComponent })]
      : []),
    pageRoute({
      path: [viewPath, ':programHash'].filter(Boolean).join('/'),
      accessRestrictions,
      data: { backPath },
      component: SlProgramViewComponent,
    }),
  ] satisfies Routes;
}
