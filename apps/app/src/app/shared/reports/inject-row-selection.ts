import { effect, untracked } from '@angular/core';
import type { ReportTable } from '#ui/report/create-report-table.ts';
import { createSelection } from '#ui/selection/create-selection.ts';

/** A selection belongs to the filter, order and page on which it was made. */
export function injectRowSelection<Row>(table: ReportTable<Row>) {
  const selection = createSelection(table.rows, table.idOf);
  effect(() => {
    if (table.tableLoading()) untracked(selection.clearSelection);
  });
  return selection;
}
