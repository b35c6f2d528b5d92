/*
 * Maps the overlay's paths to the program form and the list of Sorlas. The closing map step puts
 * the same super administrator restriction on each entry, so a path added to the array gets it
 * too.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { ProgramSorlasComponent } from './program-sorlas-component.ts';
import { SlProgramFormComponent } from './sl-program-form-component.ts';

export default [
  { path: 'create', component: SlProgramFormComponent },
  { path: 'update/:programHash', component: SlProgramFormComponent },
  { path: 'sorlas/:hash', component: ProgramSorlasComponent },
].map(route =>
  pageRoute({ ...route, accessRestrictions: { permissions: { only: [Permission.SUPERADMIN] } } }),
) satisfies Routes;
