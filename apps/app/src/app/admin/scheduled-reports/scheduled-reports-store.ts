/*
 * Keeps the list of scheduled reports and applies changes to the loaded rows without fetching them
 * again. The methods that change rows don't call the service, so saving is up to the caller. They
 * edit the unfiltered rows, from which scheduledReports derives the visible ones.
 */
import { Service, computed, inject } from '@angular/core';
import type { ScheduledReportSummary } from '#domain/scheduled-report/scheduled-report-mappers.ts';
import { isTypeInUse } from '#domain/sorla/is-type-in-use.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { createSessionList } from './create-session-list.ts';
import { ScheduledReportsService } from './scheduled-reports-service.ts';

/** The scheduled reports for the pages that show and change them. */
@Service()
export class ScheduledReportsStore {
  private readonly service = inject(ScheduledReportsService);
  private readonly sorla = inject(SorlaFacade);
  private readonly list = createSessionList(() => this.service.getAll());

  readonly source = this.list.source;
  /** Leaves out the reports of modules that are switched off, which don't run. */
  readonly scheduledReports = computed(() =>
    this.list
      .rows()
      ?.filter(({ reportType }) =>
        isTypeInUse(reportType, key => this.sorla.getModuleEnabled(key)),
      ),
  );

  getScheduledReports(): void {
    this.source.reload();
  }

  addScheduledReport(report: ScheduledReportSummary): void {
    // A report whose ID is already listed changes nothing, so adding it twice still gives one row.
    this.list.change(rows => (rows.some(({ id }) => id === report.id) ? rows : [...rows, report]));
  }

  updateScheduledReport(report: ScheduledReportSummary): void {
    // The report moves to the end: updating 2 turns 1, 2, 3 into 1, 3, 2. One that isn't listed
    // yet is added.
    this.list.change(rows => [...rows.filter(({ id }) => id !== report.id), report]);
  }

  removeScheduledReport(id: number): void {
    this.list.change(rows => rows.filter(row => row.id !== id));
  }

  toggleActiveSchedule({ id, active }: { readonly id: number; readonly active: boolean }): void {
    this.list.change(rows => rows.map(row => (row.id === id ? { ...row, active } : row)));
  }
}
