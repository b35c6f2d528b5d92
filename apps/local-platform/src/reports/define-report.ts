import type { MessageInitShape } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import type { ReportType } from '#domain/report/report-type.ts';
import type { Permission } from '#domain/role/permission.ts';
import type { GetReportInfoSchema, GetReportRequest } from '#generated/stats_report';
import type { Person, School } from '../school.ts';
import type { ReportColumnSpec } from './report-columns.ts';

type FiltersField = Extract<keyof GetReportRequest, `${string}Filters`>;

/** The caller of a report, and the parameters for its rows. */
export interface ReportContext<Filters> {
  readonly school: School;
  readonly caller: Person;
  readonly filters: Filters;
  /**
   * What a scheduled run covers. Scheduling has its own permission, so the caller may not have those
   * of the report.
   */
  readonly run?: ReportRun | undefined;
}

/** The extent of a scheduled run. It replaces the whole days in the filter. */
export interface ReportRun {
  readonly start: Date;
  /** The run doesn't include this time, with which the next one may begin. */
  readonly end: Date;
  /** Whether the report also covers this day between the start and the end. */
  readonly includesDay?: (day: Date) => boolean;
  /** The schools of a district whose people it shows. Undefined for the whole Sorla. */
  readonly schools: readonly string[] | undefined;
}

export interface Report<Field extends FiltersField, Row> {
  readonly type: ReportType;
  /** The field of the request with this report's filters. */
  readonly filtersField: Field;
  /** The caller needs one of these permissions. If it is a function, it must return true. */
  readonly permissions: readonly Permission[] | ((school: School, caller: Person) => boolean);
  /**
   * Returns all matching rows in their default order. Rows should be cheap to create, because only
   * one page of them is converted to messages.
   */
  readonly rows: (context: ReportContext<NonNullable<GetReportRequest[Field]>>) => readonly Row[];
  /** Converts a row to its message. */
  readonly toInfo: (
    row: Row,
    school: School,
  ) => NonNullable<MessageInitShape<typeof GetReportInfoSchema>['info']>;
  /** The columns for sorting and for exports. */
  readonly columns: readonly ReportColumnSpec<Row>[];
}

export type AnyReport = Report<FiltersField, unknown>;

const reports = new Map<string, AnyReport>();

/**
 * Registers a report. Call it at the top level of a file. Paging, sorting and exports work without
 * further code.
 */
export function defineReport<Field extends FiltersField, Row>(report: Report<Field, Row>): void {
  if (reports.has(report.type)) throw new Error(`The report ${report.type} is defined twice`);
  reports.set(report.type, report as unknown as AnyReport);
}

export function findReport(type: string): AnyReport {
  const report = reports.get(type);
  if (!report) throw new ConnectError(`There is no report "${type}"`, Code.InvalidArgument);
  return report;
}
