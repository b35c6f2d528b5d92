import { endOfDay, startOfDay } from 'date-fns';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { ReportDateRange } from '#domain/report/report-date-range.ts';
import type { FilterPerson } from '#domain/report/report-filters.ts';
import type { ReportType } from '#domain/report/report-type.ts';
import type { DateTime } from '#generated/common';
import type { ReportPage } from '#ui/report/create-report-table.ts';
import type { RowCase, RowOf } from './create-report-service.ts';

interface Reports {
  getReport<Case extends RowCase>(
    type: ReportType,
    rowCase: Case,
    query: undefined,
    filter: { readonly issuedTo: readonly FilterPerson[] } & ReportDateRange,
  ): Promise<ReportPage<RowOf<Case>>>;
}

interface RowSearch<Row> {
  readonly type: ReportType;
  /** Undefined for a record without a recipient, which can be corrected nevertheless. */
  readonly person: FilterPerson | undefined;
  readonly time: DateTime | undefined;
  readonly isWanted: (row: Row) => boolean;
}

/**
 * Reads a row of a history again before it is corrected, since a colleague may have corrected it
 * meanwhile. No call reads a single record, so this looks among the person's rows of that day.
 */
export async function readRowAgain<Case extends RowCase>(
  reports: Reports,
  rowCase: Case,
  { type, person, time, isWanted }: RowSearch<RowOf<Case>>,
): Promise<RowOf<Case> | undefined> {
  if (!time) return undefined;
  const day = fromDateTime(time);
  const { items } = await reports.getReport(type, rowCase, undefined, {
    issuedTo: person ? [person] : [],
    startDate: startOfDay(day),
    endDate: endOfDay(day),
  });
  return items.find(isWanted);
}
