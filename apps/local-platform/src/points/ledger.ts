import { NotificationType } from '#domain/notification/notification-type.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { clock } from '../clock.ts';
import { escapeHtml } from '../escape-html.ts';
import { notify } from '../notifications/notify.ts';
import { personDeleted } from '../people/people-events.ts';
import { type School, schoolData } from '../school.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import type { Award, PointsEntry } from './points-entry.ts';
import { seedAwards } from './seed-awards.ts';

/** Every change of points, by ID. Totals, ranks and reports are calculated from it. */
export const ledger = schoolData(school => {
  const entries = new Map<number, PointsEntry>(
    seedAwards(school).map((given, index) => [index + 1, { ...given, id: index + 1 }]),
  );
  // The seeded entries have no sources.
  return {
    lastId: entries.size,
    entries,
    idsBySource: new Map<string, number[]>(),
    /** Records from before get no points if they are corrected. */
    resetAt: new Date(0),
  };
});

/** Removes all points that were given so far. */
export function resetLedger(school: School): void {
  ledger(school).entries.clear();
  ledger(school).resetAt = clock.now();
}

export const allEntries = (school: School): PointsEntry[] => [...ledger(school).entries.values()];

/** Returns the points that were given for a record. */
function entriesFrom(school: School, source = ''): PointsEntry[] {
  // Searching all entries would take seconds when hundreds of people are moved at once.
  const { entries, idsBySource } = ledger(school);
  return (idsBySource.get(source) ?? []).flatMap(id => entries.get(id) ?? []);
}

personDeleted.on((school, { hash }) => {
  const { entries } = ledger(school);
  for (const entry of entries.values()) {
    if (entry.personHash === hash) entries.delete(entry.id);
  }
});

/**
 * The notifications for the types of points that are celebrated. Behaviors and consequences have
 * their own notifications.
 */
const NOTIFICATION_TYPES: Partial<Record<PointsHistoryType, NotificationType>> = {
  [PointsHistoryType.CUSTOM]: NotificationType.POINTS_CUSTOM,
  [PointsHistoryType.EVENT_CHECKIN]: NotificationType.POINTS_EVENT_CHECKIN,
  [PointsHistoryType.POLL_RESPONSE]: NotificationType.POINTS_POLL,
  [PointsHistoryType.IMAGE_CHALLENGE_RESPONSE]: NotificationType.POINTS_IMAGE_CHALLENGE,
  [PointsHistoryType.TEXT_CHALLENGE_RESPONSE]: NotificationType.POINTS_TEXT_CHALLENGE,
};

/**
 * Adds or removes points, and notifies a person who gets some. The caller has checked the rights.
 * Does nothing if the module is off.
 */
export function award(school: School, given: Award): PointsEntry | undefined {
  if (!sorlaSettings(school).featureToggle.trackingEnabled) return undefined;
  if (given.date && given.date < ledger(school).resetAt) return undefined;
  const entry = recordPoints(school, given);
  const { type, points, personHash, reason } = given;
  const notificationType = NOTIFICATION_TYPES[type];
  if (entry && notificationType && personHash && points > 0) {
    const title = `You earned ${points} ${points === 1 ? 'point' : 'points'}`;
    const notification = { notificationType, title, body: escapeHtml(reason) };
    notify(school, [personHash], () =>
      ledger(school).entries.has(entry.id) ? notification : undefined,
    );
  }
  return entry;
}

/** Adds an entry without a notification, for seed data. Zero points create no entry. */
export function recordPoints(school: School, given: Award): PointsEntry | undefined {
  if (!Number.isInteger(given.points)) throw new RangeError('Points are whole numbers');
  if (!given.points) return undefined;
  const book = ledger(school);
  const entry = { ...given, id: ++book.lastId, date: given.date ?? clock.now() };
  book.entries.set(entry.id, entry);
  const { source } = given;
  if (source) book.idsBySource.set(source, [...(book.idsBySource.get(source) ?? []), entry.id]);
  return entry;
}

/** Moves the points for a record to its corrected date. Their number stays as it was given. */
export function redate(school: School, source: string, date: Date): void {
  const { entries } = ledger(school);
  for (const entry of entriesFrom(school, source)) entries.set(entry.id, { ...entry, date });
}

/** Removes the points for a record that was archived. Returns false if it had none. */
export function revoke(school: School, source = ''): boolean {
  const { entries, idsBySource } = ledger(school);
  const revoked = entriesFrom(school, source);
  for (const { id } of revoked) entries.delete(id);
  idsBySource.delete(source);
  return revoked.length > 0;
}

/**
 * Replaces the points for a record that was corrected. Existing ones are replaced even if the module
 * is off, because nobody could give them again when it is back on.
 */
export const replaceAward: typeof award = (school, given) =>
  revoke(school, given.source) ? recordPoints(school, given) : award(school, given);
