import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { IdDashboardComponent } from './dashboard/id-dashboard-component.ts';

const ADMINISTRATORS = { permissions: { only: [Permission.ADMINISTER_STUDENT_ID] } };

export default [
  {
    path: '',
    children: [
      pageRoute({
        path: 'dashboard',
        title: 'Dashboard',
        navigationVisibility: true,
        accessRestrictions: {},
        component: IdDashboardComponent,
      }),
      pageRoute({
        path: 'stickers',
        title: 'Sticker Types',
        navigationVisibility: true,
        accessRestrictions: ADMINISTRATORS,
        loadComponent: () => import('./stickers/id-stickers-component.ts'),
      }),
      pageRoute({
        path: 'settings',
        title: 'Settings',
        navigationVisibility: true,
        accessRestrictions: ADMINISTRATORS,
        loadComponent: () => import('./settings/id-settings-component.ts'),
      }),
      { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
    ],
  },
] satisfies Routes;
