import { create } from '@bufbuild/protobuf';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { PersonViewMinimalSchema } from '#generated/person';
import type { Person } from '../school.ts';

export const displayNameOf = ({ displayName, firstName, lastName }: Person): string =>
  displayName ?? `${firstName} ${lastName}`.trim();

/** The fields about a person that all messages share. */
export function personFields(person: Person) {
  const { hash, firstName, lastName, role, studentId, grade, isArchived } = person;
  const { name, iconUrl, iconColor } = roleFromType(role);
  return {
    personHash: hash,
    displayName: displayNameOf(person),
    firstName,
    lastName,
    profileImageUrl: person.avatarUrl ?? '',
    filename: person.photoFilename ?? '',
    badgeRoleName: name,
    badgeIconUrl: iconUrl,
    badgeIconColor: iconColor,
    archived: isArchived,
    studentId,
    grade,
    role,
  };
}

/** Returns a person in the form that other messages contain. Only staff may receive it. */
export const personView = (person: Person) => create(PersonViewMinimalSchema, personFields(person));

/** For everybody else. At a kiosk, an ID number is all it takes to act as its owner. */
export const publicPersonView = (person: Person) => ({
  ...personView(person),
  studentId: '',
  grade: '',
});
