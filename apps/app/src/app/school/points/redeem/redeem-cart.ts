import { Service, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { PointRewardsService } from '../point-rewards-service.ts';
import { RedeemMessages } from './redeem-messages.ts';

export interface RedeemPointsData {
  readonly person: PeopleSelectorPerson;
  readonly rewardItemIds: readonly number[];
}

export interface RedeemPointsResult {
  readonly pointsRedeemed: number;
  readonly personDisplayName: string;
}

/** The cart of one student. Each opening of the modal creates a new one. */
@Service({ autoProvided: false })
export class RedeemCart {
  private readonly service = inject(PointRewardsService);
  private readonly calls = injectCallRunner();
  private readonly data = inject<RedeemPointsData>(MODAL_OVERLAY_DATA);
  /** An ID for each unit, in the order in which they were added. */
  private readonly unitIds = signal(this.data.rewardItemIds);

  readonly person = this.data.person;
  readonly rewards = resource({ loader: () => this.service.fetchRewardTypes(true) });
  readonly balance = resource({
    loader: () => this.service.fetchRedeemablePoints(this.person.personHash),
  });
  readonly isCheckingOut = this.calls.isRunning;
  /** Until the cart changes. */
  readonly wasRefused = linkedSignal({ source: this.unitIds, computation: () => false });

  private readonly catalogue = computed(() =>
    this.rewards.hasValue() ? this.rewards.value() : [],
  );
  private readonly units = computed(() =>
    this.unitIds().flatMap(id => this.catalogue().find(reward => reward.id === id) ?? []),
  );

  readonly availablePoints = computed(() =>
    this.balance.hasValue() ? this.balance.value() : undefined,
  );
  readonly rewardOptions = computed(() =>
    this.catalogue().map(({ id, name, pointCost }) => ({
      value: id,
      label: name,
      contextLabel: `${pointCost} ${RedeemMessages.POINTS}`,
    })),
  );
  readonly rows = computed(() =>
    [...new Set(this.units())].map(reward => ({
      reward,
      quantity: this.units().filter(unit => unit === reward).length,
    })),
  );
  /**
   * Whether to offer a choice of rewards. A cart that was opened for one reward offers none until
   * it is empty.
   */
  readonly offersChoice = computed(() => {
    const { rewardItemIds } = this.data;
    return this.unitIds() !== rewardItemIds || !this.units().length;
  });
  readonly totalCost = computed(() => this.units().reduce((sum, one) => sum + one.pointCost, 0));
  readonly hasAdequatePoints = computed(
    () => !this.units().length || this.totalCost() <= (this.availablePoints() ?? Infinity),
  );
  readonly canSubmit = computed(
    () =>
      this.units().length > 0 &&
      this.hasAdequatePoints() &&
      this.balance.status() === 'resolved' &&
      this.rewards.status() === 'resolved',
  );

  addRewardItem(id: number): void {
    this.unitIds.update(ids => [...ids, id]);
  }

  removeRewardItem(id: number): void {
    this.unitIds.update(ids => ids.filter(one => one !== id));
  }

  /** Resolves to the result if the rewards were sold. Otherwise the cart stays as it is. */
  async checkout(): Promise<RedeemPointsResult | undefined> {
    if (!this.canSubmit() || this.isCheckingOut()) return undefined;
    const { personHash, displayName } = this.person;
    const points = this.totalCost();
    const ids = this.units().map(({ id }) => id);
    this.wasRefused.set(false);
    const isAnswered = await this.calls.run(
      async () => this.wasRefused.set(!(await this.service.redeemPoints(personHash, points, ids))),
      { failed: RedeemMessages.REDEEM_ERROR, retry: false },
    );
    if (isAnswered && !this.wasRefused()) {
      return { pointsRedeemed: points, personDisplayName: displayName };
    }
    // Reload the balance and the rewards. If the answer to the call was lost, the points may have
    // been charged.
    this.balance.reload();
    if (isAnswered) this.rewards.reload();
    return undefined;
  }
}
