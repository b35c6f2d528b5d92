/*
 * Joins pages of event cards, the days to mark and a chosen day that is kept in the URL. The
 * settings and the chosen day are combined into the values that the backend filters by, while card
 * updates and the quick filter are applied here to the loaded entries. Choosing a day sets no
 * field: it navigates, and the new query parameter comes back through the `start` input. Updates
 * of the feeds restart the list by its stream name.
 */
import { Component, computed, inject, input, resource } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { addYears, isSameDay, isSameMonth } from 'date-fns';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { EventStatus } from '#domain/event/event-status.ts';
import { eventDays, hasEventEnded } from '#domain/event/event-time.ts';
import type { ShortEventCardView } from '#generated/content_view';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { onFeedsUpdate } from '#app/community/content/on-feeds-update.ts';
import { ContentContextMenuDirective } from '#app/community/content/components/content-context-menu-directive.ts';
import { ContentLinkDirective } from '#app/community/content/components/content-link-directive.ts';
import { EVENT_PEOPLE_CHANGED } from '#app/community/event-data/event-content-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SlEventMiniCardComponent } from '../cards/sl-event-mini-card-component.ts';
import { dayParam, fromDayParam } from './calendar-days.ts';
import { CalendarMessages } from './calendar-messages.ts';
import { CalendarService } from './calendar-service.ts';
import { EventsListService } from './events-list-service.ts';
import { SlCalendarComponent } from './sl-calendar-component.ts';
import { SlDayBadgeComponent } from './sl-day-badge-component.ts';

/** The name under which lists of events are reloaded. */
const STREAM_NAME = 'UpcomingEvents';
const PAGE_SIZE = 30;

