/*
 * Shows each day of the draft in a panel and writes edits straight back to the draft. The template
 * passes a row to withAllDay, withStart or withEnd, and change() stores the resulting day, from
 * which the rows are computed anew. The component itself holds only the open panel and the indexes
 * of edited days, so the times have a single source.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlDateTimePickerComponent } from '#ui/date/sl-date-time-picker-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import {
  type EventDay,
  NEW_DAY,
  findDayError,
  shownEnd,
  withAllDay,
  withEnd,
  withStart,
} from './event-day.ts';
import type { EventDraft } from './event-draft.ts';
import { EventMessages } from './event-messages.ts';

/**
 * The days of an event with their times. Published days can't be removed, because people may have
 * registered for them.
 */
@Component({
  selector: 'sl-event-days',
  imports: [
    FormCheckboxComponent,
    SlBtnComponent,
    SlDateTimePickerComponent,
    SlExpansionPanelComponent,
  ],
  template: `
    @for (day of rows(); track $index) {
      <details [slExpansionPanel]="''" [open]="$index === expanded()">
        <span head [class.error]="day.error">
          {{ messages.DAY($index + 1) }} {{ day.error ? messages.EVENT_DATE_ERROR : '' }}
        </span>
        <div class="day">
          <sl-form-checkbox
            [checked]="day.allDay"
            (checkedChange)="change($index, withAllDay(day, $event))"
            >{{ messages.ALL_DAY_TOGGLE }}</sl-form-checkbox
          >
          <sl-date-time-picker
            required
            [name]="'eventStartDate_' + $index"
            [datePlaceholder]="messages.START_DATE"
            [timePlaceholder]="messages.START_TIME"
            [stackInputs]="media.isMobileView()"
            [dateOnly]="day.allDay"
            [dateError]="day.start ? undefined : day.error"
            [value]="day.start"
            (valueChange)="change($index, withStart(day, $event))"
            (touch)="touch($index)"
          />
          <sl-date-time-picker
            canReset
            [name]="'eventEndDate_' + $index"
            [datePlaceholder]="messages.END_DATE"
            [timePlaceholder]="messages.END_TIME"
            [stackInputs]="media.isMobileView()"
            [required]="!day.allDay"
            [minDate]="day.start"
            [dateOnly]="day.allDay"
            [dateError]="day.start ? day.error : undefined"
            [value]="day.shownEnd"
            (valueChange)="change($index, withEnd(day, $event))"
            (touch)="touch($index)"
          />
          @if ($index && !day.contentId) {
            <sl-btn variant="text" icon="trash-o" (pressed)="removeDay($index)">{{
              messages.REMOVE_DAY($index + 1)
            }}</sl-btn>
          }
        </div>
      </details>
    }
    <sl-btn variant="outlined" icon="sl-add" (pressed)="addDay()">{{
      messages.ADDITIONAL_DAY
    }}</sl-btn>
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.75rem;
    }
    .day {
      display: grid;
      justify-items: stretch;
      gap: 1rem;
      padding-top: 0.75rem;
    }
    .error {
      color: var(--sl-error);
    }
    sl-btn {
      justify-self: start;
    }
  `,
})
export class EventDaysComponent {
  protected readonly draft = inject<ComposerDraft<EventDraft>>(ComposerDraft);
  protected readonly media = inject(MediaService);
  protected readonly messages = EventMessages;
  /**
   * A template reaches only members of its class, so the imported functions are repeated as
   * fields.
   */
  protected readonly withAllDay = withAllDay;
  protected readonly withEnd = withEnd;
  protected readonly withStart = withStart;

  protected readonly expanded = signal(0);
  /** The days that the author has edited. Only these show errors. */
  private readonly touched = signal<ReadonlySet<number>>(new Set());
  private readonly days = computed(() => this.draft.value().days);
  /**
   * findDayError gets the day from the list and not the new row, because it skips the judged day
   * by identity. A copy would match its own original and be reported as a double.
   */
  protected readonly rows = computed(() =>
    this.days().map((day, index) => ({
      ...day,
      shownEnd: shownEnd(day),
      error: this.isTouched(index) ? findDayError(day, this.days()) : undefined,
    })),
  );

  private isTouched(index: number): boolean {
    // Once the whole field counts as touched, every row shows its error, also those that were
    // never edited.
    return this.touched().has(index) || this.draft.fields.days().touched();
  }

  /**
   * The day comes from a row, and withStart and withEnd spread that row, including shownEnd and
   * error. Picking the four fields keeps those derived values out of the draft.
   */
  protected change(index: number, { allDay, start, end, contentId }: EventDay): void {
    this.draft.patch({ days: this.days().with(index, { allDay, start, end, contentId }) });
    // Without a start, an edit such as ticking the all-day box on a new day doesn't bring up the
    // error about missing dates yet.
    if (start) this.touch(index);
  }

  protected touch(index: number): void {
    // A signal notifies its readers only if it gets another object, so the set is copied instead
    // of being changed in place.
    this.touched.update(touched => new Set(touched).add(index));
  }

  protected addDay(): void {
    // This has to run before the patch: with two days the length is 2, which is the index of the
    // third day about to be added.
    this.expanded.set(this.days().length);
    this.draft.patch({ days: [...this.days(), NEW_DAY] });
  }

  protected removeDay(index: number): void {
    // The first day always exists, since the template offers removal only for later days whose
    // contentId is zero. That also keeps the list from becoming empty.
    this.expanded.set(0);
    this.draft.patch({ days: this.days().toSpliced(index, 1) });
  }
}
