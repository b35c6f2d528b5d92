import { Code, ConnectError } from '@connectrpc/connect';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import type { AdditionalDate, EventInfo } from '#generated/event';
import { kindOf } from '../content/content-kind.ts';
import {
  contentChanged,
  contentReleased,
  contentStore,
  moveReactions,
  occurrencesOf,
  place,
  placementsOf,
  remove,
  save,
  update,
} from '../content/content-store.ts';
import type { Content, Placement } from '../content/placement.ts';
import { retagPhotos } from '../gallery/photos.ts';
import type { Person, School } from '../school.ts';
import type { EventData } from './event-data.ts';
import { type EventDate, NO_DATE, datesOf, dayHash, timeFields } from './event-dates.ts';
import { eventKind } from './event-kind.ts';
import { copyManagers, moveManagers } from './event-managers.ts';
import { saveReasonOf } from './event-reason.ts';

// An event on several days is stored as a series, which appears in no list, and an event for each
// day. The rule: a day takes over what has changed in the series, and keeps everything that is its
// own. "Changed" means since the day last took something over, because a blocked edit may be
// published weeks later. If both have changed, the series wins.

/**
 * Stores a new event with a check-in reason of its own, whatever its author has sent. If it has further
 * dates, placing it creates its days.
 */
export function saveEvent(
  school: School,
  author: Pick<Person, 'hash'>,
  given: EventInfo,
  hash?: string,
): Content<EventData> {
  const own = { ...withDateIds(school, given, hash), eventReasonId: 0 };
  const info = saveReasonOf(school, own);
  return save(school, eventKind, author, { info, people: new Map() }, hash);
}

/** Replaces the author's data and keeps the people. Returns a `ContentSaveResult`. */
export function changeEvent(school: School, content: Content<EventData>, info: EventInfo) {
  const series = seriesOf(school, content);
  if (series) return changeDay(school, series, content, info);
  noteSeenTimes(school, content);
  const whole = withDateIds(school, withDeletedDays(school, content, info), content.hash);
  return update(school, content, withInfo(school, content, whole));
}

/** Dates that are added to a day belong to its series, which gets them once the day is published. */
function changeDay(
  school: School,
  series: Content<EventData>,
  day: Content<EventData>,
  info: EventInfo,
) {
  const { additionalDates: addedDates } = info;
  if (findNewDates(school, series, addedDates).length && !isLive(school, series)) {
    const message = 'No dates can be added, because the event as a whole is blocked or deleted';
    throw new ConnectError(message, Code.FailedPrecondition);
  }
  const own = withInfo(school, day, { ...info, additionalDates: [] });
  return update(school, day, { ...own, addedDates });
}

const withInfo = (school: School, { data }: Content<EventData>, info: EventInfo): EventData => {
  const { eventReasonId } = data.info;
  return { ...data, info: saveReasonOf(school, { ...info, eventReasonId }) };
};

/** Cancels the event with all of its present dates. */
export function cancelEvent(school: School, event: Content<EventData>): void {
  const info = { ...event.data.info, cancelled: true };
  const cancelledDates = datesOf(info).map(({ contentId }) => contentId);
  update(school, event, { ...event.data, info, cancelledDates });
}

/**
 * Returns what the author edits. A series shows when its days are, also those that were moved. It has
 * no date of its own if its first day was deleted.
 */
export function authoredInfo(school: School, series: Content<EventData>): EventInfo {
  const { hash, data } = series;
  const { info } = data;
  const atPresent = <One extends EventDate>(date: One): One => {
    const day = findDay(school, hash, date.contentId)?.data;
    const isPassedOn = day && isDeepEqual(timeFields(day.fromSeries!.info), timeFields(date));
    return isPassedOn ? { ...date, ...timeFields(day.info) } : date;
  };
  const first = { ...timeFields(info), contentId: 0 };
  return {
    ...info,
    ...timeFields(isDeleted(school, series, first) ? NO_DATE : atPresent(first)),
    additionalDates: info.additionalDates
      .filter(one => !isDeleted(school, series, one))
      .map(atPresent),
  };
}