/** The list of events, beside a small calendar for choosing a day. */
@Component({
  selector: 'sl-events-list-page',
  imports: [
    ContentContextMenuDirective,
    ContentLinkDirective,
    SlCalendarComponent,
    SlDayBadgeComponent,
    SlEmptyStateComponent,
    SlEventMiniCardComponent,
    SlLoadStatusComponent,
    SlPagedScrollerComponent,
    SlStreamItemDirective,
  ],
  templateUrl: './events-list-page-component.html',
  styleUrl: './events-list-page-component.css',
})
export class EventsListPageComponent {
  private readonly groups = inject(GroupsFacade);
  private readonly lists = inject(EventsListService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly today = injectToday();
  private readonly updates = inject(CardUpdatesService);
  protected readonly service = inject(CalendarService);

  /** The first day to show. Set by the URL. */
  readonly start = input<string>();

  protected readonly messages = CalendarMessages;
  /**
   * Text that doesn't have the form of a day, such as "abc", counts as no chosen day. "2026-5-1"
   * becomes the local midnight of May 1.
   */
  protected readonly startDay = computed(() => fromDayParam(this.start()));
  /**
   * Loads again when the open group changes. An empty hash loads the days of all events. The
   * category and the groups in the settings have no influence on the marks.
   */
  protected readonly calendarDays = resource({
    params: () => this.groups.currentGroupHash(),
    loader: ({ params: groupHash }) => this.lists.fetchCalendarEvents(groupHash),
  });
  /**
   * Without a chosen day there is no period. With May 1, 2026, the period runs for a year, until
   * May 1, 2027.
   */
  protected readonly filter = computed(() => {
    const { showPastEvents, groupHashes, category } = this.service.settings();
    const start = this.startDay();
    if (!start) return { showPastEvents, groupHashes, category };
    // Past events are sorted from new to old. If a day was chosen, the list runs forward from it.
    const period = { start: start.getTime(), end: addYears(start, 1).getTime() };
    return { showPastEvents: false, groupHashes, category, ...period };
  });
  private readonly pages = createPagedDataSource({
    streamName: STREAM_NAME,
    limit: PAGE_SIZE,
    filter: this.filter(),
    // Only lists of coming events need their own count, because their events can end while the
    // page is open. Lists of past events give none.
    countPresent: ({ showPastEvents }) => (showPastEvents ? undefined : this.countComing()),
    fetch: ({ filter, limit, offset }) => this.lists.getEventsAsStreamItem(filter, limit, offset),
  });
  /**
   * Omits events that the quick filter hides. The first event of each day shows the day's badge.
   */
  protected readonly events = {
    ...this.pages,
    entries: computed(() => {
      // The updates must come before the filter, so that it judges the latest status of each card.
      // Hidden events must be gone before the badges are assigned, or a hidden first event would
      // take the day's badge with it.
      const shown = this.pages
        .entries()
        .map(entry => ({ ...entry, item: this.updates.apply(entry.item.contextHash, entry.item) }))
        .filter(({ item }) => this.service.isFiltered(item.contextHash, item.eventStatus));
      // Each event is compared only with the one shown before it, so events of the same day must
      // be adjacent. For May 3, May 3 and May 5, the first and the third get a badge.
      return shown.map(({ item, ...entry }, index) => {
        const day = dayOf(item);
        const before = shown[index - 1] && dayOf(shown[index - 1]!.item);
        // An event without a day gets no badge. The event after it gets one, because there is no
        // day to compare with.
        const isFirst = !!day && !(before && isSameDay(day, before));
        return { ...entry, item: { card: item, day: isFirst ? day : undefined, isTop: !index } };
      });
    }),
  };
  /**
   * The quick filter for going decides first, whether past or coming events are listed. Other
   * quick filters, such as My Events, don't change the markers.
   */
  protected readonly markFilter = computed(() => {
    const { quickFilter, showPastEvents } = this.service.settings();
    if (quickFilter === EventStatus.GOING) return 'going';
    return showPastEvents ? 'past' : 'upcoming';
  });

  constructor() {
    // The marked days are a resource apart from the pages, so they need their own link to the
    // list's name and to changes of the people in an event.
    refreshOn([STREAM_NAME, EVENT_PEOPLE_CHANGED], this.calendarDays);
    const streams = inject(StreamManager);
    const { report } = inject(FailureService);
    // Nothing waits for the restart, so its failure has to be caught and reported here.
    onFeedsUpdate(() => void streams.restartStreams(STREAM_NAME).catch(report));
  }

  protected readonly isToday = (day: Date) => isSameDay(day, this.today());
  protected readonly isThisMonth = (day: Date) => isSameMonth(day, this.today());

  /** Pressing the chosen day again removes the filter. */
  protected chooseDay(day: Date): void {
    const chosen = this.startDay();
    // The router leaves out a parameter that is null, so pressing May 1 twice first sets
    // "2026-5-1" and then removes it. Other query parameters aren't kept.
    const start = chosen && isSameDay(day, chosen) ? null : dayParam(day);
    void this.router.navigate([], { relativeTo: this.route, queryParams: { start } });
  }

  /**
   * Clears the quick filter, the category, the groups and the chosen day, but keeps the choice
   * between past and coming events. On a group's pages the list stays limited to that group.
   */
  protected showAll(): void {
    this.service.setQuickFilter(EventStatus.NONE);
    // The keys must be present with undefined as their value, because they have to overwrite
    // earlier choices when the settings are merged.
    void this.service.updateSettings({ category: undefined, groupHashes: undefined });
    void this.router.navigate([], { relativeTo: this.route, queryParams: { start: null } });
  }

  /** Later pages contain only events that haven't ended. */
  private countComing(): number {
    const now = correctedTime();
    // Counts the loaded pages and not the shown events, because the backend doesn't know the quick
    // filter. With 5 ended and 30 coming events, the result is 30, even if some of them are
    // hidden.
    return this.pages
      .entries()
      .filter(({ item }) => !hasEventEnded(item.startTimestamp, item.endTimestamp, now)).length;
  }
}

/**
 * For an event of several days this is the first one. It is undefined if the timestamps give no
 * days.
 */
const dayOf = ({ startTimestamp, endTimestamp, allDay }: ShortEventCardView) =>
  eventDays(startTimestamp, endTimestamp, allDay)?.first;
