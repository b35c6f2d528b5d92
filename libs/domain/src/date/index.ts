export {
  dateRecordToEndOfDay,
  fromDate,
  fromDateTime,
  toDate,
  toDateTime,
  toDateUtc,
} from './proto-date-converters.ts';
export { formatTimeOfDay, hasTimeOfDay, isInPast, roundAfternoonToNextDay } from './time-of-day.ts';
