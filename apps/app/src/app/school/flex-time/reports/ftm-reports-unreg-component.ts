/*
 * Lists the students who have no activity in the selected period and lets permitted staff place
 * them. The period comes from the shared report filter; without one, an empty state replaces the
 * table. There are three ways to act: registering or assigning the selection through the activity
 * selector, registering the selection to homeroom teachers, and assigning a single row. The two
 * ways for a selection end in finish, which reloads the table and clears the selection only if
 * somebody was placed. The row action leaves the selection alone.
 */
import { Component, computed, inject } from '@angular/core';
import { addMonths, startOfToday } from 'date-fns';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ReportPageMessages } from '#app/shared/reports/report-messages.ts';
import { injectRowSelection } from '#app/shared/reports/inject-row-selection.ts';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { FlexUnregisteredInfo } from '#generated/stats_report';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import type { RowAction } from '#ui/report/row-actions.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { FlexTimeActionsService } from '../flex-time-actions-service.ts';
import { FlexTimeActivityInstanceService } from '../flex-time-activity-instance-service.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import { FlexTimeRegistrationService } from '../flex-time-registration-service.ts';
import { UNREGISTERED_COLUMNS } from './flex-report-columns.ts';
import { FlexUnregisteredMessages, FtmReportsFilterMessages } from './ftm-reports-messages.ts';
import { FtmReportsService } from './ftm-reports-service.ts';

type Student = FlexUnregisteredInfo;

