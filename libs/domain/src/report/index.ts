export { HallPassReportFilter } from './hall-pass-report-filter.ts';
export { ReportCategory, reportTypeToCategory } from './report-category.ts';
export { ReportDateColumn } from './report-date-column.ts';
export { ReportType } from './report-type.ts';
