import { plain } from '#domain/name-search/plain.ts';
import { idNumberFinder } from '#domain/student-id/id-number-finder.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';
import type { PeopleSelectorFilterState } from '../state/people-selector-filters.ts';

/**
 * Returns what identifies the rows of a file that match none of the people. Like the search, it
 * looks at the ID number first, then at the address, and then at the name.
 */
export function findMissingRows(
  rows: PeopleSelectorFilterState['fileUploadedPeople'],
  people: readonly PeopleSelectorPerson[],
): string[] {
  const known = new Set(
    people.flatMap(({ studentId = '', email = '', displayName, fullName = '' }) =>
      [studentId, email, displayName, fullName].map(plain),
    ),
  );
  const findByNumber = idNumberFinder(people);
  return rows
    .filter(({ studentId }) => findByNumber(studentId).length !== 1)
    .map(({ studentId, email, firstName, lastName }) =>
      (studentId || email || `${firstName} ${lastName}`).trim(),
    )
    .filter(text => !known.has(plain(text)));
}
