import { ApplicationRef, Service, inject, resource } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { PointRewardsService, type RewardRecord } from '../point-rewards-service.ts';
import { PmRewardsMessages as messages } from './pm-rewards-messages.ts';

/** The rewards, including inactive ones. The rewards page and its editor share them. */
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

  /** The switch changes at once, and reverts if saving fails. */
  async changeRewardStatus(reward: RewardRecord, active: boolean): Promise<void> {
    await this.calls.run(
      async () => {
        this.replace({ ...reward, active });
        try {
          // Saving replaces the whole reward and the table may be out of date, so read it again.
          const current = await this.fetchRewardType(reward.id);
          await this.updateRewardType({ ...current, active });
        } catch (error) {
          // A switch ignores a value equal to the last one it was given, so wait until it has the
          // new one.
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
