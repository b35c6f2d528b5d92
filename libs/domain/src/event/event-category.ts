import type { ValueOf } from '../type/value-of.ts';
import { toEnumValue } from '../type/enum-value.ts';

/** In the order in which they are offered. */
export const EventCategory = {
  ACADEMICS: 'ACADEMICS',
  ARTS: 'ARTS',
  CLUBS: 'CLUBS',
  FAMILIES: 'FAMILIES',
  FIELD_TRIP: 'FIELD_TRIP',
  FUNDRAISER: 'FUNDRAISER',
  SCHOOL_DAY: 'SCHOOL_DAY',
  SOCIAL: 'SOCIAL',
  SPORTS: 'SPORTS',
  OTHER: 'OTHER',
} as const;
export type EventCategory = ValueOf<typeof EventCategory>;

const LOOKS: Readonly<Record<EventCategory, readonly [text: string, color: string]>> = {
  ACADEMICS: ['Academics', '#1669f1'],
  ARTS: ['Arts and music', '#7126eb'],
  CLUBS: ['Clubs', '#1cb445'],
  FAMILIES: ['Families', '#f846d1'],
  FIELD_TRIP: ['Field trip', '#10bdca'],
  FUNDRAISER: ['Fundraiser', '#ea4335'],
  SCHOOL_DAY: ['School day', '#ffb700'],
  SOCIAL: ['Social', '#9f77e1'],
  SPORTS: ['Sports', '#ff6d01'],
  OTHER: ['Other', '#62748a'],
};

/** The category that a text names. Unknown and missing ones count as OTHER. */
export const toEventCategory = (text: string | undefined): EventCategory =>
  toEnumValue(EventCategory, text, EventCategory.OTHER);

export const getEventCategoryPrettyString = (category: string | undefined): string =>
  LOOKS[toEventCategory(category)][0];

/** Fills and markers only: text in these colors is not always readable. */
export const getEventCategoryColor = (category: string | undefined): string =>
  LOOKS[toEventCategory(category)][1];
