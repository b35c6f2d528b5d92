import type { ValueOf } from '../type/value-of.ts';

/** The screens that greet people once, in their order. The backend remembers who has seen which. */
export const FtueKey = {
  WELCOME_FTUE: 'WELCOME_FTUE',
  /** Asks which school of the district is theirs. */
  DISTRICT_FTUE: 'DISTRICT_FTUE',
  WHATS_NEW: 'WHATS_NEW',
} as const;
export type FtueKey = ValueOf<typeof FtueKey>;
