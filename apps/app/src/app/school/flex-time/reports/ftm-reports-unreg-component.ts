import { Component, computed, inject } from '@angular/core';
import { ReportPageMessages, reportTable } from '#app/shared/reports';
import { ReportType } from '#domain/report';
import { SlEmptyStateComponent } from '#ui/empty-state';
import { SlReportTableComponent } from '#ui/report';
import { UNREGISTERED_COLUMNS } from './flex-report-columns.ts';
import { FtmReportsFilterMessages } from './ftm-reports-messages.ts';
import { FtmReportsService } from './ftm-reports-service.ts';

/** The students without a place in a period. */
@Component({
  selector: 'sl-ftm-reports-unreg',
  imports: [SlEmptyStateComponent, SlReportTableComponent],
  template: `
    @if (periodId()) {
      <sl-report-table
        [dataSourceService]="table"
        [noResultsMessage]="messages.UNREGISTERED_EMPTY"
        [errorTitle]="messages.BACKEND_ERROR"
      />
    } @else {
      <sl-empty-state [title]="messages.UNREGISTERED_NO_PERIOD_ERROR" />
    }
  `,
})
export class FtmReportsUnregComponent {
  private readonly reports = inject(FtmReportsService).reports;

  protected readonly messages = { ...FtmReportsFilterMessages, ...ReportPageMessages };
  protected readonly periodId = computed(() => this.reports.filter().periods?.[0]);

  readonly table = reportTable(this.reports, {
    name: 'FtmReportsUnregisteredDatasource',
    type: ReportType.FLEX_PERIOD_UNREGISTERED,
    rowCase: 'flexUnreg',
    idOf: ({ hash }) => hash,
    columns: () => UNREGISTERED_COLUMNS,
  });
}
