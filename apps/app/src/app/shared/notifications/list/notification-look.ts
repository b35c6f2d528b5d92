/*
 * Works out how a notification is drawn: which picture it gets and which parts of its title are
 * names. The type is asked first; only if it yields no picture do the display data count, and only
 * then are names marked. Markup is stripped from the title before it is split, so the parts are
 * plain text.
 */
import type { NotificationType } from '#domain/notification/notification-type.ts';
import {
  isBadgeNotification,
  isChallengeResponseDeniedNotification,
  isPointsNotification,
} from '#domain/notification/notification-kind.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import type { Notification } from '#generated/notification';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';

interface TitlePart {
  readonly text: string;
  readonly isName: boolean;
}

/**
 * The kind decides which other field exists, so it must be checked before src, type or isDenied is
 * read.
 */
type Picture =
  | { readonly kind: 'points'; readonly type: PointsHistoryType }
  | { readonly kind: 'badge' }
  | { readonly kind: 'challenge'; readonly isDenied: boolean }
  | { readonly kind: 'avatar'; readonly src: string };

/**
 * Points types that are missing here get the CUSTOM icon in pictureOfType().
 */
const POINTS_ICONS: Partial<Record<NotificationType, PointsHistoryType>> = {
  POINTS_EVENT_CHECKIN: PointsHistoryType.EVENT_CHECKIN,
  POINTS_IMAGE_CHALLENGE: PointsHistoryType.IMAGE_CHALLENGE_RESPONSE,
  POINTS_TEXT_CHALLENGE: PointsHistoryType.TEXT_CHALLENGE_RESPONSE,
  POINTS_POLL: PointsHistoryType.POLL_RESPONSE,
};

/**
 * Returns a notification's picture, and its title split into plain text and names. The picture
 * depends first on the notification's type.
 */
export function notificationLook(notification: Notification): {
  readonly picture: Picture;
  readonly title: readonly TitlePart[];
} {
  const { display, image } = notification;
  const title = stripHtml(notification.title);
  const preview: Picture = { kind: 'avatar', src: getImageUrl(image, 'preview') };
  // The cast checks nothing at run time. A type that matches no known kind gives undefined, and
  // the display data decide.
  const ofType = pictureOfType(notification.notificationType as NotificationType, preview);

  if (!ofType && display.case === 'displayPerson') {
    // Either person may be missing. That leaves an empty name, which splitAtNames() ignores.
    const { person, otherPerson } = display.value;
    return {
      picture: { kind: 'avatar', src: person?.profileImageUrl ?? '' },
      title: splitAtNames(title, [person?.displayName ?? '', otherPerson?.displayName ?? '']),
    };
  }
  if (!ofType && display.case === 'displayPersonTitle') {
    const { titlePrefix, displayName } = display.value;
    // Leaves exactly one space before the name, whether the prefix ends in none or in several.
    // This title replaces the notification's own.
    const prefix = { text: `${titlePrefix.trimEnd()} `, isName: false };
    return { picture: preview, title: [prefix, { text: displayName, isName: true }] };
  }
  return { picture: ofType ?? preview, title: [{ text: title, isName: false }] };
}

function pictureOfType(type: NotificationType, preview: Picture): Picture | undefined {
  if (isPointsNotification(type)) {
    return { kind: 'points', type: POINTS_ICONS[type] ?? PointsHistoryType.CUSTOM };
  }
  if (isBadgeNotification(type)) return { kind: 'badge' };
  const isDenied = isChallengeResponseDeniedNotification(type);
  if (isDenied || type === 'CHALLENGE_INVITE') return { kind: 'challenge', isDenied };
  // Returning the preview instead of undefined matters for EVENT_INVITE: it keeps the display data
  // from changing the picture or title.
  return type === 'EVENT_INVITE' ? preview : undefined;
}

function splitAtNames(title: string, names: readonly string[]): TitlePart[] {
  let parts: TitlePart[] = [{ text: title, isName: false }];
  // Longer names go first, or Al would cut Alma into 'Al' and 'ma'. Empty names are dropped,
  // because splitting at an empty string would break the text into single characters.
  for (const name of names.filter(Boolean).sort((a, b) => b.length - a.length)) {
    // split() removes the name, so it is put back before every piece but the first. 'Al and '
    // split at Al gives '' and ' and ', which become '', Al and ' and '.
    const around = (text: string, index: number) => [
      ...(index ? [{ text: name, isName: true }] : []),
      { text, isName: false },
    ];
    // Parts already marked as names stay whole, so Al is not searched for inside Alma.
    parts = parts.flatMap(part => (part.isName ? part : part.text.split(name).flatMap(around)));
  }
  // Drops the empty pieces that arise where a name starts or ends the text.
  return parts.filter(({ text }) => text);
}
