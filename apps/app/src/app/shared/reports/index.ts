export { type ReportService, createReportService } from './create-report-service.ts';
export { injectRowSelection } from './inject-row-selection.ts';
export { keepWhileLoading } from './keep-while-loading.ts';
export { countColumn, personColumns } from './report-columns.ts';
export {
  PEOPLE_FIELD,
  injectGradeField,
  injectSelectField,
  injectUserListField,
} from './report-filter-fields.ts';
export { ReportPageMessages } from './report-messages.ts';
export {
  PEOPLE_FILTER,
  type ReportFilterFields,
  type ReportPageConfig,
  type ReportToggle,
} from './report-page-config.ts';
export { reportTable } from './report-table.ts';
export { REPORT_SCHEDULER, type ReportScheduler } from './report-scheduler.ts';
export {
  type PastReportRecord,
  ScheduledReportsHistoryService,
} from './scheduled-reports-history-service.ts';
