/*
 * Edits one value that is either a day and time counted from the start of a program or a calendar
 * date, and shows the fields of one kind at a time. The model `value` is the source: kind, day,
 * time and date are derived from it, and the fields write back to it. Kind and time are linked
 * signals, because they must also hold an entry that a null value can't express. Switching the
 * kind alone leaves the value as it is.
 */
import { Component, computed, linkedSignal, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { ToggleGroupComponent } from '../toggle-group/toggle-group-component.ts';
import type { DateTimeOffset } from './date-time-offset.ts';
import { FormDateComponent } from './form-date-component.ts';

const OffsetMessages = {
  KIND: 'When is it published?',
  DAY_OF_PROGRAM: 'On a day of the program',
  DATE: 'On a date',
  DAY: 'Day',
  TIME: 'Time',
} as const;

/**
 * Selects a day of a program, relative to its start, or a date. The value is null until one is
 * chosen.
 */
@Component({
  selector: 'sl-date-time-offset-picker',
  imports: [FormDateComponent, FormTextInputComponent, ToggleGroupComponent],
  template: `
    <sl-toggle-group
      [label]="messages.KIND"
      [options]="kinds"
      [value]="isRelative()"
      (valueChange)="isRelative.set(!!$event)"
    />
    @if (isRelative()) {
      <div class="row">
        <sl-form-text-input
          inputType="number"
          [label]="messages.DAY"
          [min]="1"
          [value]="day()"
          (valueChange)="setDay($event, time())"
          (touch)="touch.emit()"
        />
        <sl-form-text-input
          inputType="time"
          [step]="60"
          [label]="messages.TIME"
          [value]="time()"
          (valueChange)="setDay(day(), $event)"
          (touch)="touch.emit()"
        />
      </div>
    } @else {
      <sl-form-date
        showTime
        [label]="messages.DATE"
        [timeLabel]="messages.TIME"
        [value]="date()"
        (valueChange)="value.set($event ? { relative: false, date: $event } : null)"
        (touch)="touch.emit()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
    .row {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 0.75rem;
    }
  `,
})
export class SlDateTimeOffsetPickerComponent implements FormValueControl<DateTimeOffset | null> {
  readonly value = model<DateTimeOffset | null>(null);
  readonly touch = output();

  protected readonly messages = OffsetMessages;
  protected readonly kinds = [
    { value: true, label: OffsetMessages.DAY_OF_PROGRAM },
    { value: false, label: OffsetMessages.DATE },
  ];
  /**
   * A toggle holds only until `value` changes. Then the value decides again, and null counts as
   * relative.
   */
  protected readonly isRelative = linkedSignal(() => this.value()?.relative ?? true);

  /**
   * Undefined for null and for a date, so `day` and `time` need no check of the kind.
   */
  private readonly position = computed(() => {
    const value = this.value();
    return value?.relative ? value : undefined;
  });
  protected readonly day = computed(() => this.position()?.day ?? null);
  /** Kept while there is no day, because it may be entered first. */
  protected readonly time = linkedSignal<string | undefined, string>({
    source: () => this.position()?.time,
    computation: (time, previous) => time ?? previous?.value ?? '',
  });
  protected readonly date = computed(() => {
    const value = this.value();
    return value && !value.relative ? value.date : null;
  });

  protected setDay(day: number | null, time: string | null): void {
    // Stored apart from the value, because null can't carry a time. If 09:00 is typed first, the
    // value stays null, and entering day 3 then yields day 3 at 09:00.
    this.time.set(time ?? '');
    // An empty day, 0 and negative numbers give null, so a relative value set here has a day of 1
    // or more.
    this.value.set(day && day >= 1 ? { relative: true, day, time: time ?? '' } : null);
  }
}
