import type { PersonViewMinimal } from '#generated/person';

/** A person as every screen knows them. What is not known is an empty text. */
export interface PersonMinimal {
  readonly hash: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly displayName: string;
  readonly avatarUrl: string;
  readonly badgeRoleName: string;
  readonly badgeIconUrl: string;
  readonly badgeIconColor: string;
  readonly studentId: string;
  readonly grade: string;
  readonly filename: string;
  readonly role: string;
}

/** The signed-in person. */
export interface AuthPerson extends PersonMinimal {
  readonly email: string;
  readonly loginCount: number;
  readonly dateCreated: Date | undefined;
}

/** Converts the person of a message, or the one in the ID token, which has fewer fields. */
export function fromPersonMinimalProto({
  personHash: hash = '',
  firstName = '',
  lastName = '',
  displayName = '',
  profileImageUrl: avatarUrl = '',
  badgeRoleName = '',
  badgeIconUrl = '',
  badgeIconColor = '',
  studentId = '',
  grade = '',
  filename = '',
  role = '',
}: Partial<PersonViewMinimal>): PersonMinimal {
  return {
    hash,
    firstName,
    lastName,
    displayName,
    avatarUrl,
    badgeRoleName,
    badgeIconUrl,
    badgeIconColor,
    studentId,
    grade,
    filename,
    role,
  };
}
