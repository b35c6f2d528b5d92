import type { ValueOf } from '../type/value-of.ts';

/** The kind of school, from which its grades follow. */
export const SchoolType = {
  ELEMENTARY: 'ELEMENTARY',
  MIDDLE: 'MIDDLE',
  HIGH: 'HIGH',
  K12: 'K12',
} as const;
export type SchoolType = ValueOf<typeof SchoolType>;
