import { Service, inject } from '@angular/core';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { createReportService } from '#app/shared/reports/create-report-service.ts';
import { HallPassCreatedBy, type HallPassFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { toHallPassReportFiltersProto } from '#domain/report/report-filter-mappers.ts';
import type { EditableHallPass } from '#generated/hall_pass';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import type { HpsPerson, HpsPersonExpired, HpsSummary } from '#generated/stats_report';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** The filter and the calls of the hall-pass reports. Other pages set the filter before opening one. */
@Service()
export class HpmReportsService {
  private readonly client = grpcClient(HallPassManager);

  readonly reports = createReportService<HallPassFilterState>({
    initialFilter: () => ({ createdBy: HallPassCreatedBy.ALL }),
    nonArrayKeys: ['createdBy'],
    fieldsToReset: { issuedTo: ['issuedBy'], issuedBy: ['issuedTo'] },
    convertTableData: value => {
      const row = value as HpsSummary | HpsPerson | HpsPersonExpired;
      return 'typeId' in row ? row.typeId : row.info;
    },
    toRequest: (filter, limit, offset) => ({
      hallPassFilters: toHallPassReportFiltersProto(filter, limit, offset),
    }),
  });

  /** Also returns inactive types, because past passes may have one. */
  readonly getHallPassTypes = inject(CacheService).create(
    CacheKey.HALL_PASS_TYPES_WITH_INACTIVE,
    async () => (await this.client.getSorlaHallPassTypes({})).hallPassType,
  ).get;

  /** Exports all passes of these days, regardless of the filter on the report pages. */
  exportHistory(startDate: Date, endDate: Date): Promise<boolean> {
    return this.reports.exportReport(ReportType.HALL_PASS_HISTORY, { startDate, endDate });
  }

  async archiveHallPass(rows: readonly EditableHallPass[]): Promise<void> {
    await this.client.archiveHallPass({ ids: rows.map(({ hallPass }) => hallPass!.id) });
  }
}
