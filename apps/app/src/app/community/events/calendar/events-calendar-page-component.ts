/*
 * Shows events on a month or week schedule. The active date and the saved settings give the filter
 * of one live stream. What the stream holds then passes the quick filter and becomes schedule
 * items. The schedule writes the date back through its two-way binding, so moving to another
 * period changes the filter too.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { endOfDay, isSameDay, subMonths } from 'date-fns';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { weeksAround } from './calendar-days.ts';
import { CalendarMessages } from './calendar-messages.ts';
import { CalendarService } from './calendar-service.ts';
import { EventsStreamService } from './events-stream-service.ts';
import { toScheduleItems } from './schedule-items.ts';
import { SlCalendarScheduleComponent } from './sl-calendar-schedule-component.ts';

/**
 * The empty state is handed over only after loading has ended without an error, so a failed load
 * doesn't look like a period without events.
 */
@Component({
  selector: 'sl-events-calendar-page',
  imports: [SlCalendarScheduleComponent, SlEmptyStateComponent, SlLoadStatusComponent],
  template: `
    <sl-load-status failureOnly [source]="stream" [failed]="messages.LOAD_FAILED" />
    <sl-calendar-schedule
      [(activeDate)]="activeDate"
      [calendarView]="service.settings().calendarView"
      [excludeWeekend]="service.settings().excludeWeekend"
      [calendarEvents]="items()"
      [isLoading]="stream.isLoading()"
      (clickCalendarEventItem)="viewState.openContent($event.key)"
    >
      @if (!stream.isLoading() && !stream.error()) {
        <sl-empty-state [title]="messages.NO_EVENTS" />
      }
    </sl-calendar-schedule>
  `,
  styles: `
    :host {
      display: flex;
      flex: 1 0 auto;
      flex-direction: column;
      gap: 1rem;
    }
  `,
})
export class EventsCalendarPageComponent {
  protected readonly service = inject(CalendarService);
  protected readonly viewState = inject(ContentViewStateService);

  protected readonly messages = CalendarMessages;
  /** Follows the current day until the user opens another month or week. */
  protected readonly activeDate = linkedSignal<Date, Date>({
    source: injectToday(),
    // If the old value was still the old current day, it moves on: at midnight May 3 becomes May
    // 4. A date such as May 10, opened on May 3, stays.
    computation: (today, previous) =>
      previous && !isSameDay(previous.value, previous.source) ? previous.value : today,
  });
  protected readonly stream = inject(EventsStreamService).getEvents(() => {
    const { groupHashes, category, calendarView } = this.service.settings();
    // Weekends are kept here even if the settings hide them, so these are whole weeks and never
    // empty. For May 2026 they run from April 26 to June 6, which makes the range March 26 to the
    // end of June 6.
    const days = weeksAround(this.activeDate(), calendarView).flat();
    // Starts a month earlier, because events that began then may still be going on.
    const dateRange = { start: subMonths(days[0]!, 1), end: endOfDay(days.at(-1)!) };
    return { groupHashes, category, dateRange };
  });
  /**
   * The quick filter isn't part of the stream's filter, so it is applied here to the loaded
   * events.
   */
  protected readonly items = computed(() =>
    toScheduleItems(
      this.stream
        .events()
        .filter(({ contentContext, shortCard }) =>
          this.service.isFiltered(contentContext, shortCard.eventStatus),
        ),
    ),
  );
}
