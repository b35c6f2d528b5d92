import type { ValueOf } from '#domain/type/value-of.ts';

/** What a press on a group's card does. */
export const GroupClickMode = {
  /** Only the list's `groupSelect` reports it. */
  SELECT: 'SELECT',
  /** Asks to join the group. */
  JOIN: 'JOIN',
  /** Opens the group's page. */
  GROUP: 'GROUP',
} as const;
export type GroupClickMode = ValueOf<typeof GroupClickMode>;
