/*
 * Connects the flex time reports to the backend. The shared report service holds the filter and
 * asks toRequest for the message of each page; the report type decides whether the filter is
 * converted for a single period. Archiving goes through a separate call and then drops cached
 * registrations.
 */
import { Service, inject } from '@angular/core';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { createReportService } from '#app/shared/reports/create-report-service.ts';
import type { FlexFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { toFlexReportFiltersProto } from '#domain/report/report-filter-mappers.ts';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { forgetRegistrations } from '../shared/forget-registrations.ts';

export type FlexReportFilter = FlexFilterState;

/** The filter and the calls of the flex time reports. */
@Service()
export class FtmReportsService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(FlexTimeManager);

  /**
   * The tables, the routes and the row actions read this same object, so a changed filter reaches
   * all of them.
   */
  readonly reports = createReportService<FlexReportFilter>({
    toRequest: (filter, limit, offset, type) => ({
      // The report of unregistered students needs exactly one period.
      flexFilters: toFlexReportFiltersProto(
        filter,
        limit,
        offset,
        type === ReportType.FLEX_PERIOD_UNREGISTERED,
      ),
    }),
  });

  /**
   * Needs only the IDs, so rows of any report with a numeric ID fit.
   */
  async archiveFlexRegistration(rows: readonly { readonly id: number }[]): Promise<void> {
    await this.client.archiveFlexTimeRegistration({ ids: rows.map(({ id }) => id) });
    // Runs only after the backend has accepted the call. If it fails, the error goes to the caller
    // and the cache stays as it was.
    forgetRegistrations(this.cache);
  }
}
