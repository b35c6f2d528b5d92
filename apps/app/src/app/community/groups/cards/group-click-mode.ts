import type { ValueOf } from '#domain/type/value-of.ts';

/** The effect of a press on a group's card. */
export const GroupClickMode = {
  /** Only emits `groupSelect` on the list. */
  SELECT: 'SELECT',
  /** Asks to join the group. */
  JOIN: 'JOIN',
  /** Opens the group's page. */
  GROUP: 'GROUP',
} as const;
export type GroupClickMode = ValueOf<typeof GroupClickMode>;
