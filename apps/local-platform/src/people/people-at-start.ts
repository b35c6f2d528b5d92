import { type Person, type School, schoolData } from '../school.ts';

/** The hashes of the people who have left since the start. */
export const leavers = schoolData(() => new Set<string>());

/**
 * Returns the people who belonged to the school at the start, for seeds. These run on first use, and
 * somebody who has left before keeps their history.
 */
export const peopleAtStart = (school: School): Person[] =>
  [...school.people.values()].filter(
    ({ hash, isArchived }) => !isArchived || leavers(school).has(hash),
  );
