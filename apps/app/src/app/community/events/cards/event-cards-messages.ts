import { formatCount } from '#ui/text/format-count.ts';

/** The person's status in words, for screen readers. */
const STATES: Readonly<Record<string, string>> = {
  CHECKED_IN: 'Checked In',
  CHECKED_OUT: 'Checked Out',
  GOING: "I'm Going",
  CHECK_IN: 'Check In?',
  CHECK_OUT: 'Check out?',
  INTERESTED: 'Interested',
  INVITED: "I'm Invited",
  NOT_GOING: 'Not Going',
};

export const EventCardsMessages = {
  STATE: (status: string | undefined) => STATES[status ?? ''] ?? 'RSVP',
  GOING: 'Going',
  MAYBE: 'Maybe',
  CANT_GO: "Can't go",
  CHECK_IN: 'Check In',
  CHECK_OUT: 'Check Out',
  CODE_FAILED: 'The check in could not be opened',

  ALL_DAY: 'All Day',
  PAST_EVENT: 'PAST EVENT',
  CANCELLED: 'Event Cancelled',
  CANCELLED_TAG: 'Cancelled',
  TICKETS: 'TICKETS',
  ADD_PHOTOS: 'Add Photos',
  GOING_COUNT: (count: number) => `${formatCount(count)} going`,

  HOSTED_BY: (host: string) => `Hosted by ${host}`,
  NEEDS_TICKET: 'This event requires a ticket',
  BUY_TICKET: 'Buy a ticket',
  ADD_TO_CALENDAR: 'Add to Calendar',
  RESPONDED: 'Responded',
  EVENT_GALLERY: 'EVENT GALLERY',

  CALENDAR_NO_START: 'Cannot add event to Calendar, missing start date & time.',
  CALENDAR_ALREADY_ADDED: (title: string) => `Event "${title}" already added to your calendar!`,
  CALENDAR_FAILED: 'An error occured, please try again.',
} as const;
