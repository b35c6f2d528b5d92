import type { Person, School } from './school.ts';
import { seedOnce } from './seed-once.ts';

/** A part of the world with its own host, accounts and schools. Regions don't share any data. */
export interface Region {
  readonly country: 'CAN' | 'USA' | 'INTL';
  readonly schools: School[];
  /** The school that each person opened last, by the person's hash. */
  readonly openSchools: Map<string, School>;
}

/**
 * Somebody in one of their schools. People have one account in the region, and a record in each
 * school: its role, lists and rights apply only there.
 */
export interface Member {
  readonly school: School;
  readonly person: Person;
}

/** Whether people can sign in to the school of this record and make calls there. */
export const mayWork = ({ isArchived, isInactive }: Person): boolean => !isArchived && !isInactive;

/**
 * Returns a person's schools with their record in each, the open one first. Schools that they have
 * left are missing, but not those where their account is inactive.
 */
export function membershipsOf({ schools, openSchools }: Region, personHash: string): Member[] {
  const open = openSchools.get(personHash);
  const memberships = schools.flatMap(school => {
    const person = school.people.get(personHash);
    return person && !person.isArchived ? [{ school, person }] : [];
  });
  return memberships.sort((a, b) => Number(b.school === open) - Number(a.school === open));
}

/**
 * Returns the school in which a person works, with their record there: the one that they opened
 * last, or else the first that lets them in. Undefined if they can't sign in.
 */
export const memberOf = (region: Region, personHash: string): Member | undefined =>
  membershipsOf(region, personHash).find(({ person }) => mayWork(person));

/** Whether somebody can open this school. */
export function mayWorkIn({ people }: School, personHash: string): boolean {
  const person = people.get(personHash);
  return !!person && mayWork(person);
}

/** Archived people aren't members any more. */
export const isMember = ({ people }: School, personHash: string): boolean =>
  people.get(personHash)?.isArchived === false;

/** Data that all schools of a region share, seeded like `schoolData`. */
export const regionData = <T extends object>(seed: (region: Region) => T) => seedOnce(seed);
