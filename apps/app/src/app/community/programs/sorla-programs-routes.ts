/*
 * Maps the list, the view of a catalogue program and the page of an added program to their paths,
 * with one shared permission rule.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { ProgramContextPageComponent } from './program-context-page-component.ts';
import { SORLA_PROGRAMS } from './program-links.ts';
import { SlProgramViewComponent } from './sl-program-view-component.ts';
import { SlSorlaProgramsComponent } from './sl-sorla-programs-component.ts';

const accessRestrictions = { permissions: { only: [Permission.SORLA_PROGRAMS_MANAGE] } } as const;

/**
 * `program/abc` opens the view with `programHash` set to `abc`, whereas `abc` alone is taken as a
 * `programInstanceHash`. The restrictions are spread last, so they would replace any that a single
 * entry declares.
 */
export default [
  { path: '', pathMatch: 'full' as const, component: SlSorlaProgramsComponent },
  {
    path: 'program/:programHash',
    data: { backPath: SORLA_PROGRAMS, sorlaContext: true },
    component: SlProgramViewComponent,
  },
  { path: ':programInstanceHash', component: ProgramContextPageComponent },
].map(route => pageRoute({ ...route, accessRestrictions })) satisfies Routes;
