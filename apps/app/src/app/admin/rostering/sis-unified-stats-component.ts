import { Component, inject } from '@angular/core';
import { lightFormat } from 'date-fns';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import {
  type ModalTableData,
  RtModalTableShellComponent,
} from '#ui/report/rt-modal-table-shell-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createReportTable } from '#ui/report/create-report-table.ts';
import { SisHistoryMessages } from './sis-history-messages.ts';
import { SisHistoryService } from './sis-history-service.ts';
import {
  type SisImport,
  SisImportColumns,
  type SisImportDetail,
  SisImportDetailColumns,
  toSisImport,
} from './sis-imports.ts';

/** The results of each sync, in one table. */
@Component({
  selector: 'sl-pr-sis-unified-stats',
  imports: [SlReportTableComponent],
  template: `
    <h3>{{ texts.IMPORTS }}</h3>
    <sl-report-table
      disableMaxHeight
      [dataSourceService]="table"
      [showPaginator]="false"
      [sortable]="false"
      [noResultsTitle]="texts.NO_IMPORTS"
      [noResultsMessage]="texts.NO_IMPORTS_HINT"
    />
  `,
  styleUrl: './sis-history.css',
})
export class SisUnifiedStatsComponent {
  private readonly history = inject(SisHistoryService);
  private readonly overlays = inject(ModalOverlayService);
  protected readonly texts = SisHistoryMessages;

  protected readonly table = createReportTable<SisImport>({
    idOf: ({ id }) => id,
    fetch: async () => ({ items: (await this.history.getSISUnifiedSync()).map(toSisImport) }),
    columns: () => SisImportColumns,
    rowActions: () => [
      { icon: 'sl-info', label: this.texts.DETAILS, run: row => this.showDetails(row) },
    ],
  });

  private showDetails({ date, details }: SisImport): void {
    const day = date ? lightFormat(date, 'yyyy/MM/dd') : '';
    const data: ModalTableData<SisImportDetail> = {
      title: this.texts.DETAILS_TITLE,
      subtitle: `${this.texts.DETAILS_SUBTITLE} ${day}`,
      data: details,
      columnInfo: SisImportDetailColumns,
      actionInfo: { header: this.texts.FILES },
      actionIcon: 'sl-export',
    };
    this.overlays
      .open<unknown, SisImportDetail>(RtModalTableShellComponent, { data })
      .emitAction.subscribe(({ files }) => void this.history.getDownload(files));
  }
}
