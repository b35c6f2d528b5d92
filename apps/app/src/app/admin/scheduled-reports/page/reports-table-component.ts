/*
 * Lists the scheduled reports with the newest first, and lets the user switch a report on or off
 * or open it in the editor. The store owns the list: the constructor asks it to load,
 * `newestFirst` derives the sorted rows, and the table shows them. The switch and the editor write
 * their outcome back to the store, so the rows follow from the signal and are not changed here
 * directly. `toggles` tracks running switch requests by report ID, which is what the spinner in a
 * row reads.
 */
import { Component, type TemplateRef, computed, inject, viewChild } from '@angular/core';
import { formatTimeOfDay } from '#domain/date/time-of-day.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ScheduledReportSummary } from '#domain/scheduled-report/scheduled-report-mappers.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createLoadedTable } from '#ui/report/create-loaded-table.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';
import { createBusyRows } from '../create-busy-rows.ts';
import { ReportActionsService } from '../report-actions-service.ts';
import { REPORT_TYPES } from '../report-types.ts';
import { ScheduledReportsMessages as Messages } from '../scheduled-reports-messages.ts';
import { ScheduledReportsService } from '../scheduled-reports-service.ts';
import { ScheduledReportsStore } from '../scheduled-reports-store.ts';

/**
 * `scheduleOf` uses these texts for each report except a weekly one that has a day.
 */
const FREQUENCIES: Readonly<Record<number, string>> = {
  [ScheduledReportFrequency.Daily]: Messages.FREQUENCY_DAILY,
  [ScheduledReportFrequency.Weekly]: Messages.FREQUENCY_WEEKLY,
  [ScheduledReportFrequency.Periodic]: Messages.FREQUENCY_PERIODIC,
};

/**
 * A weekly report with a day shows the weekly text, a comma and the day. If the day is missing or
 * empty, it falls through to the plain weekly text.
 */
const scheduleOf = ({ frequency, day }: ScheduledReportSummary) =>
  frequency === ScheduledReportFrequency.Weekly && day
    ? `${Messages.FREQUENCY_WEEKLY}, ${day}`
    : FREQUENCIES[frequency];

/**
 * A type that isn't a key of `REPORT_TYPES` is shown as its raw value instead of failing on
 * `.label`. For example, `pbis_tardy` gives "Tardy behaviors". The `in` check is what justifies
 * the cast.
 */
const typeOf = ({ reportType }: ScheduledReportSummary) =>
  reportType in REPORT_TYPES
    ? REPORT_TYPES[reportType as keyof typeof REPORT_TYPES].label
    : reportType;

