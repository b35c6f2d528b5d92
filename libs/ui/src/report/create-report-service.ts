import type { MessageInitShape } from '@bufbuild/protobuf';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import type { GetReportInfo, GetReportRequestSchema } from '#generated/stats_report';
import { grpcClient } from '#wire/client';
import { saveExport } from '#wire/export';
import type { ReportQuery } from './create-report-table.ts';

type ReportRequest = Omit<MessageInitShape<typeof GetReportRequestSchema>, '$typeName'>;

/**
 * The reports of one feature. `toRequest` puts the feature's present filter into the message that its
 * reports take, with the limit and the offset; an export has neither.
 */
export function createReportService(
  toRequest: (page: Pick<ReportQuery, 'limit' | 'offset'>) => ReportRequest,
) {
  const client = grpcClient(StatsReportManager);
  return {
    /** One page of a report. `pageToken` counts the rows of all pages. */
    async getReport(
      reportType: string,
      { offset, limit, sort }: ReportQuery,
    ): Promise<{ infos: GetReportInfo['info'][]; pageToken: number }> {
      const request = { ...toRequest({ offset, limit }), reportType };
      const { info, pageToken } = await client.getReport({
        ...request,
        ...(sort && { sortBy: { column: sort.active, direction: sort.direction } }),
      });
      return { infos: info.map(row => row.info), pageToken };
    },

    /** Downloads the whole report. It ends once the file is saved. */
    exportReport(reportType: string): Promise<void> {
      return saveExport(client.exportReport({ ...toRequest({ offset: 0, limit: 0 }), reportType }));
    },
  };
}
