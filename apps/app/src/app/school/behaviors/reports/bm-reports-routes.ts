import { computed, inject } from '@angular/core';
import {
  BehaviorCategory,
  CONSEQUENCE_KIND_OPTIONS,
  CONSEQUENCE_STATUS_OPTIONS,
  behaviorCategoryName,
} from '#domain/behavior';
import { type PbisFilterState, ReportType } from '#domain/report';
import {
  PEOPLE_FIELD,
  type ReportFilterFields,
  USER_LIST_FIELD,
  injectGradeField,
  injectSelectField,
} from '#app/shared/reports';
import { reportRoutes } from '#app/shared/reports/components';
import { AutomationGroupDataService } from '../automations/automation-data-service.ts';
import { BehaviorService } from '../behavior-service.ts';
import { toTypeOption } from '../type-options.ts';
import { BmReportTitles, BmReportsMessages as Messages } from './bm-reports-messages.ts';
import { BmReportsService } from './bm-reports-service.ts';
import {
  consequenceTypesTable,
  overdueTable,
  staffTable,
  studentsTable,
  typesTable,
} from './total-tables.ts';

const CATEGORIES = Object.values(BehaviorCategory).map(value => ({
  label: behaviorCategoryName(value),
  value,
}));

function fields() {
  const behaviors = inject(BehaviorService);
  const automations = inject(AutomationGroupDataService);
  const select = (label: string, load: () => Promise<{ id: number; name: string }[]>) =>
    injectSelectField(label, async () => (await load()).map(toTypeOption));
  const types = select(Messages.SELECT_LABEL_TYPE, () => behaviors.getTypes());
  const consTypes = select(Messages.SELECT_LABEL_CONS_TYPE, () => behaviors.getConsTypes());
  const groups = select(Messages.SELECT_OPTION_AUTO_GROUP, () => automations.fetchAll());
  const grades = injectGradeField();

  return computed<ReportFilterFields<PbisFilterState>>(() => ({
    people: PEOPLE_FIELD,
    grades: grades(),
    userList: USER_LIST_FIELD,
    types: types(),
    consTypes: consTypes(),
    automationTypes: groups(),
    autoGroup: { ...groups(), type: 'single-select' },
    consID: { type: 'text', label: Messages.SELECT_LABEL_CONS_ID },
    consequenceCategory: {
      type: 'single-select',
      label: Messages.SELECT_LABEL_CONS_CAT,
      options: CATEGORIES,
    },
    consCatTypes: {
      type: 'multi-select',
      label: Messages.SELECT_LABEL_CONS_CAT_TYPE,
      options: CONSEQUENCE_KIND_OPTIONS,
    },
    consStatus: {
      type: 'multi-select',
      label: Messages.SELECT_LABEL_CONS_STATUS,
      options: CONSEQUENCE_STATUS_OPTIONS,
    },
  }));
}

const report = (
  type: keyof typeof BmReportTitles,
  label: string,
  ...own: (keyof PbisFilterState)[]
) => ({
  type,
  label,
  title: BmReportTitles[type],
  filters: ['people', ...own, 'grades', 'userList'] as const,
});

export default reportRoutes({
  managerType: 'pbis',
  service: () => inject(BmReportsService).reports,
  fields,
  exportNotice: Messages.EXPORT_NOTICE,
  reports: [
    {
      ...report(ReportType.PBIS_SUMMARY, Messages.LABEL_REPORT_SUMMARY, 'types'),
      loadComponent: async () =>
        (await import('./bm-reports-summary-component.ts')).BmReportsSummaryComponent,
    },
    {
      ...report(ReportType.PBIS_HISTORY, Messages.LABEL_REPORT_HISTORY, 'types'),
      loadComponent: async () =>
        (await import('./history/bm-reports-history-component.ts')).BmReportsHistoryComponent,
    },
    { ...report(ReportType.PBIS_TYPES, Messages.LABEL_REPORT_TYPES, 'types'), table: typesTable },
    { ...report(ReportType.PBIS_STAFF, Messages.LABEL_REPORT_STAFF, 'types'), table: staffTable },
    {
      ...report(ReportType.PBIS_STUDENT, Messages.LABEL_REPORT_STUDENT, 'types'),
      table: studentsTable,
    },
    {
      ...report(
        ReportType.PBIS_CONS_HISTORY,
        Messages.LABEL_REPORT_CONS_HISTORY,
        'consTypes',
        'consStatus',
        'consequenceCategory',
        'consCatTypes',
        'autoGroup',
        'consID',
      ),
      loadComponent: async () =>
        (await import('./history/bm-reports-cons-history-component.ts'))
          .BmReportsConsHistoryComponent,
    },
    {
      ...report(ReportType.PBIS_CONS_TYPES, Messages.LABEL_REPORT_CONS_TYPES, 'consTypes'),
      table: consequenceTypesTable,
    },
    {
      ...report(ReportType.PBIS_CONS_OVERDUE, Messages.LABEL_REPORT_CONS_OVERDUE, 'consTypes'),
      table: overdueTable,
    },
    {
      ...report(
        ReportType.PBIS_AUTOMATION_COUNT,
        Messages.LABEL_REPORT_AUTO_COUNT,
        'automationTypes',
      ),
      loadComponent: async () =>
        (await import('./bm-reports-auto-counter-component.ts')).BmReportsAutoCounterComponent,
    },
  ],
});
