export {
  type ScheduleItem,
  ScheduleItemType,
  flexPeriodToScheduleItem,
  flexRegistrationToScheduleItem,
} from './schedule-item.ts';
export { clashingDays, shareWeekday } from './clashing-days.ts';
export {
  NO_SCHEDULE_ID,
  type ScheduleOverride,
  applyOverride,
  isWeekdayName,
  scheduleOfDay,
} from './schedule-of-day.ts';
export { WEEKDAYS, Weekday } from './weekday.ts';
export { dayNumber, isSyncedTerm, termContains, termsOverlap } from './term-dates.ts';
