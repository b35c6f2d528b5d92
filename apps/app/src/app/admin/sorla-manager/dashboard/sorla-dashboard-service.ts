/*
 * Supplies the dashboard table with its rows, columns and actions. The list loads the Sorlas,
 * turns them into rows, filters them with a test built from the shared filters and sorts them by
 * the value of a column. The displayed columns and the filters are signals of two other services,
 * so the table and the export follow the same choices. The editors open from here as well, and
 * closing the one for a Sorla can reload the list.
 */
import { Service, type TemplateRef, computed, inject, signal } from '@angular/core';
import { format } from 'date-fns';
import { exportXlsx } from '#platform/file/export-xlsx.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { createListTable } from '../create-list-table.ts';
import { SorlaOpenerService } from '../sorla-opener-service.ts';
import type { DashboardColumn } from './dashboard-column.ts';
import { NAME_COLUMN } from './dashboard-columns.ts';
import { rowTestOf } from './dashboard-filters.ts';
import { type DashboardRow, toDashboardRow } from './dashboard-row.ts';
import { SorlaDashboardColumnsService } from './sorla-dashboard-columns-service.ts';
import { SorlaDashboardFiltersService } from './sorla-dashboard-filters-service.ts';
import { SorlaDashboardTableMessages } from './sorla-dashboard-messages.ts';
import { toColumnInfo } from './to-column-info.ts';

/** The rows of the dashboard page and their actions. */
@Service({ autoProvided: false })
export class SorlaDashboardService {
  private readonly columns = inject(SorlaDashboardColumnsService).displayedColumns;
  private readonly filters = inject(SorlaDashboardFiltersService).filters;
  private readonly opener = inject(SorlaOpenerService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly sorlaService = inject(SorlaService);

  /** Renders the name as a button, for users who may edit the Sorla. */
  readonly nameTemplate = signal<TemplateRef<unknown> | undefined>(undefined);

  readonly list = createListTable<DashboardRow>({
    load: async () => (await this.sorlaService.getSorlaDashboard()).map(toDashboardRow),
    test: computed(() => rowTestOf(this.filters())),
    idOf: ({ hash }) => hash,
    sort: { active: NAME_COLUMN.id, direction: 'asc' },
    // The sort can name a column that is not displayed at the moment. The rows are then sorted by
    // name instead of failing on a missing column.
    sortValueOf: key => (this.columns().find(({ id }) => id === key) ?? NAME_COLUMN).value,
    columns: () => {
      // The template is read on each call and not when the list is created, because it stays
      // undefined until the table component has set it.
      const template = this.nameTemplate();
      return this.columns().map(column => ({
        ...toColumnInfo(column),
        ...(column === NAME_COLUMN && template && { template }),
      }));
    },
    rowActions: () => [
      {
        icon: 'forward',
        label: SorlaDashboardTableMessages.COLUMN_LABEL_GO,
        // A row can lack a hash, and then there is nothing to open.
        isDisabled: ({ hash }) => !hash,
        run: ({ hash }) => this.opener.open(hash),
      },
    ],
  });

  /** Without a hash, the editor creates a Sorla. */
  async openSorlaEditModal(hash?: string): Promise<void> {
    // The editor is loaded when it is first needed, which keeps its code out of the dashboard's
    // own bundle.
    const { SorlaFormComponent } = await import('../sorla-form/sorla-form-component.ts');
    this.overlays.open(SorlaFormComponent, { data: { hash } }).afterClosed.subscribe(({ type }) => {
      // The editor saves modules and the SMS quota at once, so reload the list however it was
      // closed.
      if (hash || type === ModalOverlayActionType.CREATE) this.list.refresh();
    });
  }

  async openSorlaPartnerEditModal(): Promise<void> {
    const { PartnerFormComponent } = await import('../sorla-form/partner-form-component.ts');
    this.overlays.open(PartnerFormComponent);
  }

  /** Exports the filtered rows of all pages, with the visible columns. */
  export(): Promise<void> {
    // Headers and cells come from this one reading of the columns, so their order and number
    // match.
    const columns = this.columns();
    const lines = this.list.filtered().map(row => columns.map(column => toCell(column, row)));
    return exportXlsx(
      columns.map(({ label }) => label),
      lines,
      'sorlas.xlsx',
    );
  }
}

/**
 * A date becomes text such as 2024-03-05, in local time. Only null and undefined become an empty
 * cell, so 0 and false are exported as they are.
 */
function toCell(column: DashboardColumn, row: DashboardRow) {
  const value = column.value(row);
  return value instanceof Date ? format(value, 'yyyy-MM-dd') : (value ?? '');
}
