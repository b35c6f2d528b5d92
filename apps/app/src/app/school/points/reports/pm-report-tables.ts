import { inject } from '@angular/core';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { PointsManagerRoutes } from '#domain/points/points-manager-routes.ts';
import type { PointsFilterState } from '#domain/report/report-filters.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { PointsHistoryItem, PointsSummaryItem } from '#generated/points';
import { type RowAction, viewHistory, viewSummary } from '#ui/report/row-actions.ts';
import { PointsManagerService } from '../points-manager-service.ts';
import { PmReportsService } from './pm-reports-service.ts';
import { PointsReportColumns as Columns } from './points-report-columns.ts';

const NEWEST_FIRST = { active: ReportDateColumn.DATE, direction: 'desc' } as const;

const to = (type: ReportType, filter: keyof PointsFilterState) => ({
  filter,
  url: `/${PointsManagerRoutes.ROOT}/${PointsManagerRoutes.REPORTS}/${type}`,
});

/** Opens the summary of whoever received the row's points, a person or a team. */
function viewRecipientSummary(): RowAction<PointsHistoryItem> {
  const { reports } = inject(PmReportsService);
  const ofPerson: RowAction<PointsHistoryItem> = viewSummary(
    reports,
    to(ReportType.POINTS_SUMMARY, 'issuedTo'),
  );
  const ofTeam: RowAction<PointsHistoryItem> = viewSummary(
    reports,
    to(ReportType.POINTS_TEAM_SUMMARY, 'teams'),
  );
  return { ...ofPerson, run: (row, table) => (row.teamId ? ofTeam : ofPerson).run(row, table) };
}

export function summaryTable() {
  const { reports } = inject(PmReportsService);
  return reportTable(reports, {
    name: 'PmPointsSummaryDataSource',
    type: ReportType.POINTS_SUMMARY,
    rowCase: 'pointSummary',
    idOf: ({ issuedTo }) => issuedTo!.personHash,
    columns: () => Columns.SUMMARY,
    rowActions: (): RowAction<PointsSummaryItem>[] => [
      viewHistory(reports, to(ReportType.POINTS_HISTORY, 'issuedTo')),
    ],
  });
}

export const teamsTable = () =>
  reportTable(inject(PmReportsService).reports, {
    name: 'PmTeamPointsDataSource',
    type: ReportType.POINTS_TEAM_SUMMARY,
    rowCase: 'pointTeamSummary',
    idOf: ({ team }) => team!.id,
    columns: () => Columns.TEAMS,
  });

export function historyTable() {
  const points = inject(PointsManagerService);
  return reportTable(inject(PmReportsService).reports, {
    name: 'PmPointsHistoryDataSource',
    type: ReportType.POINTS_HISTORY,
    rowCase: 'pointHistory',
    idOf: ({ id }) => id,
    sort: NEWEST_FIRST,
    columns: () => Columns.HISTORY,
    rowActions: () => [viewRecipientSummary()],
    archive: { permission: Permission.POINTS_MANAGE, run: rows => points.archivePointAction(rows) },
  });
}

export const rewardsTable = () =>
  reportTable(inject(PmReportsService).reports, {
    name: 'PmRewardsRedeemedDataSource',
    type: ReportType.POINTS_REWARDS_REDEEMED,
    rowCase: 'rewardRedeemed',
    // A deleted reward's unique ID may have been given to another.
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
      run: rows => points.archivePointRedemption(rows),
    },
  });
}
