import type { ValueOf } from '../type/value-of.ts';

/** The states of a moderated item. */
export const ModerationStatus = {
  PUBLISHED: 'PUBLISHED',
  BLOCKED: 'BLOCKED',
  DELETED: 'DELETED',
  REPORTED: 'REPORTED',
  RESOLVED: 'RESOLVED',
} as const;
export type ModerationStatus = ValueOf<typeof ModerationStatus>;

/** The filters of the moderation feeds. A statistic's `reportStat` is its filter's index here. */
export const MODERATION_FILTER_TYPES = [
  'ALL',
  'PUBLISHED',
  'DELETED',
  'REPORTED',
  'RESOLVED',
] as const;
export type ModerationFilterType = (typeof MODERATION_FILTER_TYPES)[number];
