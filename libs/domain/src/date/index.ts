export {
  dateRecordToEndOfDay,
  fromDate,
  fromDateTime,
  fromDateTimeUtc,
  toDate,
  toDateTime,
  toDateTimeUtc,
  toDateUtc,
} from './proto-date-converters.ts';
export { formatTimeOfDay, hasTimeOfDay, isInPast, roundAfternoonToNextDay } from './time-of-day.ts';
export { schoolYearOf, startOfSchoolYear } from './school-year-of.ts';
