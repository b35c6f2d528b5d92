import { max } from 'date-fns/max';
import { subDays } from 'date-fns/subDays';
import type { Person, School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';

/** Most people sign in every day, some now and then. */
const DAYS_AGO = [0, 0, 0, 0, 1, 2, 5, 12, 25, 60];

/**
 * Returns when a person last signed in. Seeded people who haven't signed in yet get a random date.
 */
export function lastLogin({ seededAt }: School, person: Person): Date | undefined {
  const { hash, isRegistered, joined, signedInAt } = person;
  if (signedInAt || !isRegistered || joined >= seededAt) return signedInAt;
  return max([joined, subDays(seededAt, createRandom(hash).pick(DAYS_AGO))]);
}
