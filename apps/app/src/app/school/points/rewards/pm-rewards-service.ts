import { ApplicationRef, Service, inject, resource } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { PointRewardsService, type RewardRecord } from '../point-rewards-service.ts';
import { PmRewardsMessages as messages } from './pm-rewards-messages.ts';

/** The catalogue as the Rewards page and its editor share it, inactive rewards included. */
@Service({ autoProvided: false })
export class PmRewardsService {
  private readonly app = inject(ApplicationRef);
  private readonly calls = injectCallRunner();
  private readonly rewards = inject(PointRewardsService);

  readonly rewardTypes = resource({ loader: () => this.rewards.fetchRewardTypes() });

  fetchRewardType(id: number): Promise<RewardRecord> {
    return this.rewards.fetchRewardType(id);
  }

  async createRewardType(reward: RewardRecord): Promise<void> {
    const created = await this.rewards.saveRewardType(reward);
    this.change(all => [created, ...all]);
  }

  async updateRewardType(reward: RewardRecord): Promise<void> {
    this.replace(await this.rewards.saveRewardType(reward));
  }

  async deleteRewardType(id: number): Promise<void> {
    await this.rewards.deleteRewardType(id);
    this.change(all => all.filter(one => one.id !== id));
  }

  /** The switch moves at once, and moves back if saving fails. */
  async changeRewardStatus(reward: RewardRecord, active: boolean): Promise<void> {
    await this.calls.run(
      async () => {
        this.replace({ ...reward, active });
        try {
          // The table may be old, and a save replaces the whole reward.
          const current = await this.fetchRewardType(reward.id);
          await this.updateRewardType({ ...current, active });
        } catch (error) {
          // A switch follows only a value that differs from the one it was last given.
          await this.app.whenStable();
          this.replace(reward);
          throw error;
        }
      },
      { failed: messages.STATUS_ERROR, succeeded: messages.STATUS_SUCCESS(reward.name, active) },
    );
  }

  private replace(reward: RewardRecord): void {
    this.change(all => all.map(one => (one.id === reward.id ? reward : one)));
  }

  private change(update: (all: RewardRecord[]) => RewardRecord[]): void {
    if (this.rewardTypes.hasValue()) this.rewardTypes.set(update(this.rewardTypes.value()));
    else this.rewardTypes.reload();
  }
}
