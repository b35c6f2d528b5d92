import type { ReportType } from '#domain/report/report-type.ts';

export const BmRoutes = {
  ROOT: 'behaviors',
  DASHBOARD: 'dashboard',
  REPORTS: 'reports',
  BEHAVIORS: 'behaviors',
  CONSEQUENCES: 'consequences',
  AUTOMATIONS: 'automations',
  AUTOMATIONS_STEP_EDIT: 'step',
  SETTINGS: 'settings',
} as const;

export const AUTOMATIONS_URL = `/${BmRoutes.ROOT}/${BmRoutes.AUTOMATIONS}`;

export const bmReportUrl = (type: ReportType) => `/${BmRoutes.ROOT}/${BmRoutes.REPORTS}/${type}`;
