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

/** With the `id` of a reward, the cart starts out holding it. */
export const PointsRewardSelector = 'Points Reward' as PeopleSelectorHandle<
  'Points Reward',
  'redeem',
  { readonly id?: number }
>;
