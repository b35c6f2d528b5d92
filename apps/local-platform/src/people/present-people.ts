import { RESTRICTION_ERROR_MESSAGES } from '#domain/restriction/restriction-error.ts';
import type { Person, School } from '../school.ts';
import { displayNameOf } from './person-view.ts';
import { isVisibleTo } from './visible-people.ts';

/**
 * Finds the people for whom a call is meant, without duplicates. Somebody may have left since the
 * caller opened the list: they are refused, and the others aren't affected.
 */
export function presentPeople(school: School, caller: Person, hashes: readonly string[]) {
  const isVisible = isVisibleTo(school, caller);
  const found = [...new Set(hashes)].map(hash => {
    const person = school.people.get(hash);
    return { hash, person: person && isVisible(person) ? person : undefined };
  });
  const isPresent = (person: Person | undefined) => person?.isArchived === false;
  return {
    people: found.flatMap(({ person }) => (isPresent(person) ? person! : [])),
    gone: found
      .filter(({ person }) => !isPresent(person))
      .map(({ hash, person }) => ({
        code: 'GONE',
        personHash: hash,
        personName: person ? displayNameOf(person) : '',
        message: RESTRICTION_ERROR_MESSAGES['GONE']!.message,
      })),
  };
}