/** The students without an activity in a period. Staff can register them from here. */
@Component({
  selector: 'sl-ftm-reports-unreg',
  imports: [SlBtnComponent, SlEmptyStateComponent, SlReportTableComponent],
  template: `
    @if (periodId()) {
      <sl-report-table
        [dataSourceService]="table"
        [actionService]="mayPlace ? selection : undefined"
        [selectionMessage]="messages.SELECTED(selection.selectionSize())"
        [noResultsMessage]="messages.UNREGISTERED_EMPTY"
        [errorTitle]="messages.BACKEND_ERROR"
      >
        <ng-template #actionBar>
          <sl-btn variant="text" size="small" (pressed)="place('register')">{{
            messages.REGISTER_LABEL
          }}</sl-btn>
          <sl-btn variant="text" size="small" (pressed)="place('assign')">{{
            messages.ASSIGN_LABEL
          }}</sl-btn>
          <sl-btn
            variant="text"
            size="small"
            icon="sl-homeroom"
            [loading]="calls.isRunning()"
            (pressed)="registerToHomeroom()"
            >{{ messages.REGISTER_TO_HOMEROOM }}</sl-btn
          >
        </ng-template>
      </sl-report-table>
    } @else {
      <sl-empty-state [title]="messages.UNREGISTERED_NO_PERIOD_ERROR" />
    }
  `,
})
export class FtmReportsUnregComponent {
  private readonly actions = inject(FlexTimeActionsService);
  private readonly failures = inject(FailureService);
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly permissions = inject(FlexTimePermissionsService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly registrations = inject(FlexTimeRegistrationService);
  private readonly reports = inject(FtmReportsService).reports;
  /**
   * Runs the homeroom call, and its running state drives the loading display of that button.
   */
  protected readonly calls = injectCallRunner();

  /**
   * Merges the texts for the template. On equal keys, the later group wins.
   */
  protected readonly messages = {
    ...FlexUnregisteredMessages,
    ...FtmReportsFilterMessages,
    ...ReportPageMessages,
  };
  /**
   * Is evaluated once when the component is created. It governs both the selection with its action
   * bar and the action on the rows.
   */
  protected readonly mayPlace = this.permissions.isFlexTimeSelfManagerOrHigher();
  /**
   * The filter can hold several periods, but this report uses the first: [7, 9] gives 7. A missing
   * or empty list gives undefined, and the template then asks for a period.
   */
  protected readonly periodId = computed(() => this.reports.filter().periods?.[0]);

  readonly table = reportTable(this.reports, {
    name: 'FtmReportsUnregisteredDatasource',
    type: ReportType.FLEX_PERIOD_UNREGISTERED,
    rowCase: 'flexUnreg',
    // The hash identifies the student, and the same hash is later sent to register or assign them.
    idOf: ({ hash }) => hash,
    columns: () => UNREGISTERED_COLUMNS,
    rowActions: (): RowAction<Student>[] =>
      this.mayPlace
        ? [
            {
              icon: 'sl-flextime-menu-o',
              label: FlexUnregisteredMessages.ASSIGN_LABEL,
              run: row => this.completeItem(row),
            },
          ]
        : [],
  });
  /**
   * Has to be declared after the table, because field initializers run from top to bottom.
   */
  protected readonly selection = injectRowSelection(this.table);

  /**
   * Handles both buttons for a selection, as they differ only in the kind. The selected people are
   * read before the dialog opens, so later changes to the selection don't affect this attempt.
   */
  protected async place(kind: 'assign' | 'register'): Promise<void> {
    const selectedPeople = this.selection.selection();
    const { startDate, endDate } = this.reports.filter();
    const instance = await this.instances.openActivitySelector({
      startDate,
      endDate,
      selectorType: kind,
      initialPeriodId: this.periodId(),
    });
    // Without a chosen activity nothing is sent, and the selection stays.
    if (!instance) return;
    // The period is taken from the chosen activity and not from the report, where it was only the
    // initial value for the dialog.
    const { id: activityId, periodId } = instance;
    // The kind is also the name of the method: 'assign' calls actions.assign. The result lists
    // those who were placed, and its length decides about the reload.
    const placed = await this.actions[kind]({ activityId, periodId, selectedPeople });
    this.finish(placed.length);
  }

  /**
   * Needs no activity from the user, just the period and the hashes of the selected students.
   */
  protected async registerToHomeroom(): Promise<void> {
    const hashes = this.selection.selection().map(({ hash }) => hash);
    const register = async () => {
      // The button is drawn only while a period is selected, which is what the non-null assertion
      // relies on.
      const periodId = this.periodId()!;
      // The answer can cover just a part of the students. One success among five is enough for
      // finish to reload the table and clear the whole selection.
      const { successHashes } = await this.actions.registerToHomeroom({ periodId, hashes });
      this.finish(successHashes.length);
    };
    // The work is passed as a function so that the runner can track it and show the given text if
    // it fails.
    await this.calls.run(register, { failed: FlexUnregisteredMessages.HOMEROOM_FAILED });
  }

  /** Keeps the selection for another attempt if nobody was registered. */
  private finish(placedCount: number): void {
    // Zero means that the table has not changed either, so the reload is skipped along with the
    // clearing.
    if (!placedCount) return;
    this.table.reload();
    this.selection.clearSelection();
  }

  /** Registers one student. Teachers choose from their own activities. */
  private async completeItem({ hash }: Student): Promise<void> {
    // Offers the days from today to one month ahead, not the dates of the report filter. The
    // period is given as a fixed periodId here, whereas place only suggests an initial one. Admins
    // get no teacher restriction; for others, the teacher is the signed-in person.
    const instance = await this.instances.openActivitySelector({
      startDate: startOfToday(),
      endDate: addMonths(startOfToday(), 1),
      selectorType: 'assign',
      periodId: this.periodId()!,
      teacher: this.permissions.isFlexTimeAdmin() ? undefined : { hash: this.personHash() },
    });
    if (!instance) return;
    try {
      const { errors } = await this.registrations.assign(instance.id, [hash], false, false);
      // A refusal arrives in a successful answer and not as an exception. It is thrown here so
      // that refusals and failed calls are shown in the same way. One student is sent, so the
      // first error is enough.
      const [refusal] = errors;
      if (refusal) throw new Error(refusal.message);
    } catch (error) {
      // Anything can be thrown in JavaScript, so the message is read only from real errors.
      // Otherwise the text ends after the general part.
      const reason = error instanceof Error ? error.message : '';
      this.failures.show(`${FlexUnregisteredMessages.ASSIGN_FAILED} ${reason}`, error);
    }
    // Runs after a failure as well, so the table shows the current state in either case. Only a
    // cancelled dialog skips it.
    this.table.reload();
  }
}
