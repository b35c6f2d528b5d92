/*
 * Declares the routes of the flex time reports and the filters they offer. The reports share one
 * service and one set of fields; the unregistered report narrows the fields to a few and brings
 * its own component, while the others only name a table. The period options depend on the selected
 * days: a change of the dates reloads the periods, and the fields follow through signals.
 */
import { computed, inject, resource } from '@angular/core';
import { PEOPLE_FIELD } from '#app/shared/reports/report-filter-fields.ts';
import type { ReportFilterFields } from '#app/shared/reports/report-page-config.ts';
import { reportRoutes } from '#app/shared/reports/report-routes.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { withDeletedOptions } from '#ui/select/with-deleted-options.ts';
import { FlexTimePeriodsService } from '../flex-time-periods-service.ts';
import { injectFlexFields } from './flex-filters.ts';
import { FLEX_QUERY_FILTERS } from './flex-report-query.ts';
import {
  activitiesTable,
  registrationsTable,
  staffTable,
  studentsTable,
} from './flex-report-tables.ts';
import {
  FtmReportTitles as Titles,
  FtmReportsFilterMessages as Messages,
} from './ftm-reports-messages.ts';
import { type FlexReportFilter, FtmReportsService } from './ftm-reports-service.ts';

/**
 * Calls inject and creates a resource, so it has to run in an injection context. The route
 * configuration passes the function itself and not its result.
 */
function fields() {
  const { filter } = inject(FtmReportsService).reports;
  const periodsService = inject(FlexTimePeriodsService);
  const shared = injectFlexFields();
  // Builds a new object on each change of the filter, so the deep comparison is needed. Without
  // it, ticking a period or a status would count as a new range and load the periods again.
  const range = computed(() => ({ start: filter().startDate, end: filter().endDate }), {
    equal: isDeepEqual,
  });
  /** The periods of the selected days. */
  const periods = resource({
    params: range,
    // Runs again for each new range, with the start and end as they were when the load began.
    loader: ({ params: { start, end } }) => periodsService.fetchAllMinimal(start, end),
  });
  /** The selected periods stay when the dates change. */
  const periodOptions = computed(() => {
    // There are no options while the periods load or if loading failed. The check must come first,
    // because reading the value of a failed resource throws.
    if (!periods.hasValue()) return [];
    const options = periodsService.formatPeriodsOptions(periods.value());
    return withDeletedOptions(options, filter().periods, Messages.OTHER_DATES);
  });
  // Both people filters allow several persons and differ only in their label.
  const people = { ...PEOPLE_FIELD, multiple: true };

  return computed<ReportFilterFields<FlexReportFilter>>(() => {
    // The activities are taken out so that they come right after the periods. The remaining shared
    // fields follow the people filters.
    const { activities, ...others } = shared();
    return {
      periods: { type: 'multi-select', label: Messages.SELECT_PERIOD, options: periodOptions() },
      activities,
      registrant: { ...people, label: Messages.SELECT_REGISTRANT },
      registerer: { ...people, label: Messages.SELECT_REGISTERER },
      ...others,
    };
  });
}

/**
 * The service and the fields are given as functions because this call runs when the module loads,
 * when nothing can be injected yet.
 */
export default reportRoutes<FlexReportFilter>({
  managerType: 'flextime',
  service: () => inject(FtmReportsService).reports,
  fields,
  urlFilters: FLEX_QUERY_FILTERS,
  reports: [
    {
      type: ReportType.FLEX_PERIOD_REGISTERED,
      label: Messages.HISTORY_LABEL,
      title: Titles.HISTORY,
      table: registrationsTable,
    },
    {
      type: ReportType.FLEX_PERIOD_UNREGISTERED,
      label: Messages.UNREGISTERED_LABEL,
      title: Titles.UNREGISTERED,
      filters: ['periods', 'registrant', 'userList'],
      // An export needs a selected period: both a missing and an empty list give false.
      canExport: ({ periods }) => !!periods?.length,
      // The dynamic import loads the component's code only when this report is opened.
      loadComponent: async () =>
        (await import('./ftm-reports-unreg-component.ts')).FtmReportsUnregComponent,
    },
    {
      type: ReportType.FLEX_ACTIVITIES,
      label: Messages.ACTIVITIES_LABEL,
      title: Titles.ACTIVITIES,
      table: activitiesTable,
    },
    {
      type: ReportType.FLEX_STUDENTS,
      label: Messages.STUDENTS_LABEL,
      title: Titles.STUDENTS,
      table: studentsTable,
    },
    {
      type: ReportType.FLEX_STAFF,
      label: Messages.STAFF_LABEL,
      title: Titles.STAFF,
      table: staffTable,
    },
  ],
});
