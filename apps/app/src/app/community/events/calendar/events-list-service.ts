import { Service } from '@angular/core';
import { addYears } from 'date-fns';
import { countsAsGoing } from '#domain/event/event-status.ts';
import { eventDays } from '#domain/event/event-time.ts';
import { FeedEventManager } from '#generated/services/feed_event_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import type { CalendarSettings } from './calendar-service.ts';
import { type EventCalendarDay, toEventCalendarDays } from './event-calendar-day.ts';

/**
 * The settings that the backend applies. The quick filter is applied on the device, because it
 * depends on the person's latest answers.
 */
export type EventsListFilter = Pick<
  CalendarSettings,
  'showPastEvents' | 'groupHashes' | 'category'
> & {
  /**
   * In milliseconds. If `start` and `end` are set, the list contains only events between them, and
   * without `showPastEvents` it begins with the past ones.
   */
  readonly start?: number | undefined;
  readonly end?: number | undefined;
};

/** The maximum number of events that are loaded at once. */
const MOST_EVENTS = 500;

@Service()
export class EventsListService {
  private readonly client = grpcClient(FeedEventManager);

  async getEventsAsStreamItem(filter: EventsListFilter, limit: number, offset: number) {
    const pages = [this.getEvents(filter, limit, offset)];
    const { showPastEvents, start, end } = filter;
    const now = Date.now();
    if (!showPastEvents && !offset && start && end && start < now) {
      const past = { ...filter, showPastEvents: true, end: Math.min(end, now) };
      pages.unshift(this.getEvents(past, MOST_EVENTS, 0));
    }
    const found = (await Promise.all(pages)).flat();
    // An event that has just ended may be on both pages.
    const events = [...new Map(found.map(event => [event.contextHash, event])).values()];
    if (pages.length > 1) {
      events.sort((a, b) => Number(a.startTimestamp) - Number(b.startTimestamp));
    }
    return events.map((item, index) => ({
      item,
      itemId: item.contextHash,
      itemIndex: offset + index,
    }));
  }

  private async getEvents(filter: EventsListFilter, limit: number, offset: number) {
    const { showPastEvents, groupHashes, category, start, end } = filter;
    const { event } = await this.client.getEvents({
      eventType: showPastEvents ? 'PAST' : 'UPCOMING',
      limit,
      offset,
      groupHash: [...(groupHashes ?? [])],
      category: category ?? '',
      ...(start &&
        end && {
          startDate: new Date(start).toISOString(),
          endDate: new Date(end).toISOString(),
        }),
    });
    return event;
  }

  /** Returns the days to mark, for the events of a group or, without a group, for all events. */
  async fetchCalendarEvents(groupHash: string): Promise<EventCalendarDay[]> {
    if (groupHash) return this.fetchGroupDays(groupHash);
    return toEventCalendarDays((await expectOk(this.client.getCalendarEvents({}))).events);
  }

  private async fetchGroupDays(groupHash: string): Promise<EventCalendarDay[]> {
    const today = Date.now();
    const events = await this.getEventsAsStreamItem(
      {
        showPastEvents: false,
        groupHashes: [groupHash],
        category: undefined,
        start: addYears(today, -1).getTime(),
        end: addYears(today, 1).getTime(),
      },
      MOST_EVENTS,
      0,
    );
    return events.flatMap(({ item }) => {
      const days = eventDays(item.startTimestamp, item.endTimestamp, item.allDay);
      const checkedIn = item.eventStatus === 'CHECKED_IN' || item.eventStatus === 'CHECKED_OUT';
      const going = countsAsGoing(item.eventStatus) && !item.cancelled;
      return days ? { ...days, going, checkedIn } : [];
    });
  }
}
