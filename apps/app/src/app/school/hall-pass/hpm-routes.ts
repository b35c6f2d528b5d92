import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { PermissionsService, SorlaFacade, pageRoute } from '#app/session';
import { hallPassReportScope } from '#domain/hall-pass';
import { SorlaSettingKey } from '#domain/setting';
import { HpmDashboardComponent } from './hpm-dashboard-component.ts';
import { HpmDashboardMessages } from './hpm-messages.ts';
import { HpmReportsMessages } from './reports/hpm-reports-messages.ts';

function mayViewReports(): boolean {
  const permissions = inject(PermissionsService);
  return !!hallPassReportScope({
    role: permissions.sorlaRoleType(),
    hasPermission: permission => permissions.hasPermission(permission),
    mayStaffViewReports: inject(SorlaFacade).getSetting(SorlaSettingKey.PASS_STAFF_VIEW_REPORTS),
  });
}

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
        accessRestrictions: { custom: mayViewReports },
        loadChildren: () => import('./reports/hpm-reports-routes.ts'),
      }),
      { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
    ],
  },
] satisfies Routes;
