import { computed, inject, resource } from '@angular/core';
import {
  PEOPLE_FIELD,
  type ReportFilterFields,
  USER_LIST_FIELD,
  injectSelectField,
} from '#app/shared/reports';
import { reportRoutes } from '#app/shared/reports/components';
import { FlexCheckinStatus, ReportType } from '#domain/report';
import { FlexTimeActivitiesService } from '../shared/flex-time-activities-service.ts';
import { FlexTimePeriodsService } from '../shared/flex-time-periods-service.ts';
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

const STATUSES = Object.values(FlexCheckinStatus).map(value => ({ label: value, value }));

function fields() {
  const { filter } = inject(FtmReportsService).reports;
  const periodsService = inject(FlexTimePeriodsService);
  const activitiesService = inject(FlexTimeActivitiesService);
  const activities = injectSelectField(Messages.SELECT_ACTIVITY, async () =>
    (await activitiesService.fetchAll()).map(({ id, name }) => ({ label: name, value: id })),
  );
  /** Those of the chosen days. */
  const periods = resource({
    params: () => ({ start: filter().startDate, end: filter().endDate }),
    loader: ({ params: { start, end } }) => periodsService.fetchAllMinimal(start, end),
  });
  const periodOptions = computed(() =>
    periodsService.formatPeriodsOptions(periods.hasValue() ? periods.value() : []),
  );
  const people = { ...PEOPLE_FIELD, multiple: true };

  return computed<ReportFilterFields<FlexReportFilter>>(() => ({
    periods: { type: 'multi-select', label: Messages.SELECT_PERIOD, options: periodOptions() },
    activities: activities(),
    registrant: { ...people, label: Messages.SELECT_REGISTRANT },
    registerer: { ...people, label: Messages.SELECT_REGISTERER },
    checkinStatuses: {
      type: 'multi-select',
      label: Messages.SELECT_CHECKIN_STATUS,
      options: STATUSES,
    },
    userList: USER_LIST_FIELD,
  }));
}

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
