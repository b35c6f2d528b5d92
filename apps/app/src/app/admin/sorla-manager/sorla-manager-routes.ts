import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { accessRestrictionsGuard } from '#app/session';
import { SorlaManagerSettingsComponent } from './sorla-manager-settings-component.ts';
import { SorlaManagerSettingsMessages } from './sorla-manager-settings-messages.ts';

export default [
  {
    path: '',
    children: [
      {
        path: 'settings',
        component: SorlaManagerSettingsComponent,
        title: SorlaManagerSettingsMessages.TITLE,
        canActivate: [accessRestrictionsGuard],
        data: {
          navigationVisibility: true,
          accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_ACCOUNT_MANAGE] } },
        },
      },
      { path: '', pathMatch: 'full', redirectTo: 'settings' },
    ],
  },
] satisfies Routes;
