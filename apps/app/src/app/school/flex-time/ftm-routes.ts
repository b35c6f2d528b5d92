import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session';
import { Permission } from '#domain/role';
import { FtmMessages as Titles } from './ftm-messages.ts';
import { FlexTimeManagerRoutes } from './ftm-route-names.ts';

const { FLEX_TIME_MANAGE, SORLA_ACCOUNT_MANAGE } = Permission;

const page = (
  path: string,
  [title, description]: readonly [string, string],
  ...atLeastOne: Permission[]
) => ({
  path,
  title,
  data: { description },
  navigationVisibility: true,
  accessRestrictions: { permissions: { atLeastOne } },
});

export default [
  {
    path: '',
    children: [
      pageRoute({
        ...page(FlexTimeManagerRoutes.RESTRICTIONS, Titles.RESTRICTIONS, FLEX_TIME_MANAGE),
        enableAutoRedirect: true,
        loadComponent: async () =>
          (await import('./restrictions/ftm-restrictions-component.ts')).FtmRestrictionsComponent,
      }),
      pageRoute({
        ...page(FlexTimeManagerRoutes.SETTINGS, Titles.SETTINGS, SORLA_ACCOUNT_MANAGE),
        loadComponent: async () =>
          (await import('./settings/ftm-settings-component.ts')).FtmSettingsComponent,
      }),
      { path: '', pathMatch: 'full', redirectTo: FlexTimeManagerRoutes.RESTRICTIONS },
    ],
  },
] satisfies Routes;
