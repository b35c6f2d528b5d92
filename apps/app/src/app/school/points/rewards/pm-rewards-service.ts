/*
 * Keeps the list of rewards in step with the backend without loading it again after each change.
 * Creating, updating and deleting wait for the backend first and then adjust the list through
 * `change`, so a failed call rejects and leaves the list as it was.
 */
import { Service, inject, resource, signal } from '@angular/core';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { injectActiveSwitch } from '#ui/toggle/inject-active-switch.ts';
import { PointRewardsService, type RewardRecord } from '../point-rewards-service.ts';
import { PmRewardsMessages as messages } from './pm-rewards-messages.ts';

/** The rewards, including inactive ones. The rewards page and its editor share them. */
@Service({ autoProvided: false })
export class PmRewardsService {
  private readonly rewards = inject(PointRewardsService);

  /**
   * The loader depends on no signal, so it runs once at the start and again only on a reload.
   */
  readonly rewardTypes = resource({ loader: () => this.rewards.fetchRewardTypes() });
  /** The reward that was created last. */
  readonly newestId = signal<number | undefined>(undefined);
  private readonly reload = injectReload(this.rewardTypes);
  private readonly switchActive = injectActiveSwitch<RewardRecord>(
    this.rewardTypes,
    {
      get: id => this.rewards.fetchRewardType(id),
      save: reward => this.rewards.saveRewardType(reward),
    },
    messages.STATUS_ERROR,
  );

  fetchRewardType(id: number): Promise<RewardRecord> {
    return this.rewards.fetchRewardType(id);
  }

  async createRewardType(reward: RewardRecord): Promise<void> {
    const created = await this.rewards.saveRewardType(reward);
    // Inserts the backend's answer and not the argument, which still has the id 0. The new reward
    // comes first.
    this.change(all => [created, ...all]);
    this.newestId.set(created.id);
  }

  async updateRewardType(reward: RewardRecord): Promise<void> {
    const saved = await this.rewards.saveRewardType(reward);
    // Replaces the reward in place, so its position in the list stays the same.
    this.change(all => all.map(one => (one.id === saved.id ? saved : one)));
  }

  async deleteRewardType(id: number): Promise<void> {
    await this.rewards.deleteRewardType(id);
    this.change(all => all.filter(one => one.id !== id));
  }

  async changeRewardStatus(reward: RewardRecord, active: boolean): Promise<void> {
    await this.switchActive(reward, active, messages.STATUS_SUCCESS(reward.name, active));
  }

  private change(update: (all: RewardRecord[]) => RewardRecord[]): void {
    // Without a loaded list there is nothing to adjust, and setting one would leave a list with a
    // single reward. The rewards are fetched instead.
    if (this.rewardTypes.hasValue()) this.rewardTypes.set(update(this.rewardTypes.value()));
    else this.reload();
  }
}
