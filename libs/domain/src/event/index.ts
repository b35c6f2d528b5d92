export {
  EventCategory,
  getEventCategoryColor,
  getEventCategoryPrettyString,
  toEventCategory,
} from './event-category.ts';
export { EventReportColumn } from './event-report-column.ts';
export { EventStatus, countsAsGoing } from './event-status.ts';
export {
  type Instant,
  eventDays,
  hasEventEnded,
  isEventHappening,
  isMultiDayEvent,
  toInstant,
} from './event-time.ts';
