import type { School } from './school.ts';
import { seedOnce } from './seed-once.ts';

/** A part of the world with its own host, accounts and schools. It knows nothing of the others. */
export interface Region {
  readonly country: 'CAN' | 'USA' | 'INTL';
  readonly schools: School[];
  /** The school that each person has opened last, by the person's hash. */
  readonly openSchools: Map<string, School>;
}

/** The school in which a person works now: the one opened last, else the first that knows them. */
export function schoolOf({ schools, openSchools }: Region, personHash: string): School | undefined {
  return [openSchools.get(personHash), ...schools].find(one => one && isMember(one, personHash));
}

/** Whoever is archived has left the school. */
export const isMember = ({ people }: School, personHash: string): boolean =>
  people.get(personHash)?.isArchived === false;

/** Data that all schools of a region share, seeded like `schoolData`. */
export const regionData = <T extends object>(seed: (region: Region) => T) => seedOnce(seed);
