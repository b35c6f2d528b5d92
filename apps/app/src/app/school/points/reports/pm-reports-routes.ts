/*
 * Declares the routes of the points reports by giving `reportRoutes` one entry for each report,
 * with its type, title, table factory and filters. `fields` builds the filter controls for the
 * whole set, and the `filters` of a report name those it uses. The same keys lead to the URL
 * parameters in `POINTS_QUERY_FILTERS`, so a new filter has to be added in each of these places.
 */
import { computed, inject } from '@angular/core';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import {
  PEOPLE_FIELD,
  injectGradeField,
  injectSelectField,
  injectUserListField,
} from '#app/shared/reports/report-filter-fields.ts';
import type { ReportFilterFields } from '#app/shared/reports/report-page-config.ts';
import { reportRoutes } from '#app/shared/reports/report-routes.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import type { PointsFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { PointRewardsService } from '../point-rewards-service.ts';
import {
  historyTable,
  redemptionsTable,
  rewardsTable,
  summaryTable,
  teamsTable,
} from './pm-report-tables.ts';
import { PmReportsMessages as Messages } from './pm-reports-messages.ts';
import { POINTS_QUERY_FILTERS, PmReportsService } from './pm-reports-service.ts';

/**
 * Keys of the filter state. `as const` keeps them as literal types, so that a misspelt key does
 * not compile where the reports use it.
 */
const ABOUT_PEOPLE = ['issuedTo', 'grades', 'teams', 'userList'] as const;
const ABOUT_REWARDS = [...ABOUT_PEOPLE, 'rewards'] as const;

/**
 * The id is the value, so a renamed team or reward still matches a stored filter. `{ id: 4, name:
 * 'Blue' }` becomes `{ label: 'Blue', value: 4 }`.
 */
const toOption = ({ id, name }: { id: number; name: string }) => ({ label: name, value: id });

/**
 * Everything is injected at the start, in the injection context. The loaders of the two selects
 * may run later and therefore use the services already held here.
 */
function fields() {
  const lists = inject(MembershipListService);
  const catalogue = inject(PointRewardsService);
  const grades = injectGradeField();
  const teams = injectSelectField(Messages.FORM_LABEL_TEAMS, async () =>
    (await lists.getMembershipListByType([MembershipListType.SCHOOL_TEAM])).map(toOption),
  );
  const rewards = injectSelectField(Messages.FORM_LABEL_REWARDS, async () =>
    (await catalogue.fetchRewardTypes()).map(toOption),
  );
  const userList = injectUserListField();
  // Computed, so that the fields are built again when the grades, teams or rewards change. The
  // user list field is not called but spread in as it is.
  return computed<ReportFilterFields<PointsFilterState>>(() => ({
    issuedTo: { ...PEOPLE_FIELD, label: Messages.FORM_LABEL_PEOPLE },
    grades: grades(),
    teams: teams(),
    ...userList,
    rewards: rewards(),
  }));
}

export default reportRoutes({
  managerType: 'points',
  // A function, because this module is evaluated outside an injection context, where `inject`
  // would throw.
  service: () => inject(PmReportsService).reports,
  fields,
  urlFilters: POINTS_QUERY_FILTERS,
  reports: [
    {
      type: ReportType.POINTS_SUMMARY,
      label: Messages.REPORT_TITLE_POINTS_SUMMARY,
      table: summaryTable,
      filters: ABOUT_PEOPLE,
    },
    {
      type: ReportType.POINTS_TEAM_SUMMARY,
      label: Messages.REPORT_TITLE_TEAM_POINTS,
      table: teamsTable,
      filters: ['teams'],
    },
    {
      type: ReportType.POINTS_HISTORY,
      label: Messages.REPORT_TITLE_POINTS_HISTORY,
      table: historyTable,
      filters: ABOUT_PEOPLE,
    },
    {
      type: ReportType.POINTS_REWARDS_REDEEMED,
      label: Messages.REPORT_TITLE_REWARDS_REDEEMED,
      table: rewardsTable,
      filters: ABOUT_REWARDS,
    },
    {
      type: ReportType.POINTS_REDEEMED,
      label: Messages.REPORT_TITLE_REDEMPTION_HISTORY,
      table: redemptionsTable,
      filters: ABOUT_REWARDS,
    },
  ],
});
