import type { Signal } from '@angular/core';
import { type ReportTableOptions, createReportTable } from '#ui/report';

/** A table of rows that are all in memory, of which it shows a page at a time. */
export const createPagedTable = <T>(
  rows: Signal<readonly T[]>,
  options: Omit<ReportTableOptions<T>, 'fetch' | 'revision'>,
) =>
  createReportTable<T>({
    ...options,
    revision: rows,
    fetch: ({ offset, limit }) =>
      Promise.resolve({ items: rows().slice(offset, offset + limit), pageToken: rows().length }),
  });
