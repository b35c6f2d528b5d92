import { DatePipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { addMonths, format, isSameDay, isSameMonth } from 'date-fns';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { YEARS_PER_PAGE, monthsOfYear, weeksAround, yearsAround } from './calendar-days.ts';
import { CalendarMessages } from './calendar-messages.ts';
import { type EventCalendarDay, dayClasses } from './event-calendar-day.ts';

/**
 * The views of the calendar, with the number of months that its arrows move by. Selecting a period
 * opens the next view.
 */
const VIEWS = {
  month: { months: 1, next: 'multi-year' },
  'multi-year': { months: YEARS_PER_PAGE * 12, next: 'year' },
  year: { months: 12, next: 'month' },
} as const;

/** A small calendar that marks the days with events. Collapsed, it shows only the current week. */
@Component({
  selector: 'sl-calendar',
  imports: [DatePipe, SlBtnComponent, SlIconComponent],
  templateUrl: './sl-calendar-component.html',
  styleUrl: './sl-calendar-component.css',
  host: { '[class]': 'filter()' },
})
export class SlCalendarComponent {
  private readonly today = injectToday();

  readonly multiSelectDays = input<readonly EventCalendarDay[]>([]);
  /** The day with which the list beside the calendar starts. */
  readonly filteringDay = input<Date>();
  /** Fades the markers of events that aren't in the list beside the calendar. */
  readonly filter = input<'upcoming' | 'past' | 'going'>('upcoming');

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- named like the content events
  readonly onDateClick = output<Date>();

  protected readonly messages = CalendarMessages;
  protected readonly currentView = signal<keyof typeof VIEWS>('month');
  protected readonly weekView = signal(inject(MediaService).isMobileView());
  private readonly activeDate = linkedSignal(() => this.filteringDay() ?? new Date());
  /** When the calendar is collapsed, it shows the current week, whichever month was open. */
  protected readonly shownDate = computed(() =>
    this.weekView() ? this.today() : this.activeDate(),
  );
  protected readonly weekdays = weeksAround(new Date(), 'week')[0]!;
  protected readonly weeks = computed(() => {
    const [date, today] = [this.shownDate(), this.today()];
    return weeksAround(date, this.weekView() ? 'week' : 'month').map(week =>
      week.map(day => ({
        day,
        isShown: this.weekView() || isSameMonth(day, date),
        isFiltering: !!this.filteringDay() && isSameDay(day, this.filteringDay()!),
        classes: dayClasses(day, this.multiSelectDays(), today),
      })),
    );
  });

  protected readonly title = computed(() => {
    const date = this.shownDate();
    if (this.currentView() === 'month') return format(date, 'MMMM yyyy');
    const years = this.currentView() === 'year' ? [date] : yearsAround(date);
    return [...new Set([years[0]!, years.at(-1)!])].map(year => format(year, 'yyyy')).join(' - ');
  });
  /** The months or years of the other views. */
  protected readonly periods = computed(() => {
    const date = this.activeDate();
    const [starts, pattern] =
      this.currentView() === 'year' ? [monthsOfYear(date), 'MMM'] : [yearsAround(date), 'yyyy'];
    return starts.map(start => {
      const label = format(start, pattern);
      return { start, label, isActive: label === format(date, pattern) };
    });
  });

  protected step(direction: 1 | -1): void {
    const { months } = VIEWS[this.currentView()];
    this.activeDate.update(date => addMonths(date, direction * months));
  }

  protected showNextView(): void {
    this.currentView.update(view => VIEWS[view].next);
  }

  protected choosePeriod(start: Date): void {
    this.activeDate.set(
      this.currentView() === 'year' ? start : addMonths(start, this.activeDate().getMonth()),
    );
    this.showNextView();
  }

  protected toggleExpansion(): void {
    this.weekView.update(isCollapsed => !isCollapsed);
    this.currentView.set('month');
  }
}
