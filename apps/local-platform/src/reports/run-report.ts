import { Code, ConnectError } from '@connectrpc/connect';
import { formatReportDay } from '#domain/report/report-date-range.ts';
import type { GetReportRequest } from '#generated/stats_report';
import { clock } from '../clock.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { type ReportRun, findReport } from './define-report.ts';
import { sortRows, toTable } from './report-columns.ts';

/** Whether the person has the report's own permissions. */
export function mayReadReport(school: School, person: Person, reportType: string): boolean {
  const { permissions } = findReport(reportType);
  return typeof permissions === 'function'
    ? permissions(school, person)
    : hasPermission(school, person, ...permissions);
}

/**
 * Returns all rows that match the request, in the requested order. Throws if the caller may not
 * read the report.
 */
function runReport(school: School, caller: Person, request: GetReportRequest, run?: ReportRun) {
  const report = findReport(request.reportType);
  if (!run && !mayReadReport(school, caller, report.type)) {
    throw new ConnectError('You may not read this report', Code.PermissionDenied);
  }
  const filters = request[report.filtersField];
  if (!filters) throw new ConnectError(`${report.filtersField} is missing`, Code.InvalidArgument);

  const rows = report.rows({ school, caller, filters, run });
  if (!request.sortBy) return { report, filters, rows };
  const { column: key, direction } = request.sortBy;
  const column = report.columns.find(one => one.key === key);
  if (!column) throw new ConnectError(`There is no column "${key}"`, Code.InvalidArgument);
  return { report, filters, rows: sortRows(rows, column, direction) };
}

/** `pageToken` is the number of rows on all pages. */
export function reportPage(school: School, caller: Person, request: GetReportRequest) {
  const { report, filters, rows } = runReport(school, caller, request);
  const { offset, limit } = filters;
  const page = rows.slice(offset, limit ? offset + limit : undefined);
  return { info: page.map(row => ({ info: report.toInfo(row, school) })), pageToken: rows.length };
}

/**
 * Returns the whole report as the content of a file, for an export or for a scheduled run.
 */
export function reportFile(
  school: School,
  caller: Person,
  request: GetReportRequest,
  run?: ReportRun,
) {
  const { report, rows } = runReport(school, caller, request, run);
  return {
    type: report.type,
    /** The file's name without its extension. */
    name: `${report.type}_${formatReportDay(run?.end ?? clock.now())}`,
    table: toTable(rows, report.columns),
  };
}

export type ReportFile = ReturnType<typeof reportFile>;
