/*
 * Names the visible period and moves it with two arrows. A press replaces the date in the
 * `activeDate` model, which updates the title and passes the new date to a parent that binds it.
 * The period type sets the form of the title, the size of a step and the labels of the arrows.
 */
import { Component, booleanAttribute, computed, input, model } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { type CalendarPeriod, periodTitle, stepPeriod } from './calendar-days.ts';
import { CalendarMessages } from './calendar-messages.ts';

/** The title of the visible month, week or day, with arrows to the previous and the next one. */
@Component({
  selector: 'sl-calendar-active-date-range',
  imports: [SlBtnComponent],
  template: `
    <sl-btn variant="icon" icon="left-arrow-active" (pressed)="step(-1)">{{
      messages.PREVIOUS[calendarView()]
    }}</sl-btn>
    <h2 aria-live="polite">{{ title() }}</h2>
    <sl-btn variant="icon" icon="right-arrow-active" (pressed)="step(1)">{{
      messages.NEXT[calendarView()]
    }}</sl-btn>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
    }
    h2 {
      min-width: 7.5rem;
      padding-inline: 0.5rem;
      font: var(--sl-type-header-sm);
      letter-spacing: 0.03em;
      text-align: center;
      text-transform: uppercase;
    }
    @media (width < 960px) {
      h2 {
        min-width: 0;
        padding: 0;
        font-size: 1rem;
        letter-spacing: 0;
      }
    }
  `,
})
export class SlCalendarActiveDateRangeComponent {
  readonly activeDate = model(new Date());
  readonly calendarView = input<CalendarPeriod>('month');
  /**
   * Affects only the title of a week: "May 10 - 16 2026" becomes "May 11 - 15 2026".
   */
  readonly excludeWeekend = input(false, { transform: booleanAttribute });

  protected readonly messages = CalendarMessages;
  protected readonly title = computed(() =>
    periodTitle(this.activeDate(), this.calendarView(), this.excludeWeekend()),
  );

  protected step(direction: 1 | -1): void {
    // A week is a step of 7 days, even without weekends. A month step shortens the day if needed:
    // January 31 becomes February 28 in 2026, and a step back then gives January 28.
    this.activeDate.update(date => stepPeriod(date, this.calendarView(), direction));
  }
}
