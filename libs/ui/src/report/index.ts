export { type ColumnInfo, type ReportLink } from './column-info.ts';
export {
  type ReportFilter,
  type ReportFilterOptions,
  createReportFilter,
} from './create-report-filter.ts';
export { BulkArchiveComponent } from './bulk-archive-component.ts';
export { createLoadedTable } from './create-loaded-table.ts';
export {
  type ReportPage,
  type ReportQuery,
  type ReportTable,
  type ReportTableOptions,
  createReportTable,
} from './create-report-table.ts';
export {
  type ReportNavigationInfo,
  type RowAction,
  archiveItem,
  editItem,
  viewHistory,
  viewSummary,
} from './row-actions.ts';
export { SlReportTableComponent } from './sl-report-table-component.ts';
export { createReportExport } from './create-report-export.ts';
export { ManagerSubpageComponent } from './manager-subpage-component.ts';
export { ReportViewComponent } from './report-view-component.ts';
export {
  type ModalTableData,
  RtModalTableShellComponent,
} from './rt-modal-table-shell-component.ts';
export { statusTagColor } from './status-tag-color.ts';
