import { ScheduleItemType } from '#domain/schedule/schedule-item.ts';

/** Returns the page in the user's own tools that shows all items of this type. */
export const getScheduleToolsRoute = (type: string): string[] => ['tools', tabOf(type)];

/** Returns the tab of a person's profile that shows all items of this type. */
export const getScheduleProfileRoute = (type: string, personHash: string): string[] => [
  'people',
  'profile',
  personHash,
  tabOf(type),
];

function tabOf(type: string): string {
  if (type === ScheduleItemType.FLEX) return 'flextime';
  if (type === ScheduleItemType.BELL) return 'schedule';
  throw new Error('Invalid schedule type');
}
