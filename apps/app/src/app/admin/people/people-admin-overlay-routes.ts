import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { preventNavigationGuard } from '#app/core/leave-page/prevent-navigation-guard.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { PersonFormComponent } from './person-form/person-form-component.ts';

/**
 * The paths of the form above the page: "update/:hash" for an existing person, and the others for a
 * new one.
 */
const personForms = ['add', 'create', 'update/:hash'].map(path => ({
  path,
  component: PersonFormComponent,
  canDeactivate: [preventNavigationGuard],
}));

const peopleImport = {
  path: 'create/bulk',
  loadComponent: async () =>
    (await import('./import/people-import-overlay-component.ts')).PeopleImportOverlayComponent,
};

export default [...personForms, peopleImport].map(route =>
  pageRoute({
    ...route,
    accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE] } },
  }),
) satisfies Routes;
