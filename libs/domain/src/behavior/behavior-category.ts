import type { ValueOf } from '../type/index.ts';

export const BehaviorCategory = { PRAISE: 0, GUIDANCE: 1 } as const;
export type BehaviorCategory = ValueOf<typeof BehaviorCategory>;

export const BEHAVIOR_CATEGORY_INFO = {
  [BehaviorCategory.PRAISE]: { name: 'Praise', color: '#91BCAD' },
  [BehaviorCategory.GUIDANCE]: { name: 'Guidance', color: '#DB6578' },
} as const;
