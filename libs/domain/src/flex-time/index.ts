export {
  type PeriodTimes,
  hasPeriodEnded,
  isPastDeadline,
  isPeriodInProgress,
  isUpcomingPeriod,
  periodEnd,
  periodStart,
} from './flex-period.ts';
export { FlexRegistrationType, RegistrationType, registrationTypeOf } from './flex-registration.ts';
export { FlexReportColumn } from './flex-report-column.ts';
export * from './flex-time-rights.ts';
