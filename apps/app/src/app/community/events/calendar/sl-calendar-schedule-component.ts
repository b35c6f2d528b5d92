import { DatePipe, NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, computed, inject, input, model, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { isSameDay, isSameMonth } from 'date-fns';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { type CalendarView, dayParam, weeksAround } from './calendar-days.ts';
import { CalendarMessages } from './calendar-messages.ts';
import {
  type CalendarScheduleItem,
  getEventDisplayTime,
  itemsByDay,
  withDefaults,
} from './schedule-items.ts';
import { SlCalendarActiveDateRangeComponent } from './sl-calendar-active-date-range-component.ts';
import { SlDayBadgeComponent } from './sl-day-badge-component.ts';

const ITEMS_AT_A_TIME = 24;
/** The maximum number of dots for a day's events on phones. */
const MOST_DOTS = 4;

/**
 * The events of a month or a week. On phones, days have dots, and the events are listed below the
 * calendar. If there are none, the projected `sl-empty-state` is shown.
 */
@Component({
  selector: 'sl-calendar-schedule',
  imports: [
    DatePipe,
    NgTemplateOutlet,
    RouterLink,
    SafeHtmlDirective,
    SlBtnComponent,
    SlCalendarActiveDateRangeComponent,
    SlDayBadgeComponent,
    SlSpinnerComponent,
  ],
  templateUrl: './sl-calendar-schedule-component.html',
  styleUrl: './sl-calendar-schedule-component.css',
})
export class SlCalendarScheduleComponent {
  private readonly today = injectToday();
  protected readonly isMobileView = inject(MediaService).isMobileView;

  readonly activeDate = model(new Date());
  readonly calendarView = input<CalendarView>('month');
  readonly excludeWeekend = input(false, { transform: booleanAttribute });
  /** Sorted by their start. */
  readonly calendarEvents = input.required<readonly CalendarScheduleItem[]>();
  readonly isLoading = input(false);

  readonly clickCalendarEventItem = output<CalendarScheduleItem>();

  protected readonly messages = CalendarMessages;
  protected readonly getEventDisplayTime = getEventDisplayTime;
  private readonly weeks = computed(() =>
    weeksAround(this.activeDate(), this.calendarView(), this.excludeWeekend()),
  );
  private readonly items = revealGradually(
    computed(() => this.calendarEvents().map(withDefaults)),
    ITEMS_AT_A_TIME,
    () => `${this.calendarView()} ${this.weeks()[0]![0]!.getTime()}`,
  );
  protected readonly weekdays = computed(() => this.weeks()[0]!);
  protected readonly viewItems = computed(() => {
    const items = itemsByDay(this.items(), this.weeks().flat());
    return this.weeks().map(week =>
      week.map(day => ({
        day,
        param: dayParam(day),
        events: items.get(day.getTime()) ?? [],
        isNow: isSameDay(day, this.today()),
        isWithinMonth: this.calendarView() === 'week' || isSameMonth(day, this.activeDate()),
      })),
    );
  });
  protected readonly isEmpty = computed(
    () => !this.viewItems().some(week => week.some(({ events }) => events.length)),
  );
  /** In the current month, the list starts with today. */
  protected readonly agenda = computed(() => {
    if (!this.isMobileView()) return [];
    const cells = this.viewItems()
      .flat()
      .filter(({ events, isWithinMonth }) => events.length && isWithinMonth);
    const isPresent = this.viewItems()
      .flat()
      .some(({ isNow, isWithinMonth }) => isNow && isWithinMonth);
    return cells.filter(({ day }) => !isPresent || day >= this.today());
  });

  protected shownIn<Item>(events: readonly Item[]): readonly Item[] {
    return this.isMobileView() ? events.slice(0, MOST_DOTS) : events;
  }

  protected activeDateNavToday(): void {
    this.activeDate.set(new Date());
  }
}
