import { Component, booleanAttribute, computed, input, linkedSignal, output } from '@angular/core';
import { provideNativeDateAdapter } from '@angular/material/core';
import { DateRange, MatCalendar } from '@angular/material/datepicker';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { DateMessages } from './date-messages.ts';
import { FormDateHeaderComponent } from './form-date-header-component.ts';

/** A calendar for choosing one day. */
@Component({
  selector: 'sl-calendar',
  imports: [MatCalendar, SlBtnComponent],
  templateUrl: './calendar-component.html',
  styleUrl: './calendar-component.css',
  providers: [provideNativeDateAdapter()],
})
export class CalendarComponent {
  readonly value = input<Date | null>(null);
  readonly allowPastDate = input(true, { transform: booleanAttribute });
  readonly minDate = input<Date | null>();
  readonly maxDate = input<Date | null>();
  /** Adds buttons that return to the given day and confirm the chosen one. */
  readonly showControls = input(false, { transform: booleanAttribute });

  readonly dateChange = output<Date>();

  protected readonly MESSAGE = DateMessages;
  protected readonly header = FormDateHeaderComponent;
  protected readonly current = linkedSignal(() => this.value());
  // A range of one day. Unlike a single day, it also reports a press on the day that is already
  // selected.
  protected readonly selected = computed(() => new DateRange(this.current(), this.current()));
  protected readonly earliest = computed(
    () => this.minDate() ?? (this.allowPastDate() ? null : new Date()),
  );

  protected select(day: Date): void {
    this.current.set(day);
    this.dateChange.emit(day);
  }
}
