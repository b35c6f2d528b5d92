import { nameKeys } from '#domain/name-search/compare-names.ts';
import { withoutZeros } from '#domain/student-id/id-number-finder.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import type { Person, School } from '../school.ts';
import type { Identity } from './who-is-this-row.ts';

/**
 * Finds the people whom a row could mean, because they have its number, address or name. Comparing
 * each row with everybody would take too long. Archived people are left out: somebody who returns to
 * the school gets a new record.
 */
export function rowCandidates(school: School, caller: Person) {
  const hashes = new Map<string, Set<string>>();
  const noted = new WeakSet<Person>();
  const { people } = school;
  const isVisible = isVisibleTo(school, caller);

  const idsOf = ({ studentId, email }: Identity) => [
    ...(studentId ? [`number ${withoutZeros(studentId)}`] : []),
    ...(email ? [`email ${email}`] : []),
  ];

  function note(person: Person): void {
    noted.add(person);
    // A name alone says nothing about the people of other schools in a district.
    for (const key of [...idsOf(person), ...(isVisible(person) ? nameKeys(person) : [])])
      hashes.set(key, (hashes.get(key) ?? new Set()).add(person.hash));
  }

  const findBy = (keys: string[]): Person[] =>
    [...new Set(keys.flatMap(key => [...(hashes.get(key) ?? [])]))]
      .flatMap(hash => people.get(hash) ?? [])
      .filter(({ isArchived }) => !isArchived);

  return {
    note,
    /** Another import may have added or changed people meanwhile. */
    noteChanges(): void {
      for (const person of people.values()) if (!noted.has(person)) note(person);
    },
    find: (row: Identity) => findBy([...idsOf(row), ...nameKeys(row)]),
    /** Finds only those who have the number or the address. */
    findById: (row: Identity) => findBy(idsOf(row)),
  };
}
