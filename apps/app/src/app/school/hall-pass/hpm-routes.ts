import type { Routes } from '@angular/router';
import { HpmDashboardComponent } from './hpm-dashboard-component.ts';
import { HpmDashboardMessages } from './hpm-messages.ts';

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
      { path: '', pathMatch: 'full', redirectTo: 'dashboard' },
    ],
  },
] satisfies Routes;
