/*
 * Shows one person's classes on a chosen day of the current week in a searchable table. The URL
 * holds the chosen day: `setDayFilter` navigates, `day` parses the query parameter, and a change
 * of day or `hash` makes the `sections` resource load again. `found` then narrows the loaded rows
 * by the search text, so typing sends no request. `table` lays out the result, with time columns
 * for users who may see bell times.
 */
import { Component, computed, inject, input, resource, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { addDays, format, startOfWeek } from 'date-fns';
import { formatTimeOfDay } from '#domain/date/time-of-day.ts';
import { plain } from '#domain/name-search/plain.ts';
import type { StudentSection } from '#generated/student_schedule';
import { SlCollapsibleComponent } from '#ui/collapsible/sl-collapsible-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlMobileCardComponent } from '#ui/mobile-card/sl-mobile-card-component.ts';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createLoadedTable } from '#ui/report/create-loaded-table.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { BellSchedulePermissionsService } from '../bell-schedule-permissions-service.ts';
import { StudentScheduleService } from '../student-schedule-service.ts';
import { StudentScheduleTableMessages as messages } from './student-schedule-messages.ts';

/**
 * Shared by the column, the search and the template, so that a search matches the same text that
 * is shown. No teachers give an empty string.
 */
const teachersOf = ({ teachers }: StudentSection) => teachers.join(', ');

const BASE_COLUMNS: readonly ColumnInfo<StudentSection>[] = [
  { key: 'period', header: messages.COLUMN_LABEL_PERIOD, width: 'medium', sort: true },
  { key: 'name', header: messages.COLUMN_LABEL_COURSE, sort: true, isTitle: true, tooltip: true },
  { key: 'location', header: messages.COLUMN_LABEL_ROOM, width: 'medium' },
  { key: 'teachers', header: messages.COLUMN_LABEL_TEACHER, tooltip: true, accessorFn: teachersOf },
];
const TIME_COLUMNS: readonly ColumnInfo<StudentSection>[] = [
  {
    key: 'startTime',
    header: messages.COLUMN_LABEL_START_TIME,
    width: 'medium',
    sort: true,
    accessorFn: ({ startTime }) => formatTimeOfDay(startTime),
  },
  {
    key: 'endTime',
    header: messages.COLUMN_LABEL_END_TIME,
    width: 'medium',
    accessorFn: ({ endTime }) => formatTimeOfDay(endTime),
  },
];

/**
 * A person's classes on one day of this week. The query parameter "day" contains the day, from 0 to
 * 6.
 */
@Component({
  selector: 'sl-student-schedule-table',
  imports: [
    FormSelectComponent,
    SlCollapsibleComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlMobileCardComponent,
    SlNavsearchComponent,
    SlReportTableComponent,
    ToggleGroupComponent,
  ],
  templateUrl: './student-schedule-table-component.html',
  styleUrl: './student-schedule-table-component.css',
})
export class StudentScheduleTableComponent {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly service = inject(StudentScheduleService);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly hasBell = inject(BellSchedulePermissionsService)
    .isBellScheduleEnabledForCurrentUser;

  readonly hash = input.required<string>();

  protected readonly messages = messages;
  protected readonly teachersOf = teachersOf;
  private readonly today = injectToday();
  /**
   * `startOfWeek` begins on Sunday by default, so an index here equals `getDay()`. If today is
   * Wednesday the 12th, index 0 is Sunday the 9th and index 3 is the 12th.
   */
  private readonly week = computed(() => {
    const sunday = startOfWeek(this.today());
    return Array.from({ length: 7 }, (_, day) => addDays(sunday, day));
  });
  /**
   * Each `value` is the index in `week` and also the number that goes into the query parameter.
   * The mobile view gets full names such as 'Wednesday', the wide view 'Wed'.
   */
  protected readonly dayOptions = computed(() =>
    this.week().map((date, day) => ({
      id: `schedule-day-filter-toggle-${day}`,
      label: format(date, this.isMobileView() ? 'EEEE' : 'EEE'),
      value: day,
    })),
  );

  /**
   * The route emits its current parameters on subscription, so `requireSync` holds and the signal
   * is never undefined.
   */
  private readonly query = toSignal(this.route.queryParamMap, { requireSync: true });
  /**
   * A missing or unreadable parameter gives NaN and falls back to today's weekday. Other numbers
   * are clamped: '9' becomes 6 and '-2' becomes 0. The result is therefore a valid index into
   * `week`, on which the `!` in `sections` relies.
   */
  protected readonly day = computed(() => {
    const day = parseInt(this.query().get('day') ?? '', 10);
    return Number.isNaN(day) ? this.today().getDay() : Math.min(6, Math.max(0, day));
  });

  /**
   * The same date is passed twice because the table covers a single day.
   */
  protected readonly sections = resource({
    params: () => ({ hash: this.hash(), date: this.week()[this.day()]! }),
    loader: ({ params: { hash, date } }) => this.service.getStudentSchedule(hash, date, date),
  });

  protected readonly search = signal('');
  /**
   * Reading `value()` of a resource that has failed throws, so `hasValue()` must be checked first;
   * until there is a value, the list is empty. The search and the texts both go through `plain`,
   * so that they are compared in the same form. One matching column is enough.
   */
  protected readonly found = computed(() => {
    const search = plain(this.search());
    return (this.sections.hasValue() ? this.sections.value() : []).filter(row =>
      [row.name, row.period, row.location, teachersOf(row)].some(text =>
        plain(text).includes(search),
      ),
    );
  });

  protected readonly table = {
    ...createLoadedTable(this.found, {
      // A class that takes place twice on a day has the same ID both times.
      idOf: ({ id, period, startTime }) => `${id} ${period} ${startTime}`,
      sort: { active: this.hasBell() ? 'startTime' : 'period', direction: 'asc' },
      // Builds a new array for the time columns, which leaves the shared constants unchanged.
      columns: () => (this.hasBell() ? [...BASE_COLUMNS, ...TIME_COLUMNS] : BASE_COLUMNS),
    }),
    filter: this.search,
  };

  /**
   * With no path commands, the page stays the same and only the query changes. Other query
   * parameters are dropped, as no handling for them is given. The value may be `unknown` because
   * `day` parses and clamps whatever arrives in the URL.
   */
  protected setDayFilter(day: unknown): void {
    void this.router.navigate([], { relativeTo: this.route, queryParams: { day } });
  }
}
