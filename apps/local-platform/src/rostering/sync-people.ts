import { setImmediate } from 'node:timers/promises';
import { create } from '@bufbuild/protobuf';
import { shortName } from '#domain/name-search/split-name.ts';
import {
  type BulkPersonFields,
  PersonUpdateSchema,
  type SyncPeopleBulkRequest,
} from '#generated/people';
import { ManagedPersonSchema } from '#generated/person_account';
import { isStudent } from '../checkin/checkins.ts';
import type { Person, School } from '../school.ts';
import { addPerson, changeablePerson, updatePerson } from '../people/change-people.ts';
import { directoryOf } from '../people/directory-of.ts';
import { findNamedGroups, joinGroups } from '../groups/named-groups.ts';
import { isWithinOwnSchools, visiblePerson } from '../people/visible-people.ts';

const ROWS_PER_MESSAGE = 100;
const SIMILAR_NUMBER = 'Another person has this ID number with more or fewer zeros at its start';

/** Adds and updates the people on a list, and reports the progress. It archives nobody. */
export async function* syncPeople(
  school: School,
  caller: Person,
  request: SyncPeopleBulkRequest,
  { signal, onCreated }: { signal: AbortSignal; onCreated: (person: Person) => unknown },
) {
  const { personFields: rows, idField, syncRoster, useRole } = request;
  let directory = directoryOf(school);
  const addressedNames = new Set(
    rows.map(row => `${row.email.trim().toLowerCase()} ${nameOfRow(row)}`),
  );
  const totals = { totalCreated: 0, totalUpdated: 0, totalIgnored: 0 };
  /** People in refused rows are on the list too, so they must not be archived. */
  const listed = new Set([caller.hash]);

  /** Returns the person in a row, or the reason for refusing it, or undefined for a new person. */
  function findListed(row: BulkPersonFields): Person | string | undefined {
    const studentId = row.studentId?.newString ?? '';
    if (!row.email && !studentId) return 'A person needs an email address or an ID number';
    const byEmail = directory.findByEmail(row.email);
    const exact = directory.findById(studentId);
    const holders = exact ? [exact] : directory.findByNumber(studentId);
    for (const person of [byEmail, ...holders]) if (person) listed.add(person.hash);
    const byId = exact ?? holders.find(one => one.hash === byEmail?.hash || hasNameOf(one, row));
    if (holders.length && !byId) return SIMILAR_NUMBER;
    // The stored number keeps the zeros that the list has lost.
    if (byId && byId.studentId.length > studentId.length) row.studentId!.newString = byId.studentId;

    const isById = studentId && (!row.email || (idField.case === 'useStudentId' && idField.value));
    const role = row.roleType?.newString ?? useRole;
    const isSameKind = byEmail && isStudent(byEmail) === isStudent({ role });
    // A student's row may contain the address of a parent. Siblings may have one address too: it
    // belongs to the one who has it already, or else to the first.
    const isOther =
      byEmail &&
      !!row.firstName &&
      !hasNameOf(byEmail, row) &&
      (!isSameKind || addressedNames.has(`${byEmail.email} ${nameOf(byEmail)}`));
    if (!isById) return isOther ? 'This email address belongs to another person' : byEmail;
    // A list can give people their first ID number, so somebody without one is found by their
    // address.
    const isSamePerson = isSameKind && !byEmail.studentId;
    return byId ?? (isSamePerson ? byEmail : undefined);
  }

  /** Returns the reason for refusing the row, if there is one. */
  function sync(row: BulkPersonFields): string | undefined {
    const named = findListed(row);
    if (typeof named === 'string') return named;
    const known = school.people.get(named?.hash ?? '');

    if (known && !visiblePerson(school, caller, known.hash))
      return 'You may not change this person';
    if (known?.isArchived) return 'This person is archived';
    if (known && !syncRoster) {
      totals.totalIgnored++;
      return undefined;
    }

    const groups = findNamedGroups(school, caller, row.group);
    if (typeof groups === 'string') return groups;
    const schools = groups.filter(({ isParent }) => isParent).map(({ hash }) => hash);
    const newPerson = toNewPerson(row, schools, useRole);
    const person = known ?? addPerson(school, caller, newPerson, directory);
    if (typeof person === 'string') return person;
    const changed = updatePerson(school, caller, toUpdate(row, schools, person), directory);
    if (typeof changed === 'string') return changed;
    directory.note(changed);
    listed.add(changed.hash);
    totals[known ? 'totalUpdated' : 'totalCreated']++;
    if (!known) onCreated(changed);
    joinGroups(school, changed, groups);
    return undefined;
  }

  const progressAt = (index: number) => {
    const progress = (index + 1) / rows.length;
    return { currentOperation: 'Syncing', index, progress, totalProgress: progress, ...totals };
  };

  const refusals: object[] = [];
  for (const [index, row] of rows.entries()) {
    const message = sync(row);
    if (message) refusals.push({ ...progressAt(index), error: { index, message } });
    if (index % ROWS_PER_MESSAGE) continue;
    yield* refusals.splice(0);
    yield progressAt(index);
    await setImmediate();
    if (signal.aborted) return;
    // Another import may have added the same people meanwhile.
    directory = directoryOf(school);
  }
  yield* refusals;

  const missing = (request.archivePeople ? [...school.people.values()] : []).filter(
    one =>
      one.role === useRole &&
      !one.isArchived &&
      !listed.has(one.hash) &&
      changeablePerson(school, caller, one.hash) &&
      isWithinOwnSchools(school, caller, one),
  );
  yield {
    ...progressAt(rows.length - 1),
    archiveEmails: missing.flatMap(({ email }) => email || []),
    archivePeople: missing.map(({ hash, firstName, lastName, email, grade, studentId }) => ({
      email,
      grade,
      studentId,
      personHash: hash,
      name: `${firstName} ${lastName}`,
    })),
  };
}

