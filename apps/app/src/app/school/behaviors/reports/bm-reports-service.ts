import { Service } from '@angular/core';
import type { PbisFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { toPbisReportFiltersProto } from '#domain/report/report-filter-mappers.ts';
import type {
  ConsequencePerson,
  ConsequenceSummary,
  PbisAutomationStats,
  PbisPerson,
  PbisSummary,
} from '#generated/stats_report';
import { createReportService } from '#app/shared/reports/create-report-service.ts';
import { filterFor } from './bm-report-filters.ts';

type LinkedRow =
  PbisSummary | ConsequenceSummary | PbisPerson | ConsequencePerson | PbisAutomationStats;

/**
 * Converts the text in the form. A text that isn't an ID must find nothing instead of everything.
 */
function toConsequenceId(typed: number | string | null | undefined): number | null {
  const text = String(typed ?? '').trim();
  if (!text) return null;
  return /^[1-9]\d{0,8}$/.test(text) ? Number(text) : -1;
}

/** The form contains the number of the category as text. */
const toCategory = (chosen: number | string | null | undefined) =>
  chosen == null ? undefined : Number(chosen);

/** The filter shared by the behavior reports. Other pages set it before they open a report. */
@Service()
export class BmReportsService {
  private linkedConsequence = 0;

  readonly reports = createReportService<PbisFilterState>({
    nonArrayKeys: ['consID', 'autoGroup', 'consequenceCategory'],
    fieldsToReset: {
      issuedTo: ['issuedBy', 'consID'],
      issuedBy: ['issuedTo', 'consID'],
      consTypes: ['consID'],
    },
    convertTableData: value => {
      const row = value as LinkedRow;
      if ('typeId' in row) return row.typeId;
      return 'automationGroupId' in row ? row.person : row.info;
    },
    toRequest(shared, limit, offset, type) {
      const { startDate, endDate, ...filter } = filterFor(type, shared);
      return {
        pbisFilters: toPbisReportFiltersProto(
          {
            ...filter,
            // An overdue consequence may have been assigned at any time.
            ...(type !== ReportType.PBIS_CONS_OVERDUE && { startDate, endDate }),
            consID: toConsequenceId(filter.consID),
            consequenceCategory: toCategory(filter.consequenceCategory),
          },
          limit,
          offset,
        ),
      };
    },
  });

  /**
   * Whether a link asks for this consequence for the first time. The URL still contains its ID
   * after the user has changed the filter.
   */
  followLinkTo(consequenceId: number): boolean {
    const isNew = consequenceId !== this.linkedConsequence;
    this.linkedConsequence = consequenceId;
    return isNew;
  }
}
