/*
 * Lists the reasons for a change of points and turns a received text into one of them and into its
 * label. Both functions accept any text, so callers needn't check it first.
 */
import type { ValueOf } from '../type/value-of.ts';
import { isEnumValue } from '../type/enum-value.ts';

/** What points were given or taken for. */
export const PointsHistoryType = {
  PRAISE: 'PRAISE',
  GUIDANCE: 'GUIDANCE',
  CONSEQUENCE: 'CONSEQUENCE',
  CHECKIN: 'CHECKIN',
  EVENT_CHECKIN: 'EVENT_CHECKIN',
  IMAGE_CHALLENGE_RESPONSE: 'IMAGE_CHALLENGE_RESPONSE',
  TEXT_CHALLENGE_RESPONSE: 'TEXT_CHALLENGE_RESPONSE',
  POLL_RESPONSE: 'POLL_RESPONSE',
  CUSTOM: 'CUSTOM',
} as const;
export type PointsHistoryType = ValueOf<typeof PointsHistoryType>;

/**
 * The compiler demands a label for each type, so a new type can't be added without one.
 */
const LABELS: Readonly<Record<PointsHistoryType, string>> = {
  PRAISE: 'Praise',
  GUIDANCE: 'Guidance',
  CONSEQUENCE: 'Consequence',
  CHECKIN: 'Check in',
  EVENT_CHECKIN: 'Event check in',
  IMAGE_CHALLENGE_RESPONSE: 'Photo challenge',
  TEXT_CHALLENGE_RESPONSE: 'Text challenge',
  POLL_RESPONSE: 'Poll',
  CUSTOM: 'Custom',
};

/** A type that this version doesn't know reads as CUSTOM. */
export const toPointsHistoryType = (type: string): PointsHistoryType =>
  isEnumValue(PointsHistoryType, type) ? type : PointsHistoryType.CUSTOM;

/**
 * Going through toPointsHistoryType means that the lookup always finds a label: an unknown
 * 'RAFFLE' becomes CUSTOM and reads "Custom".
 */
export const pointsHistoryLabel = (type: string): string => LABELS[toPointsHistoryType(type)];