const nameOf = ({ firstName, lastName }: Person): string => shortName(`${firstName} ${lastName}`);
const nameOfRow = ({ firstName, lastName }: BulkPersonFields): string =>
  shortName(`${firstName?.newString ?? ''} ${lastName?.newString ?? ''}`);
const hasNameOf = (person: Person, row: BulkPersonFields): boolean =>
  nameOf(person) === nameOfRow(row);

/**
 * Returns the fields that are needed for adding a person. The rest of the row is applied as an
 * update.
 */
const toNewPerson = (row: BulkPersonFields, schools: string[], useRole: string) =>
  create(ManagedPersonSchema, {
    identity: {
      emailAddress: row.email,
      firstName: row.firstName?.newString ?? '',
      lastName: row.lastName?.newString ?? '',
      studentId: row.studentId?.newString ?? '',
    },
    accountRoleType: row.roleType?.newString ?? useRole,
    parentGroup: schools,
  });

function toUpdate(row: BulkPersonFields, schools: string[], { hash, parentGroup = [] }: Person) {
  const { firstName, lastName, displayName, birthdate, studentId, grade, phoneNumber } = row;
  const toList = (deltas: BulkPersonFields['parentEmail']) =>
    deltas.length ? { value: deltas.map(({ newString }) => newString) } : undefined;
  return create(PersonUpdateSchema, {
    personHash: { value: hash },
    firstName,
    lastName,
    displayName,
    birthdate,
    studentId,
    grade,
    phoneNumber,
    email: row.email ? { newString: row.email } : undefined,
    customDisplayName: displayName && { newBool: true },
    accountRoleType: row.roleType,
    password: row.password,
    idField1: row.idField1,
    idField2: row.idField2,
    parentEmail: toList(row.parentEmail),
    parentPhone: toList(row.parentPhone),
    newParentGroups: schools.filter(one => !parentGroup.includes(one)),
  });
}
