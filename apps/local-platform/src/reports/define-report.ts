import type { MessageInitShape } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import type { ReportType } from '#domain/report/report-type.ts';
import type { Permission } from '#domain/role/permission.ts';
import type { GetReportInfoSchema, GetReportRequest } from '#generated/stats_report';
import type { Person, School } from '../school.ts';
import type { ReportColumnSpec } from './report-columns.ts';

type FiltersField = Extract<keyof GetReportRequest, `${string}Filters`>;

/** Who asks for a report, and for which rows. */
export interface ReportContext<Filters> {
  readonly school: School;
  readonly caller: Person;
  readonly filters: Filters;
  /**
   * The exact time that a scheduled run covers, in place of the filter's whole days. Scheduling has a right of
   * its own, so the caller may lack those of the report.
   */
  readonly window?: { readonly start: Date; readonly end: Date } | undefined;
}

export interface Report<Field extends FiltersField, Row> {
  readonly type: ReportType;
  /** The field of the request that holds this report's filters. */
  readonly filtersField: Field;
  /** The caller needs one of these permissions, or must pass the test. */
  readonly permissions: readonly Permission[] | ((school: School, caller: Person) => boolean);
  /** All matching rows in their default order. Keep them cheap: only one page becomes messages. */
  readonly rows: (context: ReportContext<NonNullable<GetReportRequest[Field]>>) => readonly Row[];
  /** The row case and its message. */
  readonly toInfo: (
    row: Row,
    school: School,
  ) => NonNullable<MessageInitShape<typeof GetReportInfoSchema>['info']>;
  /** What the report sorts by and exports. */
  readonly columns: readonly ReportColumnSpec<Row>[];
}

export type AnyReport = Report<FiltersField, unknown>;

const reports = new Map<string, AnyReport>();

/** Call this at the top level of a topic's file. Paging, sorting and exports follow from the entry. */
export function defineReport<Field extends FiltersField, Row>(report: Report<Field, Row>): void {
  if (reports.has(report.type)) throw new Error(`The report ${report.type} is defined twice`);
  reports.set(report.type, report as unknown as AnyReport);
}

export function findReport(type: string): AnyReport {
  const report = reports.get(type);
  if (!report) throw new ConnectError(`There is no report "${type}"`, Code.InvalidArgument);
  return report;
}
