import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import type { EventDay, EventTimes } from './event-day.ts';
import { FIRST_DAY, fromDay } from './event-draft.ts';

const timesOf = ({ allDay, start, end }: EventTimes): EventTimes => ({ allDay, start, end });

const hasSavedDays = (days: readonly EventDay[]) => days.some(({ contentId }) => contentId);

/**
 * Separates the first day, whose date is the event's own, from the further ones. A saved event lacks
 * it after somebody has deleted that day.
 */
export function splitDays(days: readonly EventDay[]) {
  const first = hasSavedDays(days)
    ? days.find(({ contentId }) => contentId === FIRST_DAY)
    : days[0];
  return { first, further: days.filter(day => day !== first) };
}

/**
 * Applies the days that the author has moved or added to the current ones, which colleagues may have
 * moved, added or deleted since the draft was begun. If both have moved a day, the author wins.
 */
export function mergeDays(
  current: readonly EventDay[],
  own: readonly EventDay[],
): readonly EventDay[] {
  // The event is still being created, and nobody else can edit it.
  if (!hasSavedDays(own)) return own;
  const find = (days: readonly EventDay[], { contentId }: EventDay) =>
    days.find(one => contentId && one.contentId === contentId);
  const changed = own.filter(day => !isDeepEqual(day.saved, timesOf(day)));
  const merged = current.map(day => ({ ...day, ...timesOf(find(changed, day) ?? day) }));
  // An earlier attempt may have saved a new day, although its answer was lost.
  const unknown = current.filter(day => !find(own, day)).map(fromDay);
  const added = changed
    .filter(day => !find(current, day))
    // A day that was moved by the author and deleted by a colleague becomes a new one.
    .map(day => ({ ...timesOf(day), contentId: 0 }))
    .filter(day => !unknown.some(times => isDeepEqual(times, fromDay(day))));
  return [...merged, ...added];
}
