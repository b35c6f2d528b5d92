export { ScheduledReportFrequency, reportWindow } from './scheduled-report-frequency.ts';
export {
  type ScheduledReportRecord,
  type ScheduledReportSummary,
  filtersFieldOf,
  fromScheduledReportProto,
  fromScheduledReportSummaryProto,
  toScheduledReportProto,
  toScheduledReportProtoWithFilterMessage,
} from './scheduled-report-mappers.ts';
export { DeliveryType, SisTemplate, isTardyReport } from './scheduled-report-options.ts';
