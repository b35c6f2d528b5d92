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

/**
 * Returns a function that checks whether a person belonged to the school on that day: they had joined
 * it, and not left yet.
 */
export function isThereOn(school: School, day: Date): (personHash: string) => boolean {
  const end = endOfDay(day);
  return personHash => {
    const person = school.people.get(personHash);
    if (!person || person.joined > end) return false;
    const leftAt = leavers(school).get(personHash);
    return !person.isArchived || (!!leftAt && leftAt > end);
  };
}
