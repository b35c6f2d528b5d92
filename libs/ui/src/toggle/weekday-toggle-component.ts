import { Component, booleanAttribute, input, linkedSignal, output } from '@angular/core';
import { WEEKDAYS, type Weekday } from '#domain/schedule/weekday.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';

/** Selects days of the week. They stay in the order in which they were selected. */
@Component({
  selector: 'sl-weekday-toggle',
  imports: [SlPressComponent],
  template: `
    @for (day of days; track day) {
      @let active = activeOptions().includes(day);
      <button
        type="button"
        [slPress]="id() && id() + '-' + day"
        [class.active]="active"
        [class.invalid]="active && invalidDays()?.includes(day)"
        [disabled]="readonly()"
        [attr.aria-label]="day"
        [attr.aria-pressed]="active"
        data-hint=""
        (pressed)="toggle(day)"
      >
        {{ day.charAt(0) }}
      </button>
    }
  `,
  styleUrl: './weekday-toggle-component.css',
})
export class WeekdayToggleComponent {
  readonly initialValue = input<readonly Weekday[] | null>();
  /** Days with an error, for example because another term already uses them. */
  readonly invalidDays = input<readonly Weekday[] | null>();
  readonly readonly = input(false, { transform: booleanAttribute });
  /** Names the days for analytics and tests. */
  readonly id = input<string>();

  readonly valueChanged = output<readonly Weekday[]>();

  protected readonly days = WEEKDAYS;
  protected readonly activeOptions = linkedSignal<readonly Weekday[]>(
    () => this.initialValue() ?? [],
  );

  protected toggle(day: Weekday): void {
    const others = new Set(this.activeOptions());
    if (!others.delete(day)) others.add(day);
    this.activeOptions.set([...others]);
    this.valueChanged.emit(this.activeOptions());
  }
}
