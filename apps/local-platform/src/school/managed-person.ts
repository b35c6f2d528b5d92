import { toDate } from '#domain/date';
import { accounts } from '../accounts.ts';
import type { Person, School } from '../school.ts';
import { personFiles } from './person-files.ts';
import { personFields } from './person-view.ts';

/** A person as their administration sees them. */
export function managedPerson(school: School, person: Person) {
  const { hash, email, firstName, lastName, studentId, grade, birthdate } = person;
  const { active, phoneNumber, parentEmail, parentPhone, ...file } =
    personFiles(school).fileOf(person);
  const { displayName, profileImageUrl } = personFields(person);
  return {
    identity: {
      hash,
      emailAddress: email,
      firstName,
      lastName,
      pin: Number(accounts(school.region).pinOf(hash)),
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
    active,
    archived: person.isArchived,
    parentGroup: [...(person.parentGroup ?? [])],
    ...(birthdate && { birthdate: toDate(birthdate) }),
  };
}
