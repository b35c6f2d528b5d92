import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { pageRoute } from '#app/session';
import { SorlaManagerSettingsComponent } from './sorla-manager-settings-component.ts';
import { SorlaManagerSettingsMessages } from './sorla-manager-settings-messages.ts';

export default [
  {
    path: '',
    children: [
      pageRoute({
        path: 'settings',
        component: SorlaManagerSettingsComponent,
        title: SorlaManagerSettingsMessages.TITLE,
        navigationVisibility: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_ACCOUNT_MANAGE] } },
      }),
      { path: '', pathMatch: 'full', redirectTo: 'settings' },
    ],
  },
] satisfies Routes;
