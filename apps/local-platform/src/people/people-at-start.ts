import { endOfDay } from 'date-fns/endOfDay';
import { type Person, type School, schoolData } from '../school.ts';

/** When people have left since the start, by their hash. */
export const leavers = schoolData(() => new Map<string, Date>());

/**
 * Returns the people who belonged to the school at the start, for seeds. These run on first use, and
 * somebody who has left before keeps their history.
 */
export const peopleAtStart = (school: School): Person[] =>
  [...school.people.values()].filter(
    ({ hash, isArchived }) => !isArchived || leavers(school).has(hash),
  );

/** Whether a person belonged to the school on that day: they had joined it, and not left yet. */
export function isThereOn(school: School, personHash: string, day: Date): boolean {
  const person = school.people.get(personHash);
  if (!person || person.joined > endOfDay(day)) return false;
  if (!person.isArchived) return true;
  const leftAt = leavers(school).get(personHash);
  return !!leftAt && leftAt > endOfDay(day);
}
