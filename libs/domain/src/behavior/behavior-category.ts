/*
 * Sorts behavior types into praise and guidance and holds the name and color of both. Category ids
 * may be absent or unknown, so `behaviorCategoryName` passes them through `toBehaviorCategory`
 * before it looks them up.
 */
import type { ValueOf } from '../type/value-of.ts';

export const BehaviorCategory = { PRAISE: 0, GUIDANCE: 1 } as const;
export type BehaviorCategory = ValueOf<typeof BehaviorCategory>;

/**
 * Keyed by the numeric ids, so a new category needs an entry here too.
 */
export const BEHAVIOR_CATEGORY_INFO = {
  [BehaviorCategory.PRAISE]: { name: 'Praise', color: '#91BCAD' },
  [BehaviorCategory.GUIDANCE]: { name: 'Guidance', color: '#DB6578' },
} as const;

/** Whatever is not guidance counts as praise. */
export const toBehaviorCategory = (categoryId: number | undefined): BehaviorCategory =>
  categoryId === BehaviorCategory.GUIDANCE ? BehaviorCategory.GUIDANCE : BehaviorCategory.PRAISE;

/**
 * Undefined or an unknown id such as 7 gives "Praise".
 */
export const behaviorCategoryName = (categoryId: number | undefined): string =>
  BEHAVIOR_CATEGORY_INFO[toBehaviorCategory(categoryId)].name;

/** Whether the tardy report shows this type by default. */
export const isTardyType = (type: { readonly name: string; readonly categoryId: number }) =>
  type.categoryId === BehaviorCategory.GUIDANCE && type.name.trim().toLowerCase() === 'tardy';
