import { CheckinReasonType } from '#domain/checkin/checkin-rules.ts';
import type { AdditionalDate, EventInfo } from '#generated/event';
import { saveReason } from '../checkin/reasons.ts';
import {
  contentReleased,
  contentStore,
  place,
  placementsOf,
  remove,
  save,
  update,
} from '../content/content-store.ts';
import type { Content, Placement } from '../content/placement.ts';
import type { Person, School } from '../school.ts';
import { type EventData, eventKind } from './event-kind.ts';

/** Updates the check-in reason of an event with its title, points and switches. */
function saveReasonOf(school: School, info: EventInfo): EventInfo {
  const { id } = saveReason(school, {
    id: info.eventReasonId,
    name: info.title,
    icon: 'checkin-1',
    active: true,
    checkinReasonType: CheckinReasonType.EVENT,
    pointReward: info.points,
    allowCheckout: true,
    allowMultipleCheckins: !info.singleCheckIn,
    selfCheckIn: info.allowSelfCheckIn,
  });
  return { ...info, eventReasonId: id };
}

/** Adds an ID to each further day, so that a later edit can refer to it. */
function withDayIds(info: EventInfo): EventInfo {
  let lastId = Math.max(0, ...info.additionalDates.map(({ contentId }) => contentId));
  const additionalDates = info.additionalDates.map(day => ({
    ...day,
    contentId: day.contentId || ++lastId,
  }));
  return { ...info, additionalDates };
}

const prepare = (school: School, info: EventInfo) => saveReasonOf(school, withDayIds(info));

/**
 * Stores a new event. If it has further days, placing it creates a series with an event for each
 * day.
 */
export const saveEvent = (
  school: School,
  author: Pick<Person, 'hash'>,
  info: EventInfo,
  hash?: string,
): Content<EventData> =>
  save(school, eventKind, author, { info: prepare(school, info), people: new Map() }, hash);

/** Replaces the author's data and keeps the people. Returns a `ContentSaveResult`. */
export function changeEvent(school: School, content: Content<EventData>, info: EventInfo) {
  const { eventReasonId } = content.data.info;
  const prepared = prepare(school, { ...info, eventReasonId });
  const result = update(school, content, { ...content.data, info: prepared });
  for (const placement of placementsOf(school, content) as Placement<EventData>[]) {
    if (placement.state === 'live') placeDays(school, placement);
  }
  return result;
}

contentReleased.on((school, placement) => {
  if (eventKind.is(placement.content)) placeDays(school, placement as Placement<EventData>);
});

/** Updates the events of a series after a change of its dates. */
function placeDays(school: School, placement: Placement<EventData>): void {
  const { contextHash, content, owner, publishAt, unpublishAt, pinEnd } = placement;
  const { info } = content.data;
  const isSeries = placement.series?.contextHash === contextHash;
  if (placement.series ? !isSeries : !info.additionalDates.length) return;
  placement.series = { contentHash: content.hash, contextHash };

  const { contents, placements } = contentStore(school);
  const { eventStart, eventEnd, allDayEvent } = info;
  const days = [{ contentId: 0, eventStart, eventEnd, allDayEvent }, ...info.additionalDates];
  const wanted = new Set(days.map(({ contentId }) => `${contextHash}-${contentId}`));
  for (const one of placements.values()) {
    const isDay = one.series?.contextHash === contextHash && one !== placement;
    if (isDay && !wanted.has(one.contextHash)) remove(school, one, { hash: content.authorHash });
  }
  for (const day of days) {
    const hash = `${content.hash}-${day.contentId}`;
    const stored = contents.get(hash) as Content<EventData> | undefined;
    const dayInfo = infoOfDay(info, day, stored?.data.info.cancelled);
    if (stored) changeEvent(school, stored, dayInfo);
    const author = { hash: content.authorHash };
    const event = stored ?? saveEvent(school, author, dayInfo, hash);
    // If an event becomes a series, its people move to the first day.
    if (!stored && !day.contentId) event.data = { ...event.data, people: content.data.people };
    const dayContextHash = `${contextHash}-${day.contentId}`;
    if (placements.has(dayContextHash)) continue;
    const { series } = placement;
    const options = { contextHash: dayContextHash, publishAt, unpublishAt, pinEnd, series };
    place(school, event, owner, options);
  }
}

const infoOfDay = (
  info: EventInfo,
  { eventStart, eventEnd, allDayEvent }: Omit<AdditionalDate, '$typeName' | 'contentId'>,
  isCancelled = false,
): EventInfo => ({
  ...info,
  eventStart,
  eventEnd,
  allDayEvent,
  eventReasonId: 0,
  additionalDates: [],
  cancelled: info.cancelled || isCancelled,
});