/** The scheduled reports, each with a switch and an edit button. */
@Component({
  selector: 'sl-sm-sr-reports-table',
  imports: [FormToggleComponent, SlLoadStatusComponent, SlReportTableComponent, SlSpinnerComponent],
  template: `
    <sl-load-status [source]="store.source" [failed]="messages.LOAD_ERROR" />
    @if (store.scheduledReports()) {
      <sl-report-table
        disableMaxHeight
        [dataSourceService]="table"
        [sortable]="false"
        [noResultsTitle]="messages.NO_RESULTS_TITLE"
        [noResultsMessage]="messages.NO_RESULTS_DESC"
      />
    }
    <ng-template #active let-report>
      <span class="switch">
        <sl-form-toggle
          hideLabel
          [label]="messages.COL_ACTIVE + ': ' + report.name"
          [value]="report.active"
          (valueChange)="onActiveToggle($event, report.id)"
        />
        @if (toggles.isBusy(report.id)) {
          <sl-spinner [diameter]="16" />
        }
      </span>
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    .switch {
      display: flex;
      align-items: center;
      gap: 0.5rem;
    }
  `,
})
export class ReportsTableComponent {
  private readonly actions = inject(ReportActionsService);
  /**
   * `reload` must stay a function, because `store` is declared further down and isn't set yet when
   * this initializer runs.
   */
  private readonly saveSwitch = injectSwitchSaver({
    reload: () => this.store.getScheduledReports(),
  });
  private readonly service = inject(ScheduledReportsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly messages = Messages;
  protected readonly store = inject(ScheduledReportsStore);
  protected readonly toggles = createBusyRows();
  /**
   * The name must match `#active` in the template, which draws the switch and its spinner.
   */
  private readonly active = viewChild.required<TemplateRef<unknown>>('active');

  /**
   * `toSorted` returns a new array, so the store's own list keeps its order. A report without
   * `createdAt` counts as 0 and comes after those with a later time. When the times are equal, the
   * difference is 0 and the ID decides: of the IDs 7 and 9, 9 comes first.
   */
  private readonly newestFirst = computed(() =>
    (this.store.scheduledReports() ?? []).toSorted(
      (a, b) => Number(b.createdAt ?? 0) - Number(a.createdAt ?? 0) || b.id - a.id,
    ),
  );
  /**
   * This isn't private, because the page calls `table.returnToStart()` after it has added a
   * report.
   */
  readonly table = createLoadedTable(this.newestFirst, {
    idOf: ({ id }) => id,
    limit: 100,
    // The columns are built on request, since `this.active()` has no template to return until the
    // view has been created.
    columns: () => [
      { key: 'name', header: Messages.COL_NAME, isTitle: true, width: 'flex-medium' },
      { key: 'reportType', header: Messages.COL_TYPE, accessorFn: typeOf, priority: 'low' },
      { key: 'frequency', header: Messages.COL_SCHEDULE, accessorFn: scheduleOf, isSummary: true },
      {
        key: 'time',
        header: Messages.COL_TIME,
        customWidth: 88,
        isSummary: true,
        accessorFn: ({ time }) => formatTimeOfDay(time),
      },
      {
        key: 'deliveryType',
        header: Messages.COL_DELIVERY,
        customWidth: 104,
        accessorFn: ({ deliveryType }) => deliveryType.join(', '),
      },
      { key: 'createdBy', header: Messages.COL_CREATED_BY, priority: 'low' },
      { key: 'active', header: Messages.COL_ACTIVE, customWidth: 96, template: this.active() },
    ],
    rowActions: () => [
      {
        icon: 'sl-edit',
        label: Messages.COL_EDIT,
        idFn: ({ id }) => `scheduled-reports-click-edit-${id}`,
        run: ({ id }) => this.onEditClick(id),
      },
    ],
  });

  constructor() {
    this.store.getScheduledReports();
  }

  /**
   * The change is described by two functions and handed to `saveSwitch`, which is given the
   * failure text too. Running it through `toggles` under the report's ID limits the busy state to
   * this row.
   */
  protected async onActiveToggle(active: boolean, id: number): Promise<void> {
    const change = {
      id,
      active,
      // The state is a parameter instead of the outer `active`, so the same function can show the
      // new state or put the old one back.
      show: (isOn: boolean) => this.store.toggleActiveSchedule({ id, active: isOn }),
      // The confirmation comes after the awaited request. If `setActive` rejects, the message is
      // skipped and the error passes to the caller of `save`.
      save: async () => {
        await this.service.setActive(id, active);
        this.snackBar.default(
          active
            ? Messages.SNACKBAR_TOOGLE_ACTIVE_SUCCESS
            : Messages.SNACKBAR_TOOGLE_DEACTIVE_SUCCESS,
        );
      },
    };
    const failed = unlessTooLate(Messages.TOGGLE_ERROR, Messages.TOGGLE_WITHOUT_SCHEDULE);
    await this.toggles.run(id, () => this.saveSwitch(change, { failed }));
  }

  /**
   * Closing the editor without a result changes nothing. An update brings the whole record and a
   * deletion just the ID, so each has its own store method. A created report isn't handled here,
   * because the editor is opened with an existing ID.
   */
  private onEditClick(id: number): void {
    this.actions.openModal({ id }).afterClosed.subscribe(({ data }) => {
      if (data?.updated) {
        this.store.updateScheduledReport(data.updated);
        this.snackBar.success(Messages.SNACKBAR_UPDATE_SUCCESS);
      } else if (data?.deleted) {
        this.store.removeScheduledReport(data.deleted);
        this.snackBar.success(Messages.SNACKBAR_DELETE_SUCCESS);
      }
    });
  }
}
