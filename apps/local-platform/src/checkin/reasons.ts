/*
 * Defines the check-in reasons a school starts with, and stores, finds and updates them. New
 * schools get the short default list, others the full table. Seeded and saved reasons alike pass
 * through `toStored`, which derives the flat restriction fields, the type and the school. Deletion
 * adds an ID to `deletedIds` without removing the map entry, and the lookups here apply that set,
 * so code that reads `byId` directly must expect deleted reasons.
 */
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { CheckinReasonType } from '#domain/checkin/checkin-rules.ts';
import { type CheckinReason, CheckinReasonSchema } from '#generated/checkin';
import { type School, schoolData } from '../school.ts';

type ReasonInit = MessageInitShape<typeof CheckinReasonSchema>;

const KIOSK = { availableInKiosk: true };
const IN_AND_OUT = { allowCheckout: true, allowMultipleCheckins: true };

// prettier-ignore
const REASONS: readonly [name: string, icon: string, color: string, ReasonInit][] = [
  ['Late arrival', 'tardy', '#C2410C', { ...KIOSK, behaviorId: 7, hallPassId: 6 }],
  ['Library', 'library', '#80579D', { ...KIOSK, ...IN_AND_OUT, pointReward: 5, selfCheckIn: true, autoEndHallPass: true }],
  ['Study hall', 'checkin-5', '#1168C9', { ...KIOSK, showAbsentees: true, restriction: { grades: ['8'] } }],
  ['Health office', 'health', '#B43C6D', { ...IN_AND_OUT, autoEndHallPass: true }],
  ['Breakfast club', 'checkin-4', '#8E6001', { ...KIOSK, selfCheckIn: true, pointReward: 1 }],
  ['Lunch detention', 'checkin-2', '#D93025', { consequenceId: 4, enableStudentPhoto: true }],
  ['Basketball game', 'athletics', '#3A7463', { blockNoAccess: true, enableStudentPhoto: true, pointReward: 10 }],
  ['Late bus', 'checkin-3', '', { restriction: { restrictedCheckinReasonId: 3 } }],
  ['Staff meeting', 'office', '#067488', { selfCheckIn: true, restriction: { roles: ['TEACHER', 'STAFF'] } }],
  ['Summer school', 'checkin-1', '#F5A623', { active: false }],
];

/** The reasons of a new school. They don't refer to other records. */
export const DEFAULT_REASONS: readonly ReasonInit[] = REASONS.slice(0, 4).map(
  ([name, icon, color]) => ({ name, icon, color, active: true }),
);

/**
 * The ID is the position in the table, counted from 1, so rows can't be reordered freely: "Late
 * bus" refers to ID 3, which is "Study hall".
 */
export const seedReasons = (school: School): CheckinReason[] =>
  REASONS.map(([name, icon, color, rules], index) => {
    // Reads `active` from the table row and not from the created message, so that a missing value
    // can become true and an explicit false survives, as for "Summer school".
    const fields = { id: index + 1, name, icon, color, active: rules.active ?? true };
    return toStored(school, { ...create(CheckinReasonSchema, rules), ...fields });
  });

const defaultReasons = (school: School): CheckinReason[] =>
  DEFAULT_REASONS.map((reason, index) =>
    toStored(school, { ...create(CheckinReasonSchema, reason), id: index + 1 }),
  );

const isShownAsLate = ({ icon }: CheckinReason): boolean => icon === 'tardy';

/** A deleted reason stays in `byId`, because past check-ins still show its name. */
export const reasons = schoolData(school => {
  const all = school.isNew ? defaultReasons(school) : seedReasons(school);
  return {
    byId: new Map(all.map(one => [one.id, one])),
    deletedIds: new Set<number>(),
    /**
     * The reasons for late arrivals. They are recognized by their icon, and stay in the attendance
     * reports when it changes.
     */
    lateIds: new Set(all.filter(isShownAsLate).map(({ id }) => id)),
  };
});

export const isSchoolReason = ({ checkinReasonType }: CheckinReason): boolean =>
  checkinReasonType === CheckinReasonType.CHECKIN;

/** Returns the reasons that managers maintain, without those of events and flex activities. */
export function schoolReasons(school: School): CheckinReason[] {
  // Inactive reasons are included, so callers that want only active ones filter the result.
  const { byId, deletedIds } = reasons(school);
  return [...byId.values()].filter(one => isSchoolReason(one) && !deletedIds.has(one.id));
}

export function findReason(school: School, id: number): CheckinReason {
  const { byId, deletedIds } = reasons(school);
  // A deleted reason is reported like one that never existed. An inactive one is still found.
  const reason = deletedIds.has(id) ? undefined : byId.get(id);
  if (!reason) throw new ConnectError('There is no such check in reason', Code.NotFound);
  return reason;
}

/** Updates the reason, or creates it if it has no ID. */
export function saveReason(school: School, fields: ReasonInit): CheckinReason {
  const { byId, lateIds } = reasons(school);
  // The message is built from `fields` alone. On an update, a field that is left out falls back to
  // its default and doesn't keep its stored value.
  const reason = create(CheckinReasonSchema, fields);
  // The next ID relies on entries staying in the map after deletion. With ten reasons the new one
  // gets 11, even if one of the ten is deleted. If entries were removed, the size could lead to an
  // ID that is already taken.
  const saved = toStored(school, { ...reason, id: reason.id || byId.size + 1 });
  byId.set(saved.id, saved);
  if (isShownAsLate(saved)) lateIds.add(saved.id);
  return saved;
}

/** The nested restriction is the valid one. The flat fields repeat it for older clients. */
function toStored(school: School, reason: CheckinReason): CheckinReason {
  // Flat fields that come in are ignored and rebuilt from the nested restriction, or emptied
  // without one. For "Late bus" the flat `restrictedCheckinReasonId` becomes 3, which the seeding
  // of check-ins uses to skip it. The counts restart at 0, as they are filled in per request.
  const { restriction } = reason;
  return {
    ...reason,
    sorlaId: school.id,
    checkinReasonType: reason.checkinReasonType || CheckinReasonType.CHECKIN,
    totalCheckinCount: 0,
    numberOfAbsentees: 0,
    roles: restriction?.roles ?? [],
    grades: restriction?.grades ?? [],
    userLists: restriction?.userLists ?? [],
    stickerIds: restriction?.stickerIds ?? [],
    sorlagrouphashes: restriction?.sorlaGroupHashes ?? [],
    restrictedCheckinReasonId: restriction?.restrictedCheckinReasonId ?? 0,
    membershipList: restriction?.membershipList,
    restrictionId: restriction?.id ?? 0,
  };
}
