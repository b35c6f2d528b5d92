import { effect, untracked } from '@angular/core';
import type { ReportTable } from '#ui/report/create-report-table.ts';
import { createSelection } from '#ui/selection/create-selection.ts';

/**
 * The selected rows of a report table. The selection resets with the filter, the order and the
 * page.
 */
export function injectRowSelection<Row>(table: ReportTable<Row>) {
  const selection = createSelection(table.rows, table.idOf);
  effect(() => {
    if (table.tableLoading()) untracked(selection.clearSelection);
  });
  return selection;
}
