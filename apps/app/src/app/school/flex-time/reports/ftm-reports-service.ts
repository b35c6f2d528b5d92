import { Service, inject } from '@angular/core';
import { CacheService } from '#app/core/cache';
import { createReportService } from '#app/shared/reports';
import { type FlexFilterState, ReportType, toFlexReportFiltersProto } from '#domain/report';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { grpcClient } from '#wire/client';
import { forgetRegistrations } from '../shared/forget-registrations.ts';

export type FlexReportFilter = FlexFilterState;

/** The filter and the calls of the flex time reports. */
@Service()
export class FtmReportsService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(FlexTimeManager);

  readonly reports = createReportService<FlexReportFilter>({
    toRequest: (filter, limit, offset, type) => ({
      // "Unregistered" is told for one period at a time.
      flexFilters: toFlexReportFiltersProto(
        filter,
        limit,
        offset,
        type === ReportType.FLEX_PERIOD_UNREGISTERED,
      ),
    }),
  });

  async archiveFlexRegistration(rows: readonly { readonly id: number }[]): Promise<void> {
    await this.client.archiveFlexTimeRegistration({ ids: rows.map(({ id }) => id) });
    forgetRegistrations(this.cache);
  }
}
