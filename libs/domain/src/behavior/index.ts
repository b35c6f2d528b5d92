export * from './automation-rules.ts';
export * from './behavior-category.ts';
export { BehaviorReportColumn } from './behavior-report-column.ts';
export * from './consequence-rules.ts';
export { PARENT_NOTICE_DEFAULT_BODY, ParentNoticeTemplate } from './parent-notice.ts';
