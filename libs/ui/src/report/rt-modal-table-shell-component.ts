import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '../overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '../overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '../overlay/sl-overlay-primary-component.ts';
import type { ColumnInfo } from './column-info.ts';
import { createReportTable } from './create-report-table.ts';
import { ModalTableMessages } from './report-messages.ts';
import { SlReportTableComponent } from './sl-report-table-component.ts';

export interface ModalTableData<T> {
  readonly data: readonly T[];
  readonly columnInfo: readonly ColumnInfo<T>[];
  readonly title?: string;
  readonly subtitle?: string;
  /** Adds a button to each row. The overlay stays open and reports the row through `emitAction`. */
  readonly actionInfo: Pick<ColumnInfo<T>, 'header'>;
  readonly actionIcon: string;
}

/** A table in an overlay. Its rows are all in memory. */
@Component({
  selector: 'sl-rt-modal-table-shell',
  imports: [SlBtnComponent, SlOverlayPrimaryComponent, SlReportTableComponent],
  template: `
    <sl-overlay-primary [overlayTitle]="data.title ?? messages.TITLE">
      @if (data.subtitle) {
        <p>{{ data.subtitle }}</p>
      }
      <sl-report-table
        disableMaxHeight
        [dataSourceService]="table"
        [showPaginator]="false"
        [sortable]="false"
      />
      <ng-template #overlayFooter>
        <sl-btn class="close" variant="outlined" (pressed)="close()">{{ messages.CLOSE }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    p {
      margin-bottom: 1rem;
      color: var(--sl-text-muted);
    }
    .close {
      margin-left: auto;
    }
  `,
})
export class RtModalTableShellComponent<T> {
  private readonly overlay = inject<ModalOverlayRef<unknown, T>>(ModalOverlayRef);
  protected readonly data = inject<ModalTableData<T>>(MODAL_OVERLAY_DATA);
  protected readonly messages = ModalTableMessages;

  protected readonly table = createReportTable<T>({
    idOf: row => this.data.data.indexOf(row),
    fetch: () => Promise.resolve({ items: this.data.data }),
    columns: () => this.data.columnInfo,
    rowActions: () => [
      {
        icon: this.data.actionIcon,
        label: this.data.actionInfo.header,
        run: row => this.overlay.emitAction.next(row),
      },
    ],
  });

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