/**
 * The author has seen when each day is at present. Whatever differs from that now moves the day, and a
 * day that is moved again later stays where it is.
 */
function noteSeenTimes(school: School, series: Content<EventData>): void {
  for (const date of datesOf(series.data.info)) {
    const day = findDay(school, series.hash, date.contentId);
    if (!day || isDeleted(school, series, date)) continue;
    const { info, fromSeries } = day.data;
    const seen = { ...fromSeries!, info: { ...fromSeries!.info, ...timeFields(info) } };
    day.data = { ...day.data, fromSeries: seen };
  }
}

/** Deleted days aren't in the form, but somebody may publish them again. */
function withDeletedDays(school: School, series: Content<EventData>, info: EventInfo): EventInfo {
  const sent = new Set(info.additionalDates.map(({ contentId }) => contentId));
  const deleted = series.data.info.additionalDates.filter(
    one => !sent.has(one.contentId) && isDeleted(school, series, one),
  );
  const first = timeFields(info.eventStart ? info : series.data.info);
  return { ...info, ...first, additionalDates: [...info.additionalDates, ...deleted] };
}

/** Whether this day was deleted, but not its series. Its date can then be added again. */
function isDeleted(
  school: School,
  { hash }: Content,
  { contentId }: Pick<EventDate, 'contentId'>,
): boolean {
  const day = findDay(school, hash, contentId);
  const placements = day ? placementsOf(school, day) : [];
  return (
    placements.length > 0 && placements.every(one => one.state === 'deleted' && !one.stateInSeries)
  );
}

/** Returns the series to which a day belongs. */
function seriesOf(school: School, day: Content): Content<EventData> | undefined {
  const [placement] = placementsOf(school, day);
  const hash = placement?.series?.contentHash;
  if (!hash || hash === day.hash) return undefined;
  return contentStore(school).contents.get(hash) as Content<EventData>;
}

/** Returns the dates that the series lacks. The same call may arrive twice. */
function findNewDates(
  school: School,
  series: Content<EventData>,
  dates: readonly AdditionalDate[],
): AdditionalDate[] {
  const known = datesOf(authoredInfo(school, series)).map(timeFields);
  return dates.filter(one => !known.some(times => isDeepEqual(times, timeFields(one))));
}

/** Adds to the series what was added to one of its days. A blocked day waits. */
function passOnDates(school: School, day: Content<EventData>): void {
  const { addedDates = [] } = day.data;
  if (!addedDates.length || !isLive(school, day)) return;
  day.data = { ...day.data, addedDates: [] };
  const series = seriesOf(school, day)!;
  const info = authoredInfo(school, series);
  const dates = findNewDates(school, series, addedDates);
  if (!dates.length) return;
  changeEvent(school, series, { ...info, additionalDates: [...info.additionalDates, ...dates] });
}

const isLive = (school: School, content: Content): boolean =>
  placementsOf(school, content).some(({ state }) => state === 'live');

/** Adds an ID to each further date. The ID of a date that was removed isn't used again. */
function withDateIds(school: School, info: EventInfo, hash = ''): EventInfo {
  const { contents } = contentStore(school);
  let lastId = Math.max(0, ...info.additionalDates.map(({ contentId }) => contentId));
  while (contents.has(dayHash(hash, lastId + 1))) lastId++;
  const additionalDates = info.additionalDates.map(date => ({
    ...date,
    contentId: date.contentId || ++lastId,
  }));
  return { ...info, additionalDates };
}

const findDay = (school: School, seriesHash: string, dateId: number) =>
  contentStore(school).contents.get(dayHash(seriesHash, dateId)) as Content<EventData> | undefined;

