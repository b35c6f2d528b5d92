import { computed, inject } from '@angular/core';
import { BehaviorCategory, behaviorCategoryName } from '#domain/behavior/behavior-category.ts';
import type { PbisFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { ReportFilterFields } from '#app/shared/reports/report-page-config.ts';
import { injectSelectField } from '#app/shared/reports/report-filter-fields.ts';
import { reportRoutes } from '#app/shared/reports/report-routes.ts';
import { AutomationGroupDataService } from '../automations/automation-data-service.ts';
import { toTypeOption } from '../type-options.ts';
import { injectBehaviorFields } from './behavior-filters.ts';
import { ownFiltersOf } from './bm-report-filters.ts';
import { BmReportTitles, BmReportsMessages as Messages } from './bm-reports-messages.ts';
import { BmReportsService } from './bm-reports-service.ts';
import {
  consequenceTypesTable,
  overdueTable,
  staffTable,
  studentsTable,
  typesTable,
} from './total-tables.ts';

/** The values are texts, because the filters form treats the number 0 as "nothing selected". */
const CATEGORIES = Object.values(BehaviorCategory).map(value => ({
  label: behaviorCategoryName(value),
  value: String(value),
}));

function fields() {
  const automations = inject(AutomationGroupDataService);
  const shared = injectBehaviorFields();
  const groups = injectSelectField(Messages.SELECT_OPTION_AUTO_GROUP, async () =>
    (await automations.fetchAll()).map(toTypeOption),
  );
  return computed<ReportFilterFields<PbisFilterState>>(() => ({
    ...shared(),
    automationTypes: groups(),
    autoGroup: { ...groups(), type: 'single-select' },
    consID: { type: 'text', label: Messages.SELECT_LABEL_CONS_ID },
    consequenceCategory: {
      type: 'single-select',
      label: Messages.SELECT_LABEL_CONS_CAT,
      options: CATEGORIES,
    },
  }));
}

const report = (type: keyof typeof BmReportTitles, label: string) => ({
  type,
  label,
  title: BmReportTitles[type],
  filters: ['people', ...ownFiltersOf(type), 'grades', 'userList'] as const,
});

export default reportRoutes({
  managerType: 'pbis',
  service: () => inject(BmReportsService).reports,
  fields,
  exportNotice: Messages.EXPORT_NOTICE,
  reports: [
    {
      ...report(ReportType.PBIS_SUMMARY, Messages.LABEL_REPORT_SUMMARY),
      loadComponent: async () =>
        (await import('./bm-reports-summary-component.ts')).BmReportsSummaryComponent,
    },
    {
      ...report(ReportType.PBIS_HISTORY, Messages.LABEL_REPORT_HISTORY),
      loadComponent: async () =>
        (await import('./history/bm-reports-history-component.ts')).BmReportsHistoryComponent,
    },
    { ...report(ReportType.PBIS_TYPES, Messages.LABEL_REPORT_TYPES), table: typesTable },
    { ...report(ReportType.PBIS_STAFF, Messages.LABEL_REPORT_STAFF), table: staffTable },
    {
      ...report(ReportType.PBIS_STUDENT, Messages.LABEL_REPORT_STUDENT),
      table: studentsTable,
    },
    {
      ...report(ReportType.PBIS_CONS_HISTORY, Messages.LABEL_REPORT_CONS_HISTORY),
      loadComponent: async () =>
        (await import('./history/bm-reports-cons-history-component.ts'))
          .BmReportsConsHistoryComponent,
    },
    {
      ...report(ReportType.PBIS_CONS_TYPES, Messages.LABEL_REPORT_CONS_TYPES),
      table: consequenceTypesTable,
    },
    {
      ...report(ReportType.PBIS_CONS_OVERDUE, Messages.LABEL_REPORT_CONS_OVERDUE),
      dates: 'none',
      table: overdueTable,
    },
    {
      ...report(ReportType.PBIS_AUTOMATION_COUNT, Messages.LABEL_REPORT_AUTO_COUNT),
      loadComponent: async () =>
        (await import('./bm-reports-auto-counter-component.ts')).BmReportsAutoCounterComponent,
    },
  ],
});
