import { compareNames } from '#domain/name-search/compare-names.ts';
import { isStaffRole } from '#domain/role/staff-roles.ts';
import { withoutZeros } from '#domain/student-id/id-number-finder.ts';
import { isStudent } from '../checkin/checkins.ts';
import type { Person } from '../school.ts';

/** What a row of a list, or the school, knows about a person. Missing texts are empty. */
export type Identity = Pick<
  Person,
  'studentId' | 'email' | 'firstName' | 'lastName' | 'role' | 'grade' | 'birthdate'
>;

export type RowOwner<T> =
  | { readonly is: 'known'; readonly person: T }
  | { readonly is: 'new' }
  | { readonly is: 'refused'; readonly reason: string };

const THIS_PERSON = 'this person';

/**
 * The first line that fits somebody decides who a row is. If no line fits anybody, it is a new person.
 * A person who is taken for another one would lose their account, so a row that only may be somebody
 * is refused.
 */
const LINES: readonly (readonly [fits: (one: Likeness) => boolean, outcome: string])[] = [
  [one => one.isClear, THIS_PERSON],
  [
    one => one.name === 'same' && one.email === 'same',
    'Somebody with this name and email address has another role',
  ],
  [
    one => one.number === 'same' && one.isOnList,
    'Somebody else on this list has the same ID number',
  ],
  [one => one.name === 'same' && one.birthdate === 'same' && one.isPossible, THIS_PERSON],
  [
    one => one.name === 'same' && one.isPossible && !one.isNamesake,
    'Somebody with this name has another ID number or email address',
  ],
  [one => one.number === 'same' && one.name !== 'none' && one.isPossible, THIS_PERSON],
  [one => one.number === 'same', 'This ID number belongs to another person'],
  [
    one =>
      one.email === 'same' &&
      one.number === 'unknown' &&
      (one.name === 'first' || one.name === 'unknown') &&
      one.isPossible,
    THIS_PERSON,
  ],
  [one => one.email === 'same' && !one.isSibling, 'This email address belongs to another person'],
];

type Likeness = ReturnType<typeof compare>;

const match = (a: string | number | undefined, b: string | number | undefined) => {
  if (!a || !b) return 'unknown';
  return a === b ? 'same' : 'other';
};

function compare(row: Identity, person: Identity, isOnList: boolean) {
  // Spreadsheets remove the zeros at the start of a number.
  const number = match(withoutZeros(row.studentId), withoutZeros(person.studentId));
  const email = match(row.email, person.email);
  const birthdate = match(row.birthdate?.getTime(), person.birthdate?.getTime());
  const name = row.firstName || row.lastName ? compareNames(row, person) : 'unknown';
  // A child may have the name and the address of a parent. Somebody without a grade and a birth date may
  // have been imported with the wrong role.
  const isSameKind =
    isStudent(row) === isStudent(person) ||
    (isStaffRole(row.role) && !person.grade && !person.birthdate);
  const gradesBetween = Math.abs(Number(row.grade || NaN) - Number(person.grade || NaN));
  return {
    number,
    email,
    birthdate,
    name,
    isOnList,
    isClear: name === 'same' && (number === 'same' || (email === 'same' && isSameKind)),
    isPossible: !isOnList && isSameKind && birthdate !== 'other',
    isNamesake: gradesBetween > 1 || (number === 'other' && email === 'other'),
    // Only one of them can have the family's address, so the other one needs a number.
    isSibling: name === 'last' && !!row.studentId && isStudent(row) && isStudent(person),
  };
}

/** Whether the row names the person so clearly that no other row can mean them. */
export const isClearly = (row: Identity, person: Identity): boolean =>
  compare(row, person, false).isClear;

/** Whether the row contains the address of a brother or a sister, who keeps it. */
export function hasAddressOfSibling(row: Identity, person: Identity): boolean {
  const { email, isSibling } = compare(row, person, false);
  return email === 'same' && isSibling;
}

/** `isOnList` returns whether another row clearly names a person. */
export function whoIsThisRow<T extends Identity>(
  row: Identity,
  people: readonly T[],
  isOnList: (person: T) => boolean,
): RowOwner<T> {
  if (!row.studentId && !row.email)
    return { is: 'refused', reason: 'A person needs an email address or an ID number' };
  const all = people.map(person => ({ person, ...compare(row, person, isOnList(person)) }));
  for (const [fits, outcome] of LINES) {
    const [one, another] = all.filter(fits);
    if (!one) continue;
    if (outcome !== THIS_PERSON) return { is: 'refused', reason: outcome };
    if (another) return { is: 'refused', reason: 'More than one person fits this row' };
    return { is: 'known', person: one.person };
  }
  return { is: 'new' };
}
