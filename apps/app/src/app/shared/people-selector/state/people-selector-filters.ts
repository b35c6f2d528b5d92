import {
  NO_PEOPLE_FILTERS,
  type PeopleFilterState,
} from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';
import { matchesName } from '#domain/name-search/matches-name.ts';
import { plain } from '#domain/name-search/plain.ts';
import { idNumberFinder } from '#domain/student-id/id-number-finder.ts';

export interface PeopleSelectorFilterState extends PeopleFilterState {
  /** The name of the file with the people in `fileUploadedPeople`. */
  readonly fileName?: string;
}

export const NO_FILTERS: PeopleSelectorFilterState = NO_PEOPLE_FILTERS;

export const asksForAnything = (filters: PeopleFilterState): boolean =>
  (['keywords', 'grades', 'roles', 'lists', 'groups', 'fileUploadedPeople'] as const).some(
    key => filters[key].length,
  );

/** Filters a list that was loaded completely, by the keywords and by an uploaded file. */
export function narrowList(
  people: readonly PeopleSelectorPerson[],
  { keywords, fileUploadedPeople }: PeopleFilterState,
): readonly PeopleSelectorPerson[] {
  const uploaded = [
    fileUploadedPeople.map(({ firstName, lastName }) => `${firstName} ${lastName}`),
    fileUploadedPeople.map(({ studentId }) => studentId),
    fileUploadedPeople.map(({ email }) => email),
  ].map(texts => new Set(texts.map(plain).filter(Boolean)));
  const findByNumber = idNumberFinder(people);
  const numbered = new Set(
    fileUploadedPeople.flatMap(({ studentId }) => {
      const found = findByNumber(studentId);
      return found.length === 1 ? found : [];
    }),
  );

  const search = plain(keywords);
  return people.filter(person => {
    const { displayName, studentId = '', email = '' } = person;
    const texts = [displayName, studentId, email].map(plain);
    return (
      (texts.some(text => text.includes(search)) || matchesName(texts[0]!, search)) &&
      (!fileUploadedPeople.length ||
        numbered.has(person) ||
        texts.some((text, index) => uploaded[index]!.has(text)))
    );
  });
}
