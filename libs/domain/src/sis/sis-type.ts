import type { ValueOf } from '../type/value-of.ts';

/** The systems that schools keep their rosters in. */
export const SisType = {
  SKYWARD: 'SKYWARD',
  AERIES: 'AERIES',
  Q: 'Q',
  CLEVER: 'CLEVER',
  CLASSLINK: 'CLASSLINK',
  INFINITE_CAMPUS: 'INFINITE_CAMPUS',
  ROSTERSTREAM: 'ROSTERSTREAM',
  OTHER: 'OTHER',
} as const;
export type SisType = ValueOf<typeof SisType>;

/** How a Sorla receives its rosters. */
export const RosteringMethod = {
  ONE_ROSTER: 'ONE_ROSTER',
  SFTP: 'SFTP',
  SIS_API: 'SIS_API',
} as const;
export type RosteringMethod = ValueOf<typeof RosteringMethod>;

/** Which field of the rosters becomes a person's ID number. */
export const SisIdFieldKey = {
  IDENTIFIER: 'IDENTIFIER',
  SOURCE_ID: 'SOURCE_ID',
  USERNAME: 'USERNAME',
  STATE_ID: 'STATE_ID',
  SIS_ID: 'SIS_ID',
} as const;
export type SisIdFieldKey = ValueOf<typeof SisIdFieldKey>;

/** Why a sync was held back until somebody decides. */
export const SisSyncErrorType = {
  /** It would archive more than half of the people. */
  MASS_DELETE: 'MASS_DELETE',
} as const;
export type SisSyncErrorType = ValueOf<typeof SisSyncErrorType>;
