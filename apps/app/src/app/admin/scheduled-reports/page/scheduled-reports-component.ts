/*
 * Puts the two tables on one page and adds the button that schedules a new report. Each table
 * starts loading its own data, so this component only deals with creation: it opens the editor,
 * adds the created record to the store that the reports table reads, and moves that table back to
 * its start.
 */
import { Component, inject, viewChild } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ReportActionsService } from '../report-actions-service.ts';
import {
  ReportHistoryMessages,
  ScheduledReportsMessages as Messages,
} from '../scheduled-reports-messages.ts';
import { ScheduledReportsStore } from '../scheduled-reports-store.ts';
import { HistoryTableComponent } from './history-table-component.ts';
import { ReportsTableComponent } from './reports-table-component.ts';

/** The scheduled reports, with the files that they have produced below. */
@Component({
  selector: 'sl-sm-scheduled-reports',
  imports: [HistoryTableComponent, ReportsTableComponent, SlBtnComponent, SystemAlertComponent],
  template: `
    <div class="page-actions">
      <sl-btn id="scheduled-reports-click-create" icon="sl-add" (pressed)="addScheduledReport()">{{
        messages.BUTTON_SCHEDULE
      }}</sl-btn>
    </div>
    <section [attr.aria-label]="messages.SCHEDULED_TITLE">
      <h2>{{ messages.SCHEDULED_TITLE }}</h2>
      <sl-sm-sr-reports-table />
    </section>
    <section [attr.aria-label]="historyMessages.HISTORY_TITLE">
      <header>
        <h2>{{ historyMessages.HISTORY_TITLE }}</h2>
        <sl-system-alert type="default" [message]="historyMessages.HISTORY_INFO" />
      </header>
      <sl-sm-sr-history-table />
    </section>
  `,
  styleUrl: './scheduled-reports-component.css',
})
export class ScheduledReportsComponent {
  private readonly actions = inject(ReportActionsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly store = inject(ScheduledReportsStore);
  /**
   * The reports table stands in the template without a condition, so this required query has a
   * result by the time the button can be pressed.
   */
  private readonly reports = viewChild.required(ReportsTableComponent);

  protected readonly messages = Messages;
  protected readonly historyMessages = ReportHistoryMessages;

  /**
   * The editor is opened without an ID, which makes it create a report.
   */
  protected addScheduledReport(): void {
    this.actions.openModal({}).afterClosed.subscribe(({ data }) => {
      // Without a created record, for instance when the editor is cancelled, the list, the page
      // position and the messages stay as they are.
      if (!data?.created) return;
      this.store.addScheduledReport(data.created);
      // The table sorts the newest report first, so the new row belongs at the start. A user who
      // is on a later page would otherwise not see it.
      this.reports().table.returnToStart();
      this.snackBar.success(Messages.SNACKBAR_CREATE_SUCCESS);
    });
  }
}
