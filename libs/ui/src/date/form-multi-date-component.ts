/*
 * Collects days one at a time and shows each as a chip that removes it when pressed. The picker
 * returns a `Date`, which is stored as a text without a time, so the value doesn't depend on a
 * time zone. `days` derives the sorted and formatted chips from the value, while the value itself
 * keeps the order of adding.
 */
import { Component, booleanAttribute, computed, input, model } from '@angular/core';
import { format, parseISO } from 'date-fns';
import { SlChipComponent } from '../chip/sl-chip-component.ts';
import { FormErrorComponent } from '../form/form-error-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';
import { DateFieldBase } from './date-field-base.ts';
import { DateMessages } from './date-messages.ts';
import { DayPickerComponent, type DayPickerData } from './day-picker-component.ts';

/**
 * A field for several days. Its value contains texts such as "2026-05-14", in the order in which
 * they were added.
 */
@Component({
  selector: 'sl-form-multi-date',
  imports: [FormErrorComponent, SlChipComponent, SlIconComponent, SlPressComponent],
  template: `
    @for (day of days(); track day.value) {
      <sl-chip iconRight="close-thin" [disabled]="disabled()" (pressed)="remove(day.value)">
        <span class="visually-hidden">{{ MESSAGE.BUTTON_REMOVE }}</span>
        {{ day.label }}
      </sl-chip>
    }
    <span>
      <button
        #trigger
        type="button"
        class="button outlined small"
        slPress
        [disabled]="disabled()"
        (pressed)="openPicker()"
      >
        <sl-icon iconName="post" />
        {{ MESSAGE.BUTTON_ADD_DATE }}
      </button>
    </span>
    @if (errorMessage(); as error) {
      <sl-form-error>{{ error }}</sl-form-error>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem;
    }
    sl-form-error {
      width: 100%;
    }
  `,
})
export class FormMultiDateComponent extends DateFieldBase<readonly string[] | null> {
  override readonly value = model<readonly string[] | null>([]);
  override readonly label = input('');
  readonly dateFormat = input('MMM d, yyyy');
  readonly allowPastDate = input(true, { transform: booleanAttribute });

  /**
   * `sort` works in place, so it gets a copy; otherwise it would reorder the value. Sorting as
   * text is also sorting by time, since the year comes first and months and days have two digits:
   * "2026-05-14" comes before "2026-10-02". `parseISO` reads such a text as local midnight,
   * whereas `new Date` would take it as UTC and show May 13 in American time zones.
   */
  protected readonly days = computed(() =>
    [...(this.value() ?? [])]
      .sort()
      .map(value => ({ value, label: format(parseISO(value), this.dateFormat()) })),
  );

  /**
   * The picker starts without a value, as each visit adds a new day. `canReset` is left out, so
   * there is no button that would return null as the day.
   */
  async openPicker(): Promise<void> {
    const data: DayPickerData = {
      label: DateMessages.BUTTON_ADD_DATE,
      allowPastDate: this.allowPastDate(),
    };
    const picked = await this.pick<{ day: Date }>(DayPickerComponent, data);
    if (picked) this.add(format(picked.day, 'yyyy-MM-dd'));
  }

  /**
   * A day that is already there leaves the value untouched. The template also needs this, because
   * it tracks the chips by their day.
   */
  private add(day: string): void {
    const days = this.value() ?? [];
    if (!days.includes(day)) this.value.set([...days, day]);
  }

  /**
   * The pressed chip disappears together with its day, so the focus needs a new place.
   */
  protected remove(day: string): void {
    this.value.update(days => (days ?? []).filter(other => other !== day));
    this.focus();
  }
}
