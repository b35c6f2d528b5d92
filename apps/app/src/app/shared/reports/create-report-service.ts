import { computed, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { type ReportDateRange, defaultReportRange } from '#domain/report/report-date-range.ts';
import type { ReportType } from '#domain/report/report-type.ts';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import type { GetReportInfo, GetReportRequestSchema } from '#generated/stats_report';
import { type ReportFilterOptions, createReportFilter } from '#ui/report/create-report-filter.ts';
import type { ReportPage, ReportQuery } from '#ui/report/create-report-table.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExportIfAny } from '#wire/export/save-export.ts';

type ReportRequest = Omit<MessageInitShape<typeof GetReportRequestSchema>, '$typeName'>;

export type RowCase = NonNullable<GetReportInfo['info']['case']>;
export type RowOf<Case extends RowCase> = Extract<GetReportInfo['info'], { case: Case }>['value'];

interface ReportServiceOptions<F> extends Omit<ReportFilterOptions<F>, 'scope'> {
  /** The filter before the user changes anything. Its dates default to the last week. */
  readonly initialFilter?: () => F;
  /**
   * Puts the filter into the request's field for its report family. An export has no limit and
   * offset.
   */
  readonly toRequest: (filter: F, limit: number, offset: number, type: ReportType) => ReportRequest;
}

export type ReportService<F extends object> = ReturnType<typeof createReportService<F>>;

/**
 * The filter and the calls of a feature's reports. Keep it in a root service: the filter stays when
 * a page closes, and resets for another Sorla or person.
 */
export function createReportService<F extends object>(options: ReportServiceOptions<F>) {
  const { initialFilter, toRequest, nonArrayKeys = [] } = options;
  const client = grpcClient(StatsReportManager);
  const { sorlaInfo } = inject(SorlaFacade);
  const { authPersonHash } = inject(AuthInfoService);
  const today = injectToday();

  const filters = createReportFilter<F & ReportDateRange>(
    () => ({ ...defaultReportRange(today()), ...initialFilter?.() }) as F & ReportDateRange,
    {
      ...(options as ReportFilterOptions<F & ReportDateRange>),
      nonArrayKeys: ['startDate', 'endDate', ...nonArrayKeys],
      scope: computed(() => `${sorlaInfo()?.hash} ${authPersonHash()}`),
    },
  );
  const request = (
    reportType: ReportType,
    limit: number,
    offset: number,
    filter = filters.filter(),
  ) => ({
    ...toRequest(filter, limit, offset, reportType),
    reportType,
  });

  return {
    ...filters,

    /** Returns one page of a report, or the whole report without a query. */
    async getReport<Case extends RowCase>(
      type: ReportType,
      rowCase: Case,
      { offset, limit, sort }: ReportQuery = { offset: 0, limit: 0 },
      filter?: F & ReportDateRange,
    ): Promise<ReportPage<RowOf<Case>>> {
      const { info, pageToken } = await client.getReport({
        ...request(type, limit, offset, filter),
        ...(sort && { sortBy: { column: sort.active, direction: sort.direction } }),
      });
      const rows = info.filter(row => row.info.case === rowCase);
      return { items: rows.map(row => row.info.value as RowOf<Case>), pageToken };
    },

    /**
     * Resolves to whether a file was saved. The file of a long export arrives with a notification
     * instead.
     */
    exportReport(type: ReportType, filter?: F & ReportDateRange): Promise<boolean> {
      return saveExportIfAny(client.exportReport(request(type, 0, 0, filter)));
    },
  };
}
