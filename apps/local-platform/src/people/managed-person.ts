/*
 * Builds the staff view of one person by joining their record, their file and their derived
 * display fields. It changes nothing, and decides about the PIN separately from the other fields,
 * which it returns without checks of its own.
 */
import { toDate } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { accounts } from '../session/accounts.ts';
import type { Person, School } from '../school.ts';
import { changeablePerson, mayChangeAccount } from './change-people.ts';
import { personFiles } from './person-files.ts';
import { personFields } from './person-view.ts';

/**
 * Returns a person as staff see them. The PIN gives access to the person's account, so only people
 * who may change the account receive it.
 */
export function managedPerson(school: School, caller: Person, person: Person) {
  const { hash, email, firstName, lastName, studentId, grade, birthdate } = person;
  // The phone number belongs to the identity and the parents' lists are copied, so they are taken
  // out here. Whatever else the file holds goes into `account` through the spread, including
  // fields added later.
  const { phoneNumber, parentEmail, parentPhone, ...file } = personFiles(school).fileOf(person);
  const { displayName, profileImageUrl, filename } = personFields(person);
  const mayManage = hasPermission(school, caller, Permission.SORLA_PEOPLE_MANAGE);
  // All three conditions must hold. Otherwise the PIN is sent as 0, and `pinOf` isn't called.
  const showsPin =
    mayManage && changeablePerson(school, caller, hash) && mayChangeAccount(school, caller, person);
  return {
    identity: {
      hash,
      emailAddress: email,
      firstName,
      lastName,
      pin: showsPin ? Number(accounts(school.region).pinOf(hash)) : 0,
      studentId,
      phoneNumber,
      hasPassword: person.isRegistered,
    },
    account: {
      sorlaHash: { value: school.hash },
      displayName,
      customDisplayName: !!person.displayName,
      profileImageUrl,
      grade,
      parentEmail: [...parentEmail],
      parentPhone: [...parentPhone],
      ...file,
    },
    accountRoleType: person.role,
    filename,
    active: !person.isInactive,
    archived: person.isArchived,
    parentGroup: [...(person.parentGroup ?? [])],
    ...(birthdate && { birthdate: toDate(birthdate) }),
  };
}
