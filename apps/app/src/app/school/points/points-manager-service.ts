import { Service, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { PointsManagerRoutes } from '#domain/points/points-manager-routes.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { toPointsHistoryType } from '#domain/points/points-history-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { PointsHistoryItem, Team } from '#generated/points';
import { PointsManager } from '#generated/services/points_manager';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExport } from '#wire/export/save-export.ts';
import type { LeaderboardTimeFilter, LeaderboardType } from './leaderboard/leaderboard-filters.ts';

/**
 * Restarted when this device adds, removes, archives or resets points, and when its user receives
 * some. Use it with `refreshOn`.
 */
export const POINTS_CHANGED = 'PointsChanged';

export type PointsAction = 'ADD' | 'REMOVE';
export type PointsRecipient = 'TEAM' | 'PEOPLE';

const periodFilter = (period: LeaderboardTimeFilter) => ({ case: period, value: true });

/** Reads and changes points. Failed calls reject. */
@Service()
export class PointsManagerService {
  private readonly client = grpcClient(PointsManager);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);
  private readonly streams = inject(StreamManager);
  private pending: { action?: PointsAction; recipient?: PointsRecipient } = {};

  /** Whether the user may give points, either directly or by adding them to content. */
  readonly canCurrentUserAllocatePoints = computed(
    () =>
      this.sorla.getModuleEnabled(ModuleToggleKey.TRACKING_ENABLED) &&
      this.permissions.hasPermission(PointsRights.ALLOCATE, false),
  );

  getUserLeaderboard(period: LeaderboardTimeFilter) {
    return this.client.personLeaderboard({ filter: periodFilter(period) });
  }

  getTeamLeaderboard(period: LeaderboardTimeFilter) {
    return this.client.teamLeaderboard({ filter: periodFilter(period) });
  }

  exportLeaderboard(type: LeaderboardType, period: LeaderboardTimeFilter): Promise<void> {
    const report = { case: type, value: true };
    return saveExport(this.client.exportLeaderboard({ report, filter: periodFilter(period) }));
  }

  getProfilePointsSummary(personHash: string) {
    return this.client.getProfilePointsSummary({ personHash });
  }

  /** Without a hash, returns the history of the signed-in person. */
  async getProfilePointsHistory(
    limit: number,
    offset: number,
    personHash = '',
  ): Promise<PointsHistoryItem[]> {
    const { history } = await this.client.getProfilePointsHistory({ limit, offset, personHash });
    return history.map(item => ({ ...item, type: toPointsHistoryType(item.type) }));
  }

  async getActiveTeams(): Promise<Team[]> {
    return (await this.client.getTeams({ activeOnly: true })).teams;
  }

  async getPointCategories(): Promise<string[]> {
    return (await this.client.getPointCategories({})).categories;
  }

  /** Resolves to the hashes of those who have left the school. The others have the points. */
  async addPointsToPeople(
    hashes: readonly string[],
    pointValue: number,
    reason: string,
    category: string,
  ): Promise<readonly string[]> {
    const request = { personHash: [...hashes], pointValue, reason, category };
    return (await this.change(this.client.addPoints(request))).gonePeopleHashes;
  }

  /** Resolves to the hashes of those who have left the school. */
  async removePointsFromPeople(
    hashes: readonly string[],
    pointValue: number,
    reason: string,
  ): Promise<readonly string[]> {
    const request = { personHash: [...hashes], pointValue, reason };
    return (await this.change(this.client.removePoints(request))).gonePeopleHashes;
  }

  addPointsToTeam(teamId: number, pointValue: number, reason: string, category: string) {
    return this.change(this.client.addPoints({ teamId, pointValue, reason, category }));
  }

  removePointsFromTeam(teamId: number, pointValue: number, reason: string) {
    return this.change(this.client.removePoints({ teamId, pointValue, reason }));
  }

  archivePointAction(rows: readonly { readonly id: number }[]) {
    return this.change(this.client.archivePointAction({ ids: rows.map(({ id }) => id) }));
  }

  archivePointRedemption(rows: readonly { readonly id: number }[]) {
    return this.change(this.client.archivePointRedemption({ ids: rows.map(({ id }) => id) }));
  }

  resetSorlaPointsHistory() {
    return this.change(this.client.resetSorlaPointsHistory({}));
  }

  /** Opens the Manage Points overlay above the present page. */
  openManagePoints(): Promise<boolean> {
    const outlets = { [OverlayOutlet.OVERLAY]: [PointsManagerRoutes.ROOT] };
    return this.router.navigate(['/', { outlets }], { queryParamsHandling: 'preserve' });
  }

  /** Makes the next Manage Points overlay open with this form instead of the choice of actions. */
  setTempPointsPeopleState(action: PointsAction): void {
    this.pending.action = action;
  }

  setTempPointsPeopleType(recipient: PointsRecipient): void {
    this.pending.recipient = recipient;
  }

  /** Returns the pending action for the overlay and clears it. */
  takePendingAction() {
    const { pending } = this;
    this.pending = {};
    return pending;
  }

  private async change<T>(call: Promise<T>): Promise<T> {
    const answer = await call;
    void this.streams.restartStreams(POINTS_CHANGED);
    return answer;
  }
}
