import { Service, inject, resource } from '@angular/core';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';
import { PointRewardsService, type RewardRecord } from '../point-rewards-service.ts';
import { PmRewardsMessages as messages } from './pm-rewards-messages.ts';

/** The rewards, including inactive ones. The rewards page and its editor share them. */
@Service({ autoProvided: false })
export class PmRewardsService {
  private readonly rewards = inject(PointRewardsService);
  private readonly saveSwitch = injectSwitchSaver();

  readonly rewardTypes = resource({ loader: () => this.rewards.fetchRewardTypes() });

  fetchRewardType(id: number): Promise<RewardRecord> {
    return this.rewards.fetchRewardType(id);
  }

  async createRewardType(reward: RewardRecord): Promise<void> {
    const created = await this.rewards.saveRewardType(reward);
    this.change(all => [created, ...all]);
  }

  async updateRewardType(reward: RewardRecord): Promise<void> {
    const saved = await this.rewards.saveRewardType(reward);
    this.change(all => all.map(one => (one.id === saved.id ? saved : one)));
  }

  async deleteRewardType(id: number): Promise<void> {
    await this.rewards.deleteRewardType(id);
    this.change(all => all.filter(one => one.id !== id));
  }

  async changeRewardStatus({ id, name }: RewardRecord, active: boolean): Promise<void> {
    const show = (isOn: boolean) =>
      this.change(all => all.map(one => (one.id === id ? { ...one, active: isOn } : one)));
    // Saving replaces the whole reward and the table may be out of date, so read it again.
    const save = async () =>
      this.rewards.saveRewardType({ ...(await this.fetchRewardType(id)), active });
    const texts = {
      failed: messages.STATUS_ERROR,
      succeeded: messages.STATUS_SUCCESS(name, active),
    };
    await this.saveSwitch({ id, active, show, save }, texts);
  }

  private change(update: (all: RewardRecord[]) => RewardRecord[]): void {
    if (this.rewardTypes.hasValue()) this.rewardTypes.set(update(this.rewardTypes.value()));
    else this.rewardTypes.reload();
  }
}
