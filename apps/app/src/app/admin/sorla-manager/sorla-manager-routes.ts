import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { pageRoute } from '#app/session';
import { BELL_SCHEDULE_ROUTE } from '../../school/schedules/bell-schedule-routes.ts';
import { SorlaManagerSettingsComponent } from './sorla-manager-settings-component.ts';
import { SorlaManagerSettingsMessages } from './sorla-manager-settings-messages.ts';

export default [
  {
    path: '',
    children: [
      BELL_SCHEDULE_ROUTE,
      pageRoute({
        path: 'settings',
        component: SorlaManagerSettingsComponent,
        title: SorlaManagerSettingsMessages.TITLE,
        navigationVisibility: true,
        enableAutoRedirect: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_ACCOUNT_MANAGE] } },
      }),
      { path: '', pathMatch: 'full', redirectTo: 'settings' },
    ],
  },
] satisfies Routes;
