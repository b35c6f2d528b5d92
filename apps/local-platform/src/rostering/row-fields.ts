/*
 * Turns a row of an imported list into what the rest of the import works with: an identity to
 * match people by, the fields for a new person, or an update for a known one. The update leaves
 * out differences that come from how lists are written, such as turned names, lost zeros or
 * coarser roles, so that a list doesn't spoil better data.
 */
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { containsWords, isTurned, mayCorrect } from '#domain/name-search/compare-names.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { withoutZeros } from '#domain/student-id/id-number-finder.ts';
import type { BulkPersonFields, PersonUpdateSchema } from '#generated/people';
import { ManagedPersonSchema } from '#generated/person_account';
import type { Person } from '../school.ts';
import type { Identity } from './who-is-this-row.ts';

/**
 * Missing cells become empty strings, and `useRole` fills in when the row has no role. The address
 * is put in lower case, as matching compares it as text.
 */
export const identityOf = (row: BulkPersonFields, useRole: string): Identity => ({
  studentId: row.studentId?.newString.trim() ?? '',
  email: row.email.trim().toLowerCase(),
  firstName: row.firstName?.newString ?? '',
  lastName: row.lastName?.newString ?? '',
  role: (row.roleType?.newString ?? useRole) as SorlaRoleType,
  grade: row.grade?.newString ?? '',
  birthdate: row.birthdate?.newDate && fromDate(row.birthdate.newDate),
});

/** Lists call managers "Staff" and student leaders "Student", so these roles replace only each other. */
const LISTED_ROLES: readonly string[] = ['STUDENT', 'PARENT', 'TEACHER', 'STAFF'];

/**
 * Returns the fields that are needed for adding a person. The rest of the row is applied as an
 * update.
 */
export const toNewPerson = (row: Identity, schools: string[]) =>
  create(ManagedPersonSchema, {
    identity: {
      emailAddress: row.email,
      firstName: row.firstName,
      lastName: row.lastName,
      studentId: row.studentId,
    },
    accountRoleType: row.role,
    parentGroup: schools,
  });

/** Returns what a row changes about a person, or undefined if it changes nothing. */
export function toUpdate(
  row: BulkPersonFields,
  email: string,
  schools: string[],
  person: Person,
): MessageInitShape<typeof PersonUpdateSchema> | undefined {
  const { firstName, lastName, displayName, birthdate, studentId, phoneNumber } = row;
  const { parentGroup = [] } = person;
  // An empty list means no change, so a row without parents' contacts leaves the present ones
  // alone.
  const toList = (deltas: BulkPersonFields['parentEmail']) =>
    deltas.length ? { value: deltas.map(({ newString }) => newString) } : undefined;
  const ifOther = (delta: BulkPersonFields['grade'], value: string) =>
    delta?.newString === value ? undefined : delta;
  // A name missing from the row is filled in from the person, so that the comparisons see a whole
  // name.
  const listedName = {
    firstName: firstName?.newString ?? person.firstName,
    lastName: lastName?.newString ?? person.lastName,
  };
  // Lists often lack middle names and accents, or have the two names the other way round.
  const hasTurnedName = firstName && lastName && isTurned(person, listedName);
  const isCorrection = mayCorrect(listedName, person);
  // A correction lets any differing name through. Otherwise a name is dropped if the two are
  // turned round or the person's name already contains its words.
  const ifNewName = (delta: BulkPersonFields['firstName'], value: string) =>
    isCorrection || !(hasTurnedName || (delta && containsWords(person, delta.newString)))
      ? ifOther(delta, value)
      : undefined;
  // A STUDENT_LEADER listed as STUDENT keeps the role, but a TEACHER listed as STAFF changes. A
  // listed role outside the four is applied to anybody.
  const keepsRole =
    row.roleType &&
    LISTED_ROLES.includes(row.roleType.newString) &&
    !LISTED_ROLES.includes(person.role);
  // Two `Date` objects are never equal with `===`, so their times are compared.
  const isSameBirthdate =
    birthdate?.newDate && fromDate(birthdate.newDate).getTime() === person.birthdate?.getTime();
  // If "00123" is stored and the row says "123", the stored number stays. The other way round, the
  // longer number is taken.
  const hasLostZeros =
    studentId &&
    withoutZeros(studentId.newString) === withoutZeros(person.studentId) &&
    studentId.newString.length < person.studentId.length;

  // Undefined means unchanged. The display name, phone number, password, ID fields and parents'
  // contacts aren't compared with the person, so a row that has one of them always gives an
  // update.
  const changes = {
    firstName: ifNewName(firstName, person.firstName),
    lastName: ifNewName(lastName, person.lastName),
    displayName,
    birthdate: isSameBirthdate ? undefined : birthdate,
    studentId: hasLostZeros ? undefined : ifOther(studentId, person.studentId),
    grade: ifOther(row.grade, person.grade),
    phoneNumber,
    email: email && email !== person.email ? { newString: email } : undefined,
    customDisplayName: displayName && { newBool: true },
    accountRoleType: keepsRole ? undefined : ifOther(row.roleType, person.role),
    password: row.password,
    idField1: row.idField1,
    idField2: row.idField2,
    parentEmail: toList(row.parentEmail),
    parentPhone: toList(row.parentPhone),
  };
  // Schools are only added: one that the person has and the row lacks stays.
  const newParentGroups = schools.filter(one => !parentGroup.includes(one));
  return newParentGroups.length || Object.values(changes).some(Boolean)
    ? { personHash: { value: person.hash }, ...changes, newParentGroups }
    : undefined;
}
