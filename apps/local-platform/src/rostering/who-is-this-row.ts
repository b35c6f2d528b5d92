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

type Known = Identity & Pick<Person, 'hash'>;

export type RowOwner<T> =
  | { readonly is: 'known'; readonly person: T }
  | { readonly is: 'new' }
  | { readonly is: 'refused'; readonly reason: string };

const THIS_PERSON = 'this person';

export const OTHER_ROLE_REFUSAL = 'Somebody with this name and email address has another role';

/**
 * The first line that fits somebody decides who a row is. If no line fits anybody, it is a new person.
 * A person who is taken for another one would lose their account, so a row that only may be somebody
 * is refused.
 */
const LINES: readonly (readonly [fits: (one: Likeness) => boolean, outcome: string])[] = [
  // The name, with the number or the address. A number is enough for a row without a name.
  [
    one =>
      one.number === 'same' &&
      !one.isOthersNumber &&
      (one.name === 'same' || one.name === 'unknown'),
    THIS_PERSON,
  ],
  [
    one =>
      one.email === 'same' &&
      one.name === 'same' &&
      (one.hasNewNumber ? one.isPossible : one.isSameKind),
    THIS_PERSON,
  ],
  [one => one.email === 'same' && one.name === 'same' && !one.isSameKind, OTHER_ROLE_REFUSAL],
  [
    one => one.number === 'same' && one.isOnList,
    'Somebody else on this list has the same ID number',
  ],

  // The name alone.
  [one => one.name === 'same' && one.birthdate === 'same' && one.isPossible, THIS_PERSON],
  [
    one => one.name === 'same' && !one.isNamesake,
    'Somebody with this name has another ID number or email address',
  ],

  // The number or the address, with another name.
  [one => one.number === 'same' && one.name !== 'none' && one.isPossible, THIS_PERSON],
  [one => one.number === 'same', 'This ID number belongs to another person'],
  [
    one =>
      one.email === 'same' &&
      one.number === 'unknown' &&
      (one.name === 'first' || one.name === 'unknown' || (one.name === 'last' && one.isStaff)) &&
      one.isPossible,
    THIS_PERSON,
  ],
  [one => one.email === 'same' && !one.isOfFamily, 'This email address belongs to another person'],
];

type Likeness = ReturnType<typeof compare>;

const match = (a: string | number | undefined, b: string | number | undefined) => {
  if (!a || !b) return 'unknown';
  return a === b ? 'same' : 'other';
};

/** A list of last names alone corrects them, so they don't say who a row is. */
export const hasName = ({ firstName, lastName }: Identity): boolean => !!firstName && !!lastName;

const gradeNumber = (grade: string): number => (grade === 'K' ? 0 : Number(grade || NaN));

/** `isOnList` is true if another row clearly is this person. */
function compare(row: Identity, person: Identity, isOnList: boolean) {
  // Spreadsheets remove the zeros at the start of a number.
  const number = match(withoutZeros(row.studentId), withoutZeros(person.studentId));
  const email = match(row.email, person.email);
  const birthdate = match(row.birthdate?.getTime(), person.birthdate?.getTime());
  const name = hasName(row) ? compareNames(row, person) : 'unknown';
  // People on the staff don't share an address, so another first name is a nickname.
  const isStaff = isStaffRole(row.role) && isStaffRole(person.role);
  const hasNewNumber = !!row.studentId && number !== 'same';

  // A child may have the name and the address of a parent. Somebody without a number, a grade and a birth
  // date may have been imported with the wrong role.
  const isSameKind =
    isStudent(row) === isStudent(person) ||
    (isStaffRole(row.role) && !person.studentId && !person.grade && !person.birthdate);
  // Parents have no numbers of their own, and those of the staff may be the same as those of students.
  const isOthersNumber =
    !isSameKind &&
    [row, person].some(
      ({ role }) => role === 'PARENT' || (name === 'unknown' && isStaffRole(role)),
    );
  const gradesBetween = Math.abs(gradeNumber(row.grade) - gradeNumber(person.grade));
  const hasOtherAge = birthdate === 'unknown' ? gradesBetween > 1 : birthdate === 'other';
  // A row without a name may correct the grade or the birth date.
  const isPossible = !isOnList && isSameKind && (name === 'unknown' || !hasOtherAge);

  // If the address is the same too, the row may correct the number and the birth date. Parents have only
  // their address.
  const isNamesake =
    isOnList ||
    (email !== 'same' && !isPossible) ||
    (email === 'other' &&
      (number === 'other' || (row.role === 'PARENT' && !isStaffRole(person.role))));
  // A family may share an address. On the same birthday, or with the same first name, two students may
  // also be one person with a nickname or a new last name, and a new number.
  const isOfFamily =
    isStudent(row) &&
    hasName(row) &&
    hasNewNumber &&
    (!isPossible || (number === 'other' && birthdate !== 'same' && name !== 'first'));

  return {
    ...{ number, email, birthdate, name, isStaff, hasNewNumber },
    ...{ isOnList, isSameKind, isOthersNumber, isPossible, isNamesake, isOfFamily },
  };
}

/**
 * Returns the row that clearly is a person, by the hash of the person. Then no other row is taken for
 * them. `find` returns the people who have the number or the address of a row.
 */
export function findClearRows(
  rows: readonly Identity[],
  find: (row: Identity) => readonly Known[],
): Map<string, Identity> {
  const clear = new Map<string, Identity>();
  // Of two sisters with one address, the number tells who is who.
  for (const line of LINES.slice(0, 2)) {
    for (const row of rows) {
      for (const person of find(row)) {
        if (!clear.has(person.hash) && line[0](compare(row, person, false)))
          clear.set(person.hash, row);
      }
    }
  }
  return clear;
}

export function whoIsThisRow<T extends Known>(
  row: Identity,
  people: readonly T[],
  clearRows: ReadonlyMap<string, Identity>,
): RowOwner<T> {
  if (!row.studentId && !row.email)
    return { is: 'refused', reason: 'A person needs an email address or an ID number' };
  const all = people.map(person => {
    const isOnList = (clearRows.get(person.hash) ?? row) !== row;
    return { person, ...compare(row, person, isOnList) };
  });
  for (const [fits, outcome] of LINES) {
    const [one, another] = all.filter(fits);
    if (!one) continue;
    if (outcome !== THIS_PERSON) return { is: 'refused', reason: outcome };
    if (another) return { is: 'refused', reason: 'More than one person fits this row' };
    return { is: 'known', person: one.person };
  }
  return { is: 'new' };
}
