import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BulkArchiveComponent } from '#ui/report/bulk-archive-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { injectRowSelection } from '../inject-row-selection.ts';
import { ReportPageMessages } from '../report-messages.ts';
import type { ReportTableView } from '../report-page-config.ts';

/** Shows the table of a report that has no screen of its own. */
@Component({
  selector: 'sl-report-table-view',
  imports: [BulkArchiveComponent, SlReportTableComponent],
  template: `
    <sl-report-table
      [dataSourceService]="table"
      [actionService]="table.archive && selection"
      [errorTitle]="messages.BACKEND_ERROR"
    >
      <ng-template #actionBar>
        <sl-bulk-archive [selection]="selection" [table]="table" [archive]="table.archive!" />
      </ng-template>
    </sl-report-table>
  `,
})
export class ReportTableViewComponent {
  readonly table = (inject(ActivatedRoute).snapshot.data['createTable'] as () => ReportTableView)();

  protected readonly messages = ReportPageMessages;
  protected readonly selection = injectRowSelection(this.table);
}
