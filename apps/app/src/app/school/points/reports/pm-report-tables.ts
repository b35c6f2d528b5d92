/*
 * Sets up the tables of the five points reports. Each factory joins the shared `reports` object of
 * `PmReportsService` with a report type, the matching row case, a row id and the columns, and
 * gives them to `reportTable`. The factories call `inject`, so they must run in an injection
 * context. The summary and the history lead to each other through their row actions, and the
 * history and the redemptions can also be archived.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { PointsManagerRoutes } from '#domain/points/points-manager-routes.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { PointsHistoryItem, PointsSummaryItem } from '#generated/points';
import { type RowAction, viewHistory, viewSummary } from '#ui/report/row-actions.ts';
import { PointsManagerService } from '../points-manager-service.ts';
import { POINTS_QUERY_FILTERS, PmReportsService } from './pm-reports-service.ts';
import { PointsReportColumns as Columns } from './points-report-columns.ts';

/**
 * Used by the two tables whose rows carry a date. The column key has to equal the `key` of the
 * date column.
 */
const NEWEST_FIRST = { active: ReportDateColumn.DATE, direction: 'desc' } as const;

/**
 * A summary row has no `teamId`, so it is optional here and both kinds of row fit the same link.
 */
type Recipient = Pick<PointsSummaryItem, 'issuedTo'> & Partial<Pick<PointsHistoryItem, 'teamId'>>;

/**
 * Returns a function that opens another report for the person or team in the row. The other filters
 * stay.
 */
function injectRecipientLink() {
  // Injected while the table is being created, because the returned function runs later, on a
  // click, when `inject` is no longer allowed.
  const router = inject(Router);
  // Merging keeps the other query parameters, and a null removes its own. A row with `teamId` 7
  // sets the teams to `[7]` and drops the person filter. A row without a team, or with `teamId` 0,
  // sets the person's hash and drops the team filter, so the two never narrow the report together.
  return (type: ReportType, { issuedTo, teamId }: Recipient) =>
    router.navigate([PointsManagerRoutes.ROOT, PointsManagerRoutes.REPORTS, type], {
      queryParams: {
        [POINTS_QUERY_FILTERS.issuedTo]:
          !teamId && issuedTo ? JSON.stringify([issuedTo.personHash]) : null,
        [POINTS_QUERY_FILTERS.teams]: teamId ? JSON.stringify([teamId]) : null,
      },
      queryParamsHandling: 'merge',
    });
}

export function summaryTable() {
  const { reports } = inject(PmReportsService);
  const open = injectRecipientLink();
  return reportTable(reports, {
    name: 'PmPointsSummaryDataSource',
    type: ReportType.POINTS_SUMMARY,
    rowCase: 'pointSummary',
    // The person is optional in the row, so the id can be undefined.
    idOf: ({ issuedTo }) => issuedTo?.personHash,
    columns: () => Columns.SUMMARY,
    rowActions: (): RowAction<PointsSummaryItem>[] => [
      viewHistory(reports, { navigate: row => open(ReportType.POINTS_HISTORY, row) }),
    ],
  });
}

export const teamsTable = () =>
  reportTable(inject(PmReportsService).reports, {
    name: 'PmTeamPointsDataSource',
    type: ReportType.POINTS_TEAM_SUMMARY,
    rowCase: 'pointTeamSummary',
    idOf: ({ team }) => team?.id,
    columns: () => Columns.TEAMS,
  });

export function historyTable() {
  // Fetched before the table is built, since `run` is called outside the injection context.
  const points = inject(PointsManagerService);
  const { reports } = inject(PmReportsService);
  const open = injectRecipientLink();
  const { POINTS_SUMMARY, POINTS_TEAM_SUMMARY } = ReportType;
  return reportTable(reports, {
    name: 'PmPointsHistoryDataSource',
    type: ReportType.POINTS_HISTORY,
    rowCase: 'pointHistory',
    idOf: ({ id }) => id,
    sort: NEWEST_FIRST,
    columns: () => Columns.HISTORY,
    rowActions: (): RowAction<PointsHistoryItem>[] => [
      viewSummary(reports, {
        // The target depends on the row: points of a team open the team summary, all others the
        // summary of people.
        navigate: row => open(row.teamId ? POINTS_TEAM_SUMMARY : POINTS_SUMMARY, row),
      }),
    ],
    archive: { permission: Permission.POINTS_MANAGE, run: rows => points.archivePointAction(rows) },
  });
}

export const rewardsTable = () =>
  reportTable(inject(PmReportsService).reports, {
    name: 'PmRewardsRedeemedDataSource',
    type: ReportType.POINTS_REWARDS_REDEEMED,
    rowCase: 'rewardRedeemed',
    // Contains the name, because the unique ID of a deleted reward may have been used again.
    idOf: ({ id, name }) => `${id} ${name}`,
    columns: () => Columns.REWARDS,
  });

export function redemptionsTable() {
  const points = inject(PointsManagerService);
  return reportTable(inject(PmReportsService).reports, {
    name: 'PmRedemptionHistoryDataSource',
    type: ReportType.POINTS_REDEEMED,
    rowCase: 'pointsRedeemed',
    idOf: ({ id }) => id,
    sort: NEWEST_FIRST,
    columns: () => Columns.REDEMPTIONS,
    archive: {
      permission: Permission.POINTS_MANAGE,
      // These rows are redemptions and not point actions, so they need a different call from the
      // one in the history table.
      run: rows => points.archivePointRedemption(rows),
    },
  });
}
