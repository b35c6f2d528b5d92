/*
 * Defines how events behave as a kind of content: their text and pictures, their cards, their
 * copies and who can open them. Both cards build on `sharedFields`, which joins the stored info
 * with values worked out for the viewer, such as their own status. Counts come from the `people`
 * map at each view and aren't stored.
 */
import { create } from '@bufbuild/protobuf';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { EventStatus } from '#domain/event/event-status.ts';
import { type EventInfo, EventInfoSchema } from '#generated/event';
import { type CardFacts, toTimestamp } from '../content/card-facts.ts';
import { contentKind } from '../content/content-kind.ts';
import { contentStore } from '../content/content-store.ts';
import type { Content } from '../content/placement.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { bannerOf } from '../libraries/banners.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { type Attendance, isGoing, statusOf } from './attendance.ts';
import { type EventData, timesOf } from './event-data.ts';
import { datesOf, dayHash } from './event-dates.ts';
import { countGuests } from './event-guests.ts';
import { managersOf, mayManageEvent } from './event-managers.ts';
import { saveReasonOf } from './event-reason.ts';

/**
 * An uploaded picture gives only an image, while a banner from the library also gives the banner
 * itself. If neither is found, the result is empty and the cards leave the picture out.
 */
function pictureOf(school: School, { eventBanner }: EventInfo) {
  if (eventBanner.case === 'eventBannerAsset' && eventBanner.value) {
    return { image: imageInfoOf(school, eventBanner.value) };
  }
  const banner = bannerOf(school, eventBanner.value);
  return banner ? { banner, image: banner.image } : {};
}

function sharedFields(event: EventData, { school, person }: SchoolActor) {
  const { info, people } = event;
  const { start, end } = timesOf(info);
  // Taking the image out leaves at most the banner in `picture`. The image travels separately
  // because the short card calls it `featuredImage` and the long one `image`.
  const { image, ...picture } = pictureOf(school, info);
  return {
    picture: image,
    fields: {
      ...picture,
      title: info.title,
      startTimestamp: toTimestamp(start),
      endTimestamp: toTimestamp(end),
      allDay: info.allDayEvent,
      allowGoing: info.allowGoing,
      hostedBy: info.eventHost,
      location: info.eventLocation,
      goingCount: countGuests(school, event, isGoing),
      // Only people who may edit the event receive the code itself.
      hasCode: !!info.eventCode,
      cancelled: info.cancelled,
      category: info.eventCategory,
      points: info.points,
      hasTickets: info.hasTickets,
      ticketPrice: info.ticketPrice,
      eventStatus: statusOf(people.get(person.hash)),
      eventReasonId: info.eventReasonId,
      allowSelfCheckIn: info.allowSelfCheckIn,
    },
  };
}

/**
 * The event's fields are spread after the facts, so they win where both have the same name.
 */
export function shortEventCard(event: EventData, facts: CardFacts, viewer: SchoolActor) {
  const { fields, picture } = sharedFields(event, viewer);
  return {
    ...facts,
    ...fields,
    body: event.info.description,
    eventManagers: managersOf(viewer.school, facts.contextHash),
    ...(picture && { featuredImage: picture }),
  };
}

export const eventKind = contentKind<EventData>({
  typeString: 'event',
  // The line breaks keep the last word of one field apart from the first word of the next. The
  // check-in code isn't part of this text.
  text: ({ info }) =>
    [info.title, info.description, info.eventHost, info.eventLocation, info.ticketInfo].join('\n'),
  // Only uploaded pictures are listed, not banners from the library.
  pictures: ({ info: { eventBanner } }) =>
    eventBanner.case === 'eventBannerAsset' && eventBanner.value ? [eventBanner.value] : [],
  ownPart: data => {
    // An event that follows no series is its own in full.
    if (!data.fromSeries) return data;
    const own = changedFields(data.fromSeries.info, data.info);
    // The differences are laid over an empty info, so what a day shares with its series is left at
    // the defaults. If only the location was changed, only the location is filled in.
    return { ...data, info: { ...create(EventInfoSchema), ...own } };
  },
  copyForSorla(data, own, school) {
    // An existing copy keeps its own reason ID, and a first copy starts with 0. The info is copied
    // before the change, so the source event keeps its ID.
    const info = { ...data.info, eventReasonId: own?.info.eventReasonId ?? 0 };
    // A first copy gets an empty map of its own, because sharing the source's map would mix the
    // attendance of both events.
    const people = own?.people ?? new Map<string, Attendance>();
    return { ...data, info: saveReasonOf(school, info), people };
  },
  shortView: (event, facts, viewer) => ({
    case: 'shortEventCard',
    value: { ...shortEventCard(event, facts, viewer), comment: facts.comment },
  }),
  longView(event, facts, viewer) {
    const { fields, picture } = sharedFields(event, viewer);
    const { description, ticketUrl, ticketInfo } = event.info;
    // Compares with the one current status of a person, so each person adds to at most one of
    // these counts.
    const countOf = (status: EventStatus) =>
      countGuests(viewer.school, event, attendance => statusOf(attendance) === status);
    return {
      case: 'longEventCard',
      value: {
        ...facts,
        ...fields,
        fullBody: description,
        ticketUrl,
        ticketInfo,
        eventManagers: managersOf(viewer.school, facts.contextHash),
        ticketCount: countGuests(viewer.school, event, ({ ticket }) => !!ticket),
        checkinCount: countOf(EventStatus.CHECKED_IN),
        checkoutCount: countOf(EventStatus.CHECKED_OUT),
        ...(picture && { image: picture }),
      },
    };
  },
  // An event without a start gets 0 and so ranks as the oldest, unlike in the event lists, where
  // it counts as the latest.
  dateOf: ({ info }) => timesOf(info).start?.getTime() ?? 0,
  /** Whether the author has removed the date of this day from its series. */
  isReplaced(school, { content: { hash }, series }) {
    // Neither an event outside a series nor the series itself can be a removed day.
    if (!series || series.contentHash === hash) return false;
    const { data } = contentStore(school).contents.get(series.contentHash) as Content<EventData>;
    // With the series "abc" and the dates 0 and 3, the day "abc-3" stays and "abc-2" counts as
    // replaced. `datesOf` always includes the ID 0, so the first day is never replaced.
    return datesOf(data.info).every(one => dayHash(series.contentHash, one.contentId) !== hash);
  },
  /**
   * People outside the event's group can see it if they are invited, have a ticket or manage it.
   */
  isOpenTo: (viewer, { content }) =>
    content.data.people.has(viewer.person.hash) || mayManageEvent(viewer, content),
});
