import type { ValueOf } from '../type/value-of.ts';

/** The stages of a Sorla as a customer. */
export const SorlaStatus = {
  TRIAL: 'TRIAL',
  ACTIVE: 'ACTIVE',
  INACTIVE: 'INACTIVE',
} as const;
export type SorlaStatus = ValueOf<typeof SorlaStatus>;
