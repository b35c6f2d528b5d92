/*
 * Lists the dates of one term with the schedule that applies to each, and saves another choice for
 * a date. `timetable` supplies terms and schedules, `term` selects one term, and `calendarRows`
 * derives the table's rows from both. A new choice is shown at once through `pending`, sent after
 * the earlier ones, and then merged into the loaded timetable. The rows are computed from that
 * data, so they follow without a reload.
 */
import { Component, type TemplateRef, computed, inject, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { format, isToday } from 'date-fns';
import { NO_SCHEDULE_ID, applyOverride } from '#domain/schedule/schedule-of-day.ts';
import { termContains } from '#domain/schedule/term-dates.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createLoadedTable } from '#ui/report/create-loaded-table.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { BellSchedulesService } from '../../bell-schedules-service.ts';
import { BsLink } from '../bs-link.ts';
import { injectTimetable } from '../inject-timetable.ts';
import { BsCalendarMessages as messages } from './bs-calendar-messages.ts';
import { type CalendarRow, calendarRows, hasConflicts } from './calendar-rows.ts';

const STATE_ICONS = {
  default: { name: 'sl-schedule', color: 'var(--sl-color-surface)' },
  custom: { name: 'sl-edit', color: 'var(--sl-warning)' },
  none: { name: 'sl-minus', color: 'var(--sl-text-disabled)' },
} as const;

const dateOf = ({ date }: CalendarRow) => format(date, 'EEE, MMM d, yyyy');

/** The dates of a term with their schedules. Managers can select another schedule for a date. */
@Component({
  selector: 'sl-sm-bs-calendar',
  imports: [
    FormSelectComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlReportTableComponent,
    SystemAlertComponent,
  ],
  templateUrl: './bs-calendar-component.html',
  styleUrl: '../bs-page.css',
  styles: `
    :host {
      --sl-report-table-max-height: calc(100dvh - 11.25rem);
    }
    /*
     * On phones, the whole page scrolls to today, so the header sticks to keep the term's select in
     * view.
     */
    @media (width < 960px) {
      header {
        position: sticky;
        top: 0;
        z-index: var(--sl-z-sticky);
        margin: -0.5rem -1rem;
        padding: 0.5rem 1rem;
        background: var(--sl-bg-canvas);
      }
      /* On a folded card, the select and the icon need no labels. */
      :host ::ng-deep .is-card:not(.is-open) td::before {
        display: none;
      }
      .day-select {
        width: 13rem;
        max-width: 100%;
      }
    }
  `,
})
export class BsCalendarComponent {
  private readonly calls = injectCallRunner();
  private readonly service = inject(BellSchedulesService);
  protected readonly router = inject(Router);
  protected readonly links = BsLink;
  protected readonly messages = messages;
  protected readonly dateOf = dateOf;

  private readonly select = viewChild.required<TemplateRef<unknown>>('select');
  private readonly state = viewChild.required<TemplateRef<unknown>>('state');

  /**
   * Includes the entry for no schedule, so that it can be selected for a date like any other.
   */
  protected readonly timetable = injectTimetable({ includeNoSchedule: true });
  protected readonly chosenTermId = signal<number | undefined>(undefined);
  /**
   * Tries the chosen term, then the one that contains today, then the first. A chosen ID that is
   * no longer in the list falls through to the next rule. The result is undefined only if there
   * are no terms.
   */
  protected readonly term = computed(() => {
    const terms = this.timetable.terms();
    return (
      terms.find(({ id }) => id === this.chosenTermId()) ??
      terms.find(term => termContains(term, new Date())) ??
      terms[0]
    );
  });
  /**
   * The entry for no schedule does not count, so a list with nothing else is treated as empty.
   */
  protected readonly hasData = computed(
    () => !!this.term() && this.timetable.schedules().some(({ id }) => id !== NO_SCHEDULE_ID),
  );
  /**
   * Looks at all terms, not just the one on display.
   */
  protected readonly hasErrors = computed(() =>
    hasConflicts(this.timetable.terms(), this.timetable.schedules()),
  );
  protected readonly termOptions = computed(() =>
    this.timetable.terms().map(({ id, title }) => ({ label: title, value: id })),
  );
  protected readonly scheduleOptions = computed(() =>
    this.timetable.schedules().map(({ id, name }) => ({ label: name, value: id })),
  );

  /**
   * `hasData` implies a term, which makes the `!` valid.
   */
  protected readonly rows = computed(() =>
    this.hasData() ? calendarRows(this.term()!, this.timetable.schedules()) : [],
  );
  /** The current term opens at today, and any other at its first day. */
  protected readonly startRowId = computed(
    () => (this.rows().find(({ date }) => isToday(date)) ?? this.rows()[0])?.id,
  );
  protected readonly table = createLoadedTable(this.rows, {
    idOf: ({ id }) => id,
    // A function, because the two templates are required view queries and reading them before the
    // view exists would throw.
    columns: () => [
      {
        key: 'date',
        header: messages.COLUMN_DATE,
        customWidth: 200,
        accessorFn: dateOf,
      },
      {
        key: 'schedule',
        header: messages.COLUMN_SCHEDULE,
        customWidth: 320,
        template: this.select(),
      },
      { key: 'state', header: messages.COLUMN_STATE, template: this.state() },
    ],
  });

  /**
   * The schedules that are being saved, the oldest first. A select shows the new value until its
   * call ends.
   */
  private readonly pending = signal<readonly { rowId: string; id: number }[]>([]);
  /**
   * The end of the queue of saves. Each new save waits for it and then takes its place.
   */
  private lastSave: Promise<unknown> = Promise.resolve();

  /**
   * The newest unsaved choice for the row wins: with 4 and then 7 pending, the select shows 7.
   * Without one, the effective schedule counts, or null if there is none. `??` rather than `||`
   * keeps an ID of 0.
   */
  protected selectedId({ id, effective }: CalendarRow): number | null {
    return this.pending().findLast(({ rowId }) => rowId === id)?.id ?? effective?.id ?? null;
  }

  protected iconOf({ state }: CalendarRow) {
    return { ...STATE_ICONS[state], label: messages.STATES[state] };
  }

  protected async changedBellSchedule(id: number, row: CalendarRow): Promise<void> {
    // Built before any waiting, so selecting another term meanwhile does not change what is sent.
    // If the row's `bellId` is 3, choosing 5 is an override, while choosing 3 again is not.
    const override = { id, date: row.date, termId: this.term()!.id, isOverride: id !== row.bellId };
    // Removed later by identity, so two equal choices for the same row stay separate entries.
    const choice = { rowId: row.id, id };
    const save = async () => {
      this.pending.update(choices => [...choices, choice]);
      // The calls run one after the other, so that the last choice wins.
      const saved = this.lastSave.then(() => this.service.overrideScheduleForDate(override));
      // `allSettled` resolves even if the save fails, so one failure does not block the choices
      // queued after it.
      this.lastSave = Promise.allSettled([saved]);
      try {
        // A failure skips the update below. The `finally` block still drops the choice, and the
        // select returns to an earlier pending choice or the loaded value.
        await saved;
        // Must happen before the choice leaves `pending`, or the select would briefly show the old
        // schedule. If nothing is loaded, the value stays as it is.
        this.timetable.source.update(
          loaded => loaded && { ...loaded, schedules: applyOverride(loaded.schedules, override) },
        );
      } finally {
        this.pending.update(choices => choices.filter(one => one !== choice));
      }
    };
    // `save` has no `catch`, so its failure reaches the runner, which holds the texts for both
    // outcomes.
    await this.calls.run(save, { failed: messages.CHANGE_ERROR, succeeded: messages.CHANGED });
  }
}
