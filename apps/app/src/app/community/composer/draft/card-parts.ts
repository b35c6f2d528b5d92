import { loadImage } from '#ui/asset/image-size.ts';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import type { AuthPerson } from '#domain/person/person-minimal.ts';

/** An uploaded picture as cards know it. Undefined if it can't be loaded: the card does without. */
export async function toCardPicture(path: string) {
  try {
    const { naturalWidth: width, naturalHeight: height } = await loadImage(toAssetUrl(path));
    return { size: { raw: { path, width, height } } };
  } catch {
    return undefined;
  }
}

/** The signed-in person as the author of a card. */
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
