import type { Signal } from '@angular/core';
import { sortRows } from '../sort/sort-rows.ts';
import {
  type ReportTable,
  type ReportTableOptions,
  createReportTable,
} from './create-report-table.ts';

/** A table whose rows are all in memory. Without a `limit`, they are on one page. */
export const createLoadedTable = <T>(
  rows: Signal<readonly T[]>,
  options: Omit<ReportTableOptions<T>, 'fetch' | 'revision'>,
): ReportTable<T> =>
  createReportTable({
    limit: Number.MAX_SAFE_INTEGER,
    ...options,
    revision: rows,
    fetch: ({ offset, limit, sort }) => {
      const items = sortRows(rows(), sort).slice(offset, offset + limit);
      return Promise.resolve({ items, pageToken: rows().length });
    },
  });
