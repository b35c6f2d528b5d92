import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { preventNavigationGuard } from '../core/leave-page/index.ts';
import { accessRestrictionsGuard } from '../session/index.ts';
import { PersonFormComponent } from './person-form/person-form-component.ts';

/** The form above the page: "update/:hash" for an existing person, the others for a new one. */
export default ['add', 'create', 'update/:hash'].map(path => ({
  path,
  component: PersonFormComponent,
  canActivate: [accessRestrictionsGuard],
  canDeactivate: [preventNavigationGuard],
  data: { accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE] } } },
})) satisfies Routes;
