import {
  type SchemaPathTree,
  disabled,
  required,
  requiredError,
  validate,
} from '@angular/forms/signals';
import { fromDateTimeUtc, toDateTime } from '#domain/date/proto-date-converters.ts';
import { toEventCategory } from '#domain/event/event-category.ts';
import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { AdditionalDate, EventInfo } from '#generated/event';
import { requiredText } from '#ui/form/required-text.ts';
import { BODY_LIMIT, textLimit } from '../draft/text-limit.ts';
import { type EventDay, NEW_DAY, findDayError } from './event-day.ts';
import { EventMessages } from './event-messages.ts';

export const TITLE_LIMIT = 70;

type SharedField =
  | 'title'
  | 'description'
  | 'eventHost'
  | 'eventLocation'
  | 'allowGoing'
  | 'eventCode'
  | 'points'
  | 'ticketUrl'
  | 'ticketInfo'
  | 'ticketPrice'
  | 'hasTickets'
  | 'singleCheckIn'
  | 'allowSelfCheckIn'
  | 'eventReasonId'
  | 'eventCategory';

/** The event as it is sent, except for its banner, its days and two switches of the form. */
export interface EventDraft extends Pick<PlainMessage<EventInfo>, SharedField> {
  /** The hash of a banner from the library. Empty if there is an uploaded picture. */
  readonly bannerHash: string;
  /** The path of an uploaded picture. Empty if there is a banner from the library. */
  readonly bannerAsset: string;
  readonly sellsOnline: boolean;
  readonly sellsInPerson: boolean;
  /** Contains at least one day. */
  readonly days: readonly EventDay[];
}

export const EMPTY_EVENT: EventDraft = {
  title: '',
  description: '',
  eventHost: '',
  eventLocation: '',
  allowGoing: true,
  eventCode: '',
  points: 0,
  ticketUrl: '',
  ticketInfo: '',
  ticketPrice: 0,
  hasTickets: false,
  singleCheckIn: false,
  allowSelfCheckIn: false,
  eventReasonId: 0,
  eventCategory: '',
  bannerHash: '',
  bannerAsset: '',
  sellsOnline: false,
  sellsInPerson: false,
  days: [NEW_DAY],
};

/** The ID of the first day of a saved event. Only further days have one at the backend. */
const FIRST_DAY = -1;

type DayInfo = Pick<AdditionalDate, 'allDayEvent' | 'eventStart' | 'eventEnd'>;

const toDay = ({ allDayEvent, eventStart, eventEnd }: DayInfo, contentId: number): EventDay => ({
  allDay: allDayEvent,
  start: eventStart ? fromDateTimeUtc(eventStart) : null,
  end: eventEnd ? fromDateTimeUtc(eventEnd) : null,
  contentId,
});

/**
 * The backend returns the times of an event in UTC, but expects them in this device's time zone.
 */
export const fromDay = ({ allDay, start, end }: EventDay) => ({
  allDayEvent: allDay,
  ...(start && { eventStart: toDateTime(start) }),
  ...(end && { eventEnd: toDateTime(end) }),
});

/**
 * Separates the first day, whose date is the event's own, from the further ones. A saved event lacks
 * it after somebody has deleted that day.
 */
export function splitDays(days: readonly EventDay[]) {
  const isSaved = days.some(({ contentId }) => contentId);
  const first = isSaved ? days.find(({ contentId }) => contentId === FIRST_DAY) : days[0];
  return { first, further: days.filter(day => day !== first) };
}

export function fromEventInfo(info: EventInfo): EventDraft {
  const keys = Object.keys(EMPTY_EVENT).filter(key => key in info) as SharedField[];
  const shared = Object.fromEntries(keys.map(key => [key, info[key]]));
  const { eventBanner, additionalDates, ticketUrl, ticketInfo } = info;
  return {
    ...EMPTY_EVENT,
    ...shared,
    eventCategory: toEventCategory(info.eventCategory),
    bannerHash: eventBanner.case === 'eventBannerHash' ? eventBanner.value : '',
    bannerAsset: eventBanner.case === 'eventBannerAsset' ? eventBanner.value : '',
    sellsOnline: !!ticketUrl,
    sellsInPerson: !!ticketInfo,
    days: [
      // An event without a date of its own has further ones, and its first day was deleted.
      ...(info.eventStart || !additionalDates.length ? [toDay(info, FIRST_DAY)] : []),
      ...additionalDates.map(day => toDay(day, day.contentId)),
    ],
  };
}

export function eventSchema(path: SchemaPathTree<EventDraft>): void {
  const message = EventMessages.GENERIC_ERROR;
  requiredText(path.title, { message });
  textLimit(path.title, TITLE_LIMIT, EventMessages.EVENT_TITLE);
  textLimit(path.description, BODY_LIMIT, EventMessages.EVENT_DESCRIPTION);
  required(path.eventCategory, { message: EventMessages.CATEGORY_ERROR });
  requiredText(path.ticketUrl, {
    message,
    when: ({ valueOf }) => valueOf(path.hasTickets) && valueOf(path.sellsOnline),
  });
  requiredText(path.ticketInfo, {
    message,
    when: ({ valueOf }) => valueOf(path.hasTickets) && valueOf(path.sellsInPerson),
  });
  disabled(path.allowSelfCheckIn, { when: ({ valueOf }) => !valueOf(path.allowGoing) });
  disabled(path.eventCode, {
    when: ({ valueOf }) => !valueOf(path.allowGoing) || !valueOf(path.allowSelfCheckIn),
  });
  validate(path.bannerHash, ({ value, valueOf }) =>
    value() || valueOf(path.bannerAsset) ? undefined : requiredError(),
  );
  validate(path.days, ({ value }) =>
    value().some(day => findDayError(day, value())) ? { kind: 'days' } : undefined,
  );
}
