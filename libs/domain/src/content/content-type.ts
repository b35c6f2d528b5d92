/*
 * Names the kinds of content item, with keys equal to their values, and derives the type from the
 * same object so that the two can't drift apart.
 */
import type { ValueOf } from '../type/value-of.ts';

/** The kinds of content item. */
export const ContentType = {
  COMPUTE: 'COMPUTE',
  GROUP: 'GROUP',
  POST: 'POST',
  IMAGE: 'IMAGE',
  COMMENT: 'COMMENT',
  VIDEO: 'VIDEO',
  EVENT: 'EVENT',
  ANNOUNCEMENT: 'ANNOUNCEMENT',
  INSPIRATION: 'INSPIRATION',
  BIRTHDAY: 'BIRTHDAY',
  PROGRAM: 'PROGRAM',
  SORLA: 'SORLA',
  POLL: 'POLL',
  FILE: 'FILE',
  CHALLENGE: 'CHALLENGE',
  CHALLENGE_RESPONSE: 'CHALLENGE_RESPONSE',
  SMS_MESSAGE: 'SMS_MESSAGE',
} as const;
export type ContentType = ValueOf<typeof ContentType>;
