import { plain } from '#domain/name-search/plain.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';
import type { PeopleSelectorFilterState } from '../state/people-selector-filters.ts';

/**
 * Returns the names in a file that several of the people have, so that nobody knows who is meant. A
 * row with an ID number or an address is clear.
 */
export function findSharedNames(
  rows: PeopleSelectorFilterState['fileUploadedPeople'],
  people: readonly PeopleSelectorPerson[],
): string[] {
  const counts = new Map<string, number>();
  for (const { displayName, fullName = displayName } of people) {
    const name = plain(fullName);
    counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  const names = rows
    .filter(({ studentId, email }) => !studentId && !email)
    .map(({ firstName, lastName }) => `${firstName} ${lastName}`.trim())
    .filter(name => (counts.get(plain(name)) ?? 0) > 1);
  return [...new Set(names)];
}
