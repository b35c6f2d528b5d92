export { getStartedAndCurrentDayFilter } from './day-filter.ts';
export { EVENT_PEOPLE_CHANGED, EventContentService } from './event-content-service.ts';
export {
  type EventTimes,
  eventBadgeText,
  eventDateRangeText,
  eventDayText,
  eventRangeText,
  eventTimeRangeText,
  eventTimeText,
} from './event-date-format.ts';
export { type ContentEventMinimal, EventsFacade } from './events-facade.ts';
