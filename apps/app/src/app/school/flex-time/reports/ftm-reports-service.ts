import { Service } from '@angular/core';
import { createReportService } from '#app/shared/reports';
import { type FlexFilterState, ReportType, toFlexReportFiltersProto } from '#domain/report';

export type FlexReportFilter = FlexFilterState;

/** The filter and the calls of the flex time reports. */
@Service()
export class FtmReportsService {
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
}
