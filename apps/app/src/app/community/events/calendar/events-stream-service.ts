import { Service, computed, effect, untracked } from '@angular/core';
import { toInstant } from '#domain/event/event-time.ts';
import type { ContentFeedItemView } from '#generated/content_feed';
import type { ShortEventCardView } from '#generated/content_view';
import { FeedEventManager } from '#generated/services/feed_event_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';
import { createClientStreamControl } from '#wire/live-list/create-client-stream-control.ts';

export interface EventStreamFilter {
  readonly groupHashes?: readonly string[] | undefined;
  readonly category?: string | undefined;
  /** Limits the list to events that start in this range. It overrides the other dates. */
  readonly dateRange?: { readonly start: Date; readonly end: Date };
  /** Limits the list to events that start earlier. It overrides `afterDate`. */
  readonly beforeDate?: Date;
  /** Limits the list to events that start at this time or later. */
  readonly afterDate?: Date;
}

export interface CalendarEventRecord {
  readonly contentContext: string;
  readonly title: string;
  readonly start: Date | null;
  readonly end: Date | null;
  readonly allDay: boolean;
  readonly shortCard: ShortEventCardView;
}

function toRecord({ view }: ContentFeedItemView): CalendarEventRecord | undefined {
  if (view.case !== 'shortEventCard') return undefined;
  const shortCard = view.value;
  return {
    contentContext: shortCard.contextHash,
    title: shortCard.title,
    start: toInstant(shortCard.startTimestamp) ?? null,
    end: toInstant(shortCard.endTimestamp) ?? null,
    allDay: shortCard.allDay,
    shortCard,
  };
}

const instant = (date: Date) => ({ doubleValue: date.getTime() });

function startFilter({ dateRange, beforeDate, afterDate }: EventStreamFilter) {
  if (dateRange) {
    const value = { startValue: instant(dateRange.start), endValue: instant(dateRange.end) };
    return { op: { case: 'withinInclusiveValue', value } } as const;
  }
  if (beforeDate)
    return { op: { case: 'ltValue', value: { value: instant(beforeDate) } } } as const;
  return afterDate && ({ op: { case: 'gteValue', value: { value: instant(afterDate) } } } as const);
}

export const toFilterObject = (filter: EventStreamFilter): FilterObject => ({
  groupHashes: filter.groupHashes?.join(','),
  category: filter.category || undefined,
  'templateData.startTimestamp': startFilter(filter),
});

@Service()
export class EventsStreamService {
  private readonly client = grpcClient(FeedEventManager);

  /**
   * Returns all events that match the filter, sorted by their start. The filter may change. Call it
   * in an injection context, because the list closes together with the component.
   */
  getEvents(filter: () => EventStreamFilter) {
    const { streamAllEvents, streamAllEventsControl } = this.client;
    const list = createClientStreamControl(streamAllEventsControl, streamAllEvents, {}, toRecord);
    effect(() => {
      const wanted = toFilterObject(filter());
      untracked(() => list.updateFilter(wanted));
    });
    effect(() => {
      if (!list.isFrontLoading() && !list.frontExhausted() && !list.error()) list.seekFront();
    });
    return {
      events: computed(() =>
        list
          .entries()
          .flatMap(({ item }) => item ?? [])
          .sort((a, b) => (a.start?.getTime() ?? Infinity) - (b.start?.getTime() ?? Infinity)),
      ),
      isLoading: list.isFrontLoading,
      error: list.error,
      reload: () => list.restart(),
    };
  }
}
