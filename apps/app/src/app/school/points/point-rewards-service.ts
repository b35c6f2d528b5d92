import { Service, computed, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { PointReward } from '#generated/points';
import { PointsManager } from '#generated/services/points_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';

export type RewardRecord = PlainMessage<PointReward>;

/** The rewards, and the calls for redeeming points. Failed calls reject. */
@Service()
export class PointRewardsService {
  private readonly client = grpcClient(PointsManager);
  private readonly auth = inject(AuthInfoService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);
  private readonly redeemed = new Subject<number>();

  /** Emits the number of points whenever the signed-in person's points are redeemed. */
  readonly onPointsRedeemed$ = this.redeemed.asObservable();
  readonly canRedeemPoints = computed(
    () =>
      this.sorla.getModuleEnabled(ModuleToggleKey.TRACKING_ENABLED) &&
      this.permissions.hasPermission(PointsRights.REWARDS, false),
  );

  async fetchRewardTypes(activeOnly = false): Promise<RewardRecord[]> {
    return (await this.client.getPointRewards({ active: activeOnly })).pointRewards;
  }

  async fetchRewardType(id: number): Promise<RewardRecord> {
    return (await this.client.getPointReward({ id })).pointReward!;
  }

  /** Creates the reward if its ID is 0, and resolves to it as stored. */
  async saveRewardType(pointReward: RewardRecord): Promise<RewardRecord> {
    return (await this.client.upsertPointReward({ pointReward })).pointReward!;
  }

  async deleteRewardType(id: number): Promise<void> {
    await this.client.deletePointReward({ id });
  }

  async fetchRedeemablePoints(personHash: string): Promise<number> {
    return (await this.client.getRedeemablePoints({ personHash })).redeemablePoints;
  }

  /** `rewardIds` contains an ID for each unit. Resolves to whether the rewards were sold. */
  async redeemPoints(
    personHash: string,
    points: number,
    rewardIds: readonly number[],
  ): Promise<boolean> {
    const request = { personHash, points, pointRewardIds: [...rewardIds] };
    const { success } = await this.client.redeemPoints(request);
    if (success && personHash === this.auth.authPersonHash()) this.redeemed.next(points);
    return success;
  }
}
