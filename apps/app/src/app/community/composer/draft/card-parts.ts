import { loadImage } from '#ui/asset/image-size.ts';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import type { AuthPerson } from '#domain/person/person-minimal.ts';

/**
 * Returns an uploaded picture in the form that cards use. Undefined if it can't be loaded, and the
 * card is shown without it.
 */
export async function toCardPicture(path: string) {
  try {
    const { naturalWidth: width, naturalHeight: height } = await loadImage(toAssetUrl(path));
    return { size: { raw: { path, width, height } } };
  } catch {
    return undefined;
  }
}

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