contentChanged.on(followEvent);
contentReleased.on((school, { content }) => followEvent(school, content));

function followEvent(school: School, content: Content): void {
  if (!eventKind.is(content)) return;
  updateDays(school, content);
  passOnDates(school, content);
}

/** Creates, updates and removes the days of a series. Other events have none. */
function updateDays(school: School, series: Content<EventData>): void {
  if (!series.data.info.additionalDates.length) return;
  // A blocked edit reaches the days when somebody publishes it.
  const live = placementsOf(school, series).filter(({ state }) => state === 'live');
  if (!live.length) return;
  const days = new Map(
    datesOf(series.data.info).map(date => [date.contentId, updateDay(school, series, date)]),
  );
  for (const placement of live) placeDays(school, placement, days);
}

function updateDay(
  school: School,
  series: Content<EventData>,
  { contentId, ...date }: EventDate,
): Content<EventData> {
  const { commentingRoles } = series;
  const { info: shared, cancelledDates = [0] } = series.data;
  const info = {
    ...{ ...shared, ...timeFields(date), eventReasonId: 0, additionalDates: [] },
    cancelled: shared.cancelled && cancelledDates.includes(contentId),
  };
  const fromSeries = { info, commentingRoles };
  const day = findDay(school, series.hash, contentId);
  if (!day) {
    const data = { info: saveReasonOf(school, info), people: new Map(), fromSeries };
    const author = { hash: series.authorHash };
    const created = save(school, eventKind, author, data, dayHash(series.hash, contentId));
    created.commentingRoles = commentingRoles;
    if (!contentId) becomeFirstDay(school, series, created);
    return created;
  }
  const before = day.data.fromSeries!;
  if (isDeepEqual(before, fromSeries)) return day;
  if (!isDeepEqual(before.commentingRoles, commentingRoles)) day.commentingRoles = commentingRoles;
  const changed = { ...day.data.info, ...changesBetween(before.info, info) };
  update(school, day, { ...day.data, info: saveReasonOf(school, changed), fromSeries });
  return day;
}

/** The start and the end of a day change together, so that neither remains without the other. */
function changesBetween(before: EventInfo, after: EventInfo): Partial<EventInfo> {
  const isMoved = !isDeepEqual(timeFields(before), timeFields(after));
  return { ...changedFields(before, after), ...(isMoved && timeFields(after)) };
}

/** When an event gets its first further date, its people and photos stay with its first day. */
function becomeFirstDay(school: School, series: Content<EventData>, day: Content<EventData>) {
  day.data = { ...day.data, people: series.data.people };
  series.data = { ...series.data, people: new Map() };
  retagPhotos(school, series.hash, day.hash);
}

function placeDays(
  school: School,
  placement: Placement,
  days: ReadonlyMap<number, Content<EventData>>,
): void {
  const { contextHash, content, owner, publishAt, unpublishAt, pinEnd } = placement;
  const { programContextHash } = placement;
  const series = (placement.series ??= { contentHash: content.hash, contextHash });
  // The series may have got further dates from a day that was unblocked while the days were updated.
  for (const one of occurrencesOf(school, placement)) {
    if (kindOf(one.content).isReplaced?.(school, one))
      remove(school, one, { hash: content.authorHash });
  }
  const shared = {
    ...{ publishAt, unpublishAt, pinEnd, series },
    ...(programContextHash && { programContextHash }),
  };
  const firstHash = dayHash(contextHash, 0);
  for (const [id, day] of days) {
    const hash = dayHash(contextHash, id);
    if (contentStore(school).placements.has(hash)) continue;
    if (isDeleted(school, content, { contentId: id })) continue;
    const placed = place(school, day, owner, { ...shared, contextHash: hash });
    if (id) {
      copyManagers(school, firstHash, hash);
    } else {
      moveManagers(school, contextHash, hash);
      moveReactions(school, placement, placed.placement);
    }
  }
}
