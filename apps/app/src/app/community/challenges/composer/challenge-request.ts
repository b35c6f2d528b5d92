import { toDateTime } from '#domain/date/proto-date-converters.ts';
import type { ChallengeInfo } from '#generated/challenge';
import type {
  ChallengePicture,
  ChallengeRecord,
} from '#app/community/challenge-data/challenge-content-info-service.ts';

type Picture<Kind extends 'banner' | 'badge'> = ChallengeInfo[Kind];

const hashOf = (picture: ChallengePicture | null) =>
  picture && 'bannerHash' in picture ? picture.bannerHash : undefined;
export const assetOf = (picture: ChallengePicture | null) =>
  picture && 'asset' in picture ? picture.asset : undefined;

/**
 * Returns the field for a picture. A missing field keeps an uploaded picture, and an empty one removes
 * any. Pictures from the library are always sent, because a missing field removes them.
 */
function pictureField<Kind extends 'banner' | 'badge'>(
  kind: Kind,
  picture: ChallengePicture | null,
  saved: ChallengePicture | null = null,
): Partial<Record<Kind, Picture<Kind>>> {
  const [hash, asset] = [hashOf(picture), assetOf(picture)];
  if (!hash && !hashOf(saved) && asset === assetOf(saved)) return {};
  const field = asset
    ? { case: `${kind}Asset`, value: asset }
    : { case: `${kind}Hash`, value: hash ?? '' };
  return { [kind]: field } as Partial<Record<Kind, Picture<Kind>>>;
}

/** `saved` is the stored challenge. Undefined for a new one. */
export function toRequest(challenge: ChallengeRecord, saved?: ChallengeRecord) {
  const { title, body, type, privacy, color, commentsAllowed, requiresApproval } = challenge;
  return {
    title,
    body,
    type,
    privacy,
    color,
    commentsAllowed,
    requiresApproval,
    pointValue: challenge.points,
    allowedRoles: [...challenge.allowedRoles],
    ...(challenge.dueDate && { dueDate: toDateTime(challenge.dueDate) }),
    ...pictureField('banner', challenge.banner, saved?.banner),
    ...pictureField('badge', challenge.badge, saved?.badge),
  };
}
