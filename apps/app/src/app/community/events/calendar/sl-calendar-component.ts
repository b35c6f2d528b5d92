import { DatePipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { addMonths } from 'date-fns/addMonths';
import { isSameDay } from 'date-fns/isSameDay';
import { isSameMonth } from 'date-fns/isSameMonth';
import { startOfDay } from 'date-fns/startOfDay';
import { SlBtnComponent } from '#ui/button';
import { SlIconComponent } from '#ui/icon';
import { MediaService } from '#ui/media';
import { MINUTE, injectNow } from '#ui/time';
import { weeksAround } from './calendar-days.ts';
import { CalendarMessages } from './calendar-messages.ts';
import { type EventCalendarDay, dayClasses } from './event-calendar-day.ts';

/** A small month that marks the days with events. Collapsed, it shows only the present week. */
@Component({
  selector: 'sl-calendar',
  imports: [DatePipe, SlBtnComponent, SlIconComponent],
  templateUrl: './sl-calendar-component.html',
  styleUrl: './sl-calendar-component.css',
  host: { '[class]': 'filter()' },
})
export class SlCalendarComponent {
  private readonly now = injectNow(MINUTE);

  readonly multiSelectDays = input<readonly EventCalendarDay[]>([]);
  /** The day that the list beside it starts with. */
  readonly filteringDay = input<Date>();
  /** Fades the marks that the list beside it does not show. */
  readonly filter = input<'upcoming' | 'past' | 'going'>('upcoming');

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- named like the content events
  readonly onDateClick = output<Date>();

  protected readonly messages = CalendarMessages;
  protected readonly weekView = signal(inject(MediaService).isMobileView());
  private readonly activeDate = linkedSignal(() => this.filteringDay() ?? new Date());
  /** The present week is in the present month, whichever was in view before. */
  protected readonly shownDate = computed(() => (this.weekView() ? new Date() : this.activeDate()));
  protected readonly weekdays = weeksAround(new Date(), 'week')[0]!;
  protected readonly weeks = computed(() => {
    this.now();
    const [date, today] = [this.shownDate(), startOfDay(new Date())];
    return weeksAround(date, this.weekView() ? 'week' : 'month').map(week =>
      week.map(day => ({
        day,
        isShown: this.weekView() || isSameMonth(day, date),
        isFiltering: !!this.filteringDay() && isSameDay(day, this.filteringDay()!),
        classes: dayClasses(day, this.multiSelectDays(), today),
      })),
    );
  });

  protected step(months: 1 | -1): void {
    this.activeDate.update(date => addMonths(date, months));
  }

  protected toggleExpansion(): void {
    this.weekView.update(isCollapsed => !isCollapsed);
  }
}
