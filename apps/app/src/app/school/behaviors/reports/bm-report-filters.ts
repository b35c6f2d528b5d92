import type { PbisFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';

const SHARED = ['startDate', 'endDate', 'issuedTo', 'issuedBy', 'grades', 'userList'] as const;
type OwnFilter = Exclude<keyof PbisFilterState, (typeof SHARED)[number]>;

const OWN_FILTERS: Partial<Record<ReportType, readonly OwnFilter[]>> = {
  [ReportType.PBIS_CONS_HISTORY]: [
    'consTypes',
    'consStatus',
    'consequenceCategory',
    'consCatTypes',
    'autoGroup',
    'consID',
  ],
  [ReportType.PBIS_CONS_TYPES]: ['consTypes'],
  [ReportType.PBIS_CONS_OVERDUE]: ['consTypes'],
  [ReportType.PBIS_AUTOMATION_COUNT]: ['automationTypes'],
};

/** Returns the filters of a report, except those for people, grades and user lists. */
export const ownFiltersOf = (type: ReportType): readonly OwnFilter[] =>
  OWN_FILTERS[type] ?? ['types'];

/**
 * The reports share one filter, but the backend applies every field that it receives. Keep only
 * those of this report.
 */
export function filterFor(type: ReportType, filter: PbisFilterState): PbisFilterState {
  const keys: readonly string[] = [...SHARED, ...ownFiltersOf(type)];
  return Object.fromEntries(Object.entries(filter).filter(([key]) => keys.includes(key)));
}
