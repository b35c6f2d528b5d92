import { personFiles } from './people/person-files.ts';
import type { School } from './school.ts';
import { seedOnce } from './seed-once.ts';

/** A part of the world with its own host, accounts and schools. Regions don't share any data. */
export interface Region {
  readonly country: 'CAN' | 'USA' | 'INTL';
  readonly schools: School[];
  /** The school that each person opened last, by the person's hash. */
  readonly openSchools: Map<string, School>;
}

/**
 * Returns the school in which a person works: the one that they opened last, or the first one that
 * they belong to. Undefined if the person can't sign in.
 */
export function schoolOf({ schools, openSchools }: Region, personHash: string): School | undefined {
  return [openSchools.get(personHash), ...schools].find(one => one && mayWorkIn(one, personHash));
}

/** Archived people aren't members any more. */
export const isMember = ({ people }: School, personHash: string): boolean =>
  people.get(personHash)?.isArchived === false;

/** Whether a member's account is active there, so that they can sign in and make calls. */
export const mayWorkIn = (school: School, personHash: string): boolean =>
  isMember(school, personHash) && personFiles(school).isActive(personHash);

/** Data that all schools of a region share, seeded like `schoolData`. */
export const regionData = <T extends object>(seed: (region: Region) => T) => seedOnce(seed);
