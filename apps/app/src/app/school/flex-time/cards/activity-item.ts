import type { FlexTimeActivity, FlexTimeActivityInstance } from '#generated/flex_time';

/** A reusable activity, or an activity in one period. */
export type ActivityItem = FlexTimeActivity | FlexTimeActivityInstance;

export const isInstance = (item: ActivityItem): item is FlexTimeActivityInstance =>
  item.$typeName === 'flex_time.FlexTimeActivityInstance';

export const activityOf = (item: ActivityItem): FlexTimeActivity | undefined =>
  isInstance(item) ? item.activity : item;

/** The details that a card may show. */
export const FtmActivityCardField = {
  NAME: 'NAME',
  DESCRIPTION: 'DESCRIPTION',
  TEACHER: 'TEACHER',
  LOCATION: 'LOCATION',
  SEATS: 'SEATS',
} as const;
export type FtmActivityCardField = keyof typeof FtmActivityCardField;
