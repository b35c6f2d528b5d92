/*
 * Sets up the hall-pass reports as routes: a summary component that is loaded on demand, and
 * tables described by table definitions. The route factory gets the service and the filter fields
 * as functions, because both call inject. The fields join the shared hall-pass filters with
 * filters for status and for the reason of a refusal. Some of their options are constants made
 * from enums, others are loaded through services.
 */
import { computed, inject } from '@angular/core';
import type { ReportFilterFields } from '#app/shared/reports/report-page-config.ts';
import { injectSelectField } from '#app/shared/reports/report-filter-fields.ts';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import { reportRoutes } from '#app/shared/reports/report-routes.ts';
import { HallPassErrorType, hallPassErrorLabel } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import type { HallPassFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { HallPassService } from '../hall-pass-service.ts';
import { CREATED_BY, injectHallPassFields, toOption } from './hall-pass-filters.ts';
import {
  historyTable,
  overdueTable,
  staffTable,
  studentsTable,
  typesTable,
} from './hpm-report-tables.ts';
import { HpmReportsMessages as Messages } from './hpm-reports-messages.ts';
import { HpmReportsService } from './hpm-reports-service.ts';

const STATUSES = Object.values(HallPassStatus)
  // Reports show an approved pass as scheduled, active, overdue or ended.
  .filter(status => status !== HallPassStatus.APPROVED)
  .map(value => ({ label: value, value }));
/**
 * GONE is not offered as a choice. The option carries the enum value, and only its label is made
 * for reading.
 */
const REFUSALS = Object.values(HallPassErrorType)
  .filter(value => value !== HallPassErrorType.GONE)
  .map(value => ({ label: hallPassErrorLabel(value), value }));

function fields() {
  // The inject calls run here, once, and not inside the computed below, whose function may run
  // later without an injection context.
  const shared = injectHallPassFields();
  const [hallPasses, lists] = [inject(HallPassService), inject(MembershipListService)];
  const groups = injectSelectField(Messages.SELECT_LABEL_NO_PARTY, async () =>
    (await lists.getMembershipListByType([MembershipListType.NO_PARTY])).map(toOption),
  );
  const blackouts = injectSelectField(Messages.SELECT_LABEL_BLACKOUT, async () =>
    (await hallPasses.getBlackOutWindows()).map(toOption),
  );
  // A key written below replaces the same key from shared(), because the spread comes first.
  return computed<ReportFilterFields<HallPassFilterState>>(() => ({
    ...shared(),
    status: { type: 'multi-select', label: Messages.SELECT_LABEL_STATUS, options: STATUSES },
    deniedBy: {
      type: 'multi-select',
      label: Messages.SELECT_LABEL_DENIED_BY,
      options: REFUSALS,
    },
    deniedByNoParty: groups(),
    deniedByBlackout: blackouts(),
  }));
}

/**
 * The map at the end gives each report the same toggle, so a new entry in the list gets it too.
 */
export default reportRoutes({
  managerType: 'hall_pass',
  // A function, because inject would throw while this module is being evaluated.
  service: () => inject(HpmReportsService).reports,
  fields,
  urlFilters: { status: 'status' },
  reports: [
    {
      type: ReportType.HALL_PASS_SUMMARY,
      label: Messages.REPORT_SUMMARY,
      loadComponent: async () =>
        (await import('./hpm-reports-summary-component.ts')).HpmReportsSummaryComponent,
    },
    { type: ReportType.HALL_PASS_HISTORY, label: Messages.REPORT_HISTORY, table: historyTable },
    { type: ReportType.HALL_PASS_STUDENT, label: Messages.REPORT_USERS, table: studentsTable },
    { type: ReportType.HALL_PASS_STAFF, label: Messages.REPORT_CREATORS, table: staffTable },
    { type: ReportType.HALL_PASS_TYPES, label: Messages.REPORT_TYPES, table: typesTable },
    { type: ReportType.HALL_PASS_OVERDUE, label: Messages.REPORT_LATE, table: overdueTable },
  ].map(report => ({ ...report, toggle: CREATED_BY })),
});
