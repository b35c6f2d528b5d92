import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { BmMessages } from './bm-messages.ts';
import { BmRoutes } from './bm-route-names.ts';

const { PBIS_TYPE_MANAGE, PBIS_VIEW_REPORTS, SORLA_ACCOUNT_MANAGE } = Permission;

const tabFor = (...atLeastOne: Permission[]) => ({
  navigationVisibility: true,
  accessRestrictions: { permissions: { atLeastOne } },
});

const stepEditor = async () =>
  (await import('./automations/automation-step-edit-component.ts')).AutomationStepEditComponent;

export default [
  {
    path: '',
    children: [
      pageRoute({
        ...tabFor(PBIS_TYPE_MANAGE, PBIS_VIEW_REPORTS),
        path: BmRoutes.DASHBOARD,
        title: BmMessages.PAGE_TITLE_DASHBOARD,
        enableAutoRedirect: true,
        loadComponent: async () =>
          (await import('./dashboard/bm-dashboard-component.ts')).BmDashboardComponent,
      }),
      pageRoute({
        ...tabFor(PBIS_VIEW_REPORTS),
        path: BmRoutes.REPORTS,
        title: BmMessages.PAGE_TITLE_REPORTS,
        loadChildren: () => import('./reports/bm-reports-routes.ts'),
      }),
      pageRoute({
        ...tabFor(PBIS_TYPE_MANAGE),
        path: BmRoutes.BEHAVIORS,
        title: BmMessages.PAGE_TITLE_ONLY_BEHAVIORS,
        loadComponent: async () =>
          (await import('./types/bm-types-behaviors-component.ts')).BmTypesBehaviorsComponent,
      }),
      pageRoute({
        ...tabFor(PBIS_TYPE_MANAGE),
        path: BmRoutes.CONSEQUENCES,
        title: BmMessages.PAGE_TITLE_CONSEQUENCES,
        loadComponent: async () =>
          (await import('./types/bm-types-consequences-component.ts')).BmTypesConsequencesComponent,
      }),
      pageRoute({
        ...tabFor(PBIS_TYPE_MANAGE),
        path: BmRoutes.AUTOMATIONS,
        title: BmMessages.PAGE_TITLE_AUTOMATIONS,
        loadComponent: async () =>
          (await import('./automations/automations-page-component.ts')).AutomationsPageComponent,
        children: [
          {
            path: `${BmRoutes.AUTOMATIONS_STEP_EDIT}/:groupId`,
            title: BmMessages.PAGE_TITLE_ADD_STEP,
            loadComponent: stepEditor,
          },
          {
            path: `${BmRoutes.AUTOMATIONS_STEP_EDIT}/:groupId/:stepId`,
            title: BmMessages.PAGE_TITLE_EDIT_STEP,
            loadComponent: stepEditor,
          },
        ],
      }),
      pageRoute({
        ...tabFor(SORLA_ACCOUNT_MANAGE),
        path: BmRoutes.SETTINGS,
        title: BmMessages.PAGE_TITLE_SETTINGS,
        loadComponent: async () =>
          (await import('./settings/bm-settings-component.ts')).BmSettingsComponent,
      }),
      { path: '', pathMatch: 'full', redirectTo: BmRoutes.DASHBOARD },
    ],
  },
] satisfies Routes;
