import type { AuthPerson } from '#domain/person/person-minimal.ts';

/** Returns the signed-in person in the form that cards use for authors. */
export function toAuthorView({ hash, avatarUrl, ...person }: AuthPerson) {
  const { displayName, firstName, lastName, badgeRoleName, badgeIconUrl, badgeIconColor } = person;
  return {
    personHash: hash,
    profileImageUrl: avatarUrl,
    displayName,
    firstName,
    lastName,
    badgeRoleName,
    badgeIconUrl,
    badgeIconColor,
  };
}
