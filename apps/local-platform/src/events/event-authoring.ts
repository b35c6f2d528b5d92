/*
 * Lets authors write and edit events, including ones with additional dates. The shared authoring
 * calls do the general work and get two kinds of functions from here: rules that check an event
 * and apply changes to it, and access to the stored event or series. Reading an event for editing
 * is the one call that is wrapped, to return its times in UTC.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { isBlank } from '#domain/content/is-blank.ts';
import { fromDateTime, toDateTimeUtc } from '#domain/date/proto-date-converters.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { type DateTime, DateTimeSchema } from '#generated/common';
import type { AdditionalDate, DeltaEventInfo, EventInfo } from '#generated/event';
import { Event } from '#generated/services/event';
import { AUTHORING_ACCESS, storedAuthoringCalls } from '../content/authoring-calls.ts';
import { TEXT_LIMITS, allowedHtml, requireLength } from '../content/written-text.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { bannerOf } from '../libraries/banners.ts';
import { platformService } from '../platform-service.ts';
import { readDeltas } from '../read-deltas.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import { eventKind } from './event-kind.ts';
import { authoredInfo, changeEvent, saveEvent } from './event-series.ts';

const refuse = (message: string) => new ConnectError(message, Code.InvalidArgument);

/**
 * Equal times are refused too. If either time is missing, there is nothing to compare and the day
 * passes.
 */
function checkDay({ eventStart, eventEnd }: Pick<AdditionalDate, 'eventStart' | 'eventEnd'>): void {
  const isReversed = eventStart && eventEnd && fromDateTime(eventEnd) <= fromDateTime(eventStart);
  if (isReversed) throw refuse('The event must end after it starts');
}

/**
 * An empty value passes for both kinds of picture, so an event can be without one.
 */
function checkPicture({ school }: SchoolActor, { eventBanner }: EventInfo): void {
  if (eventBanner.case === 'eventBannerAsset') {
    if (eventBanner.value) imageInfoOf(school, eventBanner.value);
  } else if (eventBanner.value && !bannerOf(school, eventBanner.value)) {
    throw refuse('There is no such banner');
  }
}

function check(actor: SchoolActor, info: EventInfo, before?: EventInfo): EventInfo {
  if (isBlank(info.title)) throw refuse('The title is missing');
  requireLength(info.title, TEXT_LIMITS.headline);
  requireLength(info.description, TEXT_LIMITS.body);
  for (const day of [info, ...info.additionalDates]) checkDay(day);
  checkPicture(actor, info);
  if (info.points < 0 || info.ticketPrice < 0) throw refuse('This number is too low');
  // Only a changed number needs a right, and any one of the allocation rights is enough. Someone
  // without them can edit an event that keeps its 20 points, but can't raise it to 30 or create
  // one with points.
  if (info.points !== (before?.points ?? 0)) {
    requireRight(PointsRights.ALLOCATE.some(one => actor.has(one)));
  }
  // An unchanged description is kept as it is. Otherwise an editor without the permission for
  // formats would strip the author's formatting just by changing the title.
  const { description } = info;
  return description === before?.description
    ? info
    : { ...info, description: allowedHtml(actor, description) };
}

/**
 * Both banner fields map to one choice in the event, so they are taken out of the general deltas.
 * If the hash is set and the asset cleared, the hash wins. If both are cleared, the first entry is
 * used and leaves an empty banner. Without either delta the old banner stays.
 */
function change(info: EventInfo, changes: DeltaEventInfo): EventInfo {
  const { eventBannerAsset, eventBannerHash, additionalDates, ...deltas } = changes;
  const banners = [
    ['eventBannerHash', eventBannerHash] as const,
    ['eventBannerAsset', eventBannerAsset] as const,
  ].filter(([, delta]) => delta);
  // A change set may set one of the fields and clear the other. The one that is set counts.
  const [banner] = banners.filter(([, delta]) => delta?.newString).concat(banners);
  return {
    ...info,
    ...readDeltas(deltas),
    ...(banner && { eventBanner: { case: banner[0], value: banner[1]!.newString } }),
    // An empty list looks the same as a missing one, so it changes nothing.
    ...(additionalDates.length && { additionalDates }),
  };
}

/** The times of an event arrive in the author's time zone, but are returned in UTC for editing. */
const toUtc = (time: DateTime | undefined) =>
  time && create(DateTimeSchema, toDateTimeUtc(fromDateTime(time)));
/**
 * Works for the event and for its additional dates, since both have these two fields. Missing
 * times stay missing.
 */
const timesInUtc = <Day extends Pick<AdditionalDate, 'eventStart' | 'eventEnd'>>(day: Day) => ({
  ...day,
  eventStart: toUtc(day.eventStart),
  eventEnd: toUtc(day.eventEnd),
});

/**
 * The functions for storage are bound to the school here, so the shared calls can work with events
 * without knowing how a series is stored.
 */
export const eventAuthoring = platformService(Event, AUTHORING_ACCESS, school => {
  const calls = storedAuthoringCalls(
    school,
    eventKind,
    { check, change },
    {
      infoOf: content => authoredInfo(school, content),
      save: (author, info) => saveEvent(school, author, info),
      update: (content, info) => changeEvent(school, content, info),
    },
  );
  return {
    ...calls,
    // Must come after the spread, or the shared version would replace it.
    getInfo(query, context) {
      const info = calls.getInfo(query, context);
      return { ...timesInUtc(info), additionalDates: info.additionalDates.map(timesInUtc) };
    },
  };
});
