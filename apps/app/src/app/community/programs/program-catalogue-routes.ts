import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { pageRoute } from '#app/session';
import { SlProgramFormComponent } from './sl-program-form-component.ts';
import { SlProgramViewComponent } from './sl-program-view-component.ts';
import { SlProgramsListComponent } from './sl-programs-list-component.ts';

const accessRestrictions = { permissions: { only: [Permission.SUPERADMIN] } } as const;

/** The catalogue, whose form for a new program is a page, or lies above the list without a `createPath`. */
export function programCatalogueRoutes(backPath: string, viewPath: string, createPath?: string) {
  return [
    pageRoute({
      path: '',
      pathMatch: 'full',
      accessRestrictions,
      data: { programsPath: [backPath, viewPath].filter(Boolean).join('/'), createPath },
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
