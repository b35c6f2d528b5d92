import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session';
import { HALL_PASS_REPORT_PERMISSIONS } from '#domain/hall-pass';
import { HpmDashboardComponent } from './hpm-dashboard-component.ts';
import { HpmDashboardMessages } from './hpm-messages.ts';
import { HpmReportsMessages } from './reports/hpm-reports-messages.ts';

export default [
  {
    path: '',
    children: [
      {
        path: 'dashboard',
        component: HpmDashboardComponent,
        title: HpmDashboardMessages.TITLE,
        data: { navigationVisibility: true },
      },
      pageRoute({
        path: 'reports',
        title: HpmReportsMessages.TITLE,
        navigationVisibility: true,
        accessRestrictions: { permissions: { atLeastOne: HALL_PASS_REPORT_PERMISSIONS } },
        loadChildren: () => import('./reports/hpm-reports-routes.ts'),
      }),
      { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
    ],
  },
] satisfies Routes;
