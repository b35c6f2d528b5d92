import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

export const PointsSelector = 'Points' as PeopleSelectorHandle<
  'Points',
  'redeem',
  {
    readonly type: 'add' | 'remove';
    readonly value: number;
    readonly reason: string;
    readonly category: string;
  }
>;

/** If `id` is set, the cart initially contains this reward. */
export const PointsRewardSelector = 'Points Reward' as PeopleSelectorHandle<
  'Points Reward',
  'redeem',
  { readonly id?: number }
>;
