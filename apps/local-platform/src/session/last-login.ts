import type { Person, School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';

const DAY = 24 * 60 * 60 * 1000;
/** Most people sign in every day, some now and then. */
const DAYS_AGO = [0, 0, 0, 0, 1, 2, 5, 12, 25, 60];

export function lastLogin({ seededAt: now }: School, { hash }: Person): Date {
  return new Date(now.getTime() - createRandom(hash).pick(DAYS_AGO) * DAY);
}
