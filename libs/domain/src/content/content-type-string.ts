import { Permission } from '../role/permission.ts';
import type { ValueOf } from '../type/value-of.ts';
import { ContentType } from './content-type.ts';

/** How routes and content metadata name the kinds of content. */
export const ContentTypeString = {
  SMS_MESSAGE: 'sms_message',
  POST: 'post',
  FULL_GRAPHIC: 'fullGraphic',
  VIDEO: 'video',
  ANNOUNCEMENT: 'announcement',
  EVENT: 'event',
  POLL: 'poll',
  CHALLENGE_RESPONSE: 'challenge_response',
  CHALLENGE: 'challenge',
  FILE: 'file',
  BIRTHDAY: 'birthday',
  COMMENT: 'comment',
  GROUP: 'group',
} as const;
export type ContentTypeString = ValueOf<typeof ContentTypeString>;

/** What the app and the platform both know about a kind of content. */
export interface ContentTypeInfo {
  readonly typeString: ContentTypeString;
  readonly contentType: ContentType;
  /** Needed to place it in the Sorla's feed. Absent for kinds that nobody places there by hand. */
  readonly createPermission?: Permission;
  /** Needed to place it in a group that one does not own. */
  readonly groupCreatePermission?: Permission;
}

type PermissionName = keyof typeof Permission;

// prettier-ignore
const table: Record<ContentTypeString, [ContentType, PermissionName?, PermissionName?]> = {
  post:               [ContentType.POST,         'CONTENT_POST_CREATE',         'GROUP_CONTENT_POST_CREATE'],
  video:              [ContentType.VIDEO,        'CONTENT_VIDEO_CREATE',        'GROUP_CONTENT_VIDEO_CREATE'],
  event:              [ContentType.EVENT,        'CONTENT_EVENT_CREATE',        'GROUP_CONTENT_EVENTS_CREATE'],
  announcement:       [ContentType.ANNOUNCEMENT, 'CONTENT_ANNOUNCEMENT_CREATE', 'GROUP_CONTENT_ANNOUNCEMENT_CREATE'],
  challenge:          [ContentType.CHALLENGE,    'CONTENT_CHALLENGE_CREATE',    'GROUP_CONTENT_CHALLENGE_CREATE'],
  poll:               [ContentType.POLL,         'CONTENT_POLL_CREATE',         'GROUP_CONTENT_POLL_CREATE'],
  sms_message:        [ContentType.SMS_MESSAGE,  'CONTENT_SMS_MESSAGE_CREATE',  'GROUP_CONTENT_SMS_MESSAGE_CREATE'],
  fullGraphic:        [ContentType.INSPIRATION,  'CONTENT_FULL_GRAPHIC_CREATE', 'GROUP_CONTENT_FULL_GRAPHIC_CREATE'],
  file:               [ContentType.FILE],
  birthday:           [ContentType.BIRTHDAY],
  challenge_response: [ContentType.CHALLENGE_RESPONSE],
  comment:            [ContentType.COMMENT],
  group:              [ContentType.GROUP],
};

export function contentTypeInfo(typeString: ContentTypeString): ContentTypeInfo {
  const [contentType, inSorla, inGroup] = table[typeString];
  return {
    typeString,
    contentType,
    ...(inSorla && { createPermission: Permission[inSorla] }),
    ...(inGroup && { groupCreatePermission: Permission[inGroup] }),
  };
}
