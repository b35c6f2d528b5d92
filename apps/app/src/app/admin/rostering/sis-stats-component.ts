import { Component, inject } from '@angular/core';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { sisSyncLog } from '#generated/sis';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createReportTable } from '#ui/report/create-report-table.ts';
import { SisHistoryMessages } from './sis-history-messages.ts';
import { SisHistoryService } from './sis-history-service.ts';
import { COUNT_WIDTH } from './sis-imports.ts';

type SyncRow = sisSyncLog & { readonly id: number };

const COLUMNS: readonly ColumnInfo<SyncRow>[] = [
  { key: 'type', header: 'Type' },
  {
    key: 'updatedat',
    header: 'Updated At',
    width: 'flex-large',
    accessorFn: ({ updatedat }) =>
      updatedat && fromDateTime(updatedat).toLocaleString(navigator.language),
  },
  ...(
    [
      ['numupdated', 'Updated'],
      ['numcreated', 'Created'],
      ['numignored', 'Ignored'],
      ['numarchived', 'Archived'],
      ['numerrors', 'Errors'],
    ] as const
  ).map(([key, header]) => ({
    key,
    header,
    type: 'number' as const,
    customWidth: COUNT_WIDTH,
    defaultValue: '0',
  })),
];

/** The results of each sync, by kind of record. */
@Component({
  selector: 'sl-pr-sis-stats',
  imports: [SlReportTableComponent],
  template: `
    @if (table.rows().length || table.error()) {
      <h3>{{ texts.SYNC_LOG }}</h3>
      <sl-report-table
        disableMaxHeight
        [dataSourceService]="table"
        [showPaginator]="false"
        [sortable]="false"
      />
    }
  `,
  styleUrl: './sis-history.css',
})
export class SisStatsComponent {
  private readonly history = inject(SisHistoryService);
  protected readonly texts = SisHistoryMessages;

  protected readonly table = createReportTable<SyncRow>({
    idOf: ({ id }) => id,
    fetch: async () => ({
      items: (await this.history.getSISSync()).map((log, id) => ({ ...log, id })),
    }),
    columns: () => COLUMNS,
    rowActions: () => [
      {
        icon: 'sl-export',
        label: this.texts.FILES,
        isDisabled: ({ filelink }) => !filelink,
        run: ({ filelink }) => this.history.getDownload(filelink),
      },
    ],
  });
}
