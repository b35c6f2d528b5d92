import { Service } from '@angular/core';
import { FeedEventManager } from '#generated/services/feed_event_manager';
import { grpcClient } from '#wire/client';
import { expectOk } from '#wire/status';
import type { CalendarSettings } from './calendar-service.ts';
import { type EventCalendarDay, toEventCalendarDays } from './event-calendar-day.ts';

/** The settings that the backend applies. The quick filter follows the person's answers on the device. */
export type EventsListFilter = Pick<
  CalendarSettings,
  'showPastEvents' | 'groupHashes' | 'category'
> & {
  /** Milliseconds. With them, the list holds the events between, whether past or not. */
  readonly start?: number | undefined;
  readonly end?: number | undefined;
};

@Service()
export class EventsListService {
  private readonly client = grpcClient(FeedEventManager);

  async getEventsAsStreamItem(filter: EventsListFilter, limit: number, offset: number) {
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
    return event.map((item, index) => ({
      item,
      itemId: item.contextHash,
      itemIndex: offset + index,
    }));
  }

  async fetchCalendarEvents(): Promise<EventCalendarDay[]> {
    return toEventCalendarDays((await expectOk(this.client.getCalendarEvents({}))).events);
  }
}
