/*
 * Gives pages the rows of past reports from a list made by createSessionList, whose loader calls
 * the service's getAll. getHistoryReports asks the source of that same list to reload.
 */
import { Service, inject } from '@angular/core';
import { ScheduledReportsHistoryService } from '#app/shared/reports/scheduled-reports-history-service.ts';
import { createSessionList } from './create-session-list.ts';

/** The files that scheduled runs and long exports have produced. */
@Service()
export class ScheduledReportsHistoryStore {
  private readonly service = inject(ScheduledReportsHistoryService);
  private readonly list = createSessionList(() => this.service.getAll());

  readonly source = this.list.source;
  readonly pastReports = this.list.rows;

  getHistoryReports(): void {
    this.source.reload();
  }
}
