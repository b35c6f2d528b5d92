import { CheckinReasonType } from '#domain/checkin/checkin-rules.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import type { RestrictionCode } from '#domain/restriction/restriction-error.ts';
import type { CheckinReason } from '#generated/checkin';
import { collectNotices } from '../behaviors/collect-notices.ts';
import { hasCaused } from '../behaviors/follow-sources.ts';
import { countForAutomations, recordBehavior } from '../behaviors/record-behavior.ts';
import { completeEarliestConsequence } from '../behaviors/record-consequence.ts';
import { clock } from '../clock.ts';
import { grantPass } from '../hall-pass/grant-pass.ts';
import { endPass, runningPassesOf } from '../hall-pass/pass-lifecycle.ts';
import { isOnList } from '../hall-pass/pass-rights.ts';
import { award } from '../points/ledger.ts';
import { currentClass } from '../schedules/sections.ts';
import type { Person, School } from '../school.ts';
import { restrictionRefusals } from './admission.ts';
import { type StoredCheckin, checkins, checkinsOn } from './checkins.ts';

export interface Attempt {
  readonly reason: CheckinReason;
  readonly person: Person;
  /** The person who makes the check-in: a staff member, a kiosk, or the person who checks in. */
  readonly by: Person;
  readonly note?: string;
  readonly isTardy?: boolean;
  readonly listId?: number;
  /** Ignores the restriction and the "No Access" list. */
  readonly force?: boolean;
  /** Ignores the limit of one check-in a day. */
  readonly bypassMultiCheck?: boolean;
  /** The IDs of the guests who come along. */
  readonly guests?: readonly number[];
  /** What people typed who check themselves in. */
  readonly code?: string;
  /** Whether they scanned the QR code, which replaces the typed one. */
  readonly bypassCode?: boolean;
}

/** Keeps the check-ins of its own reasons, and decides who may check in there. */
interface ReasonKeeper {
  checkIn(school: School, attempt: Attempt): RestrictionCode[];
  checkOut(school: School, attempt: Attempt): RestrictionCode[];
  mayCheckPeopleIn(school: School, reason: CheckinReason, caller: Person): boolean;
  /** The reason that counts now for something whose QR code was scanned. */
  scannedReasonId?(school: School, scannedId: number): number | undefined;
}

const keepers = new Map<string, ReasonKeeper>();

/** Hands the reasons of that type to another topic. Call it at the top level of a file there. */
export function defineReasonKeeper(type: string, keeper: ReasonKeeper): void {
  keepers.set(type, keeper);
}

export const keeperOf = ({
  checkinReasonType,
}: Pick<CheckinReason, 'checkinReasonType'>): ReasonKeeper | undefined =>
  keepers.get(checkinReasonType);

/** Checks a person in and runs the reason's automations, or returns why not. The caller has checked the rights. */
export function checkIn(school: School, attempt: Attempt): RestrictionCode[] {
  const keeper = keeperOf(attempt.reason);
  if (keeper) return keeper.checkIn(school, attempt);
  const refusals = refusalsOf(school, attempt);
  if (refusals.length) return refusals;

  const { reason, person, by, note = '', isTardy = false, listId = 0 } = attempt;
  const store = checkins(school);
  const record: StoredCheckin = {
    id: ++store.lastId,
    reasonId: reason.id,
    personHash: person.hash,
    byHash: by.hash,
    time: clock.now(),
    note,
    isKiosk: by.role === 'KIOSK',
    isTardy,
    listId,
    currentClass: currentClass(school, person.hash),
  };
  store.byId.set(record.id, record);
  awardCheckinPoints(school, record, reason);
  // Ending comes first, or it would end what the same check-in assigns.
  if (reason.autoEndHallPass) {
    for (const pass of runningPassesOf(school, person.hash)) endPass(school, pass, by);
  }
  const hasPass = grantPass(school, reason.hallPassId, person.hash, by.hash, sourceOf(record));
  runAutomations(school, record, reason, { hasPass });
  return [];
}

/**
 * Completes, records and counts what the reason asks for. If the check-in has a hall pass of its own,
 * the behavior brings no second one. A correction describes the past, so it creates no hall pass, and
 * keeps the behavior if the former reason has caused it, too.
 */
export function runAutomations(
  school: School,
  record: StoredCheckin,
  reason: CheckinReason,
  { hasPass = false, isCorrection = false },
): void {
  const { personHash: studentHash, byHash: issuedBy, time } = record;
  const given = { studentHash, issuedBy, source: sourceOf(record) };
  if (reason.consequenceId) {
    completeEarliestConsequence(school, { ...given, typeId: reason.consequenceId, time });
  }
  const notices = collectNotices(school);
  const behavior = {
    ...given,
    typeId: reason.behaviorId,
    hasPass,
    ...(isCorrection && { issuedAt: time }),
  };
  const isKept = isCorrection && hasCaused(school, given.source, reason.behaviorId);
  if (!isKept) recordBehavior(school, behavior, notices.announce);
  countForAutomations(school, record, triggerOf(record, reason), notices.announce);
  notices.send();
}

/** What the automations count. */
export const triggerOf = (
  { personHash: studentHash, time: issuedAt }: StoredCheckin,
  type: CheckinReason,
) => ({ kind: 'checkinReason', type, studentHash, issuedAt }) as const;

/** Ends the person's latest open check-in of today, or returns why not. */
export function checkOut(school: School, attempt: Attempt): RestrictionCode[] {
  const { reason, person, by, note = '' } = attempt;
  const keeper = keeperOf(reason);
  if (keeper) return keeper.checkOut(school, attempt);
  if (!reason.allowCheckout) return ['CHECKOUT_NOT_ALLOWED'];
  const open = checkinsOn(school, clock.now(), reason.id).findLast(
    ({ personHash, checkout }) => personHash === person.hash && !checkout,
  );
  if (!open) return ['NOT_CHECKED_IN'];
  open.checkout = { time: clock.now(), byHash: by.hash, note };
  return [];
}

/** Identifies the check-in in what follows from it. */
export const sourceOf = ({ id }: StoredCheckin) => `checkin:${id}`;

export function awardCheckinPoints(
  school: School,
  record: StoredCheckin,
  reason: CheckinReason,
  give = award,
) {
  const isEvent = reason.checkinReasonType === CheckinReasonType.EVENT;
  give(school, {
    personHash: record.personHash,
    type: isEvent ? PointsHistoryType.EVENT_CHECKIN : PointsHistoryType.CHECKIN,
    points: reason.pointReward,
    reason: reason.name,
    issuedBy: record.byHash,
    source: sourceOf(record),
    date: record.time,
  });
}

function refusalsOf(school: School, attempt: Attempt): RestrictionCode[] {
  const { reason, person, force, bypassMultiCheck } = attempt;
  if (!reason.active) return ['INACTIVE_REASON'];
  const now = clock.now();
  const refusals = force ? [] : [...restrictionRefusals(school, reason.restriction, now)(person)];
  if (!force && reason.blockNoAccess && isOnList(school, 'NO_ACCESS', person.hash)) {
    refusals.push('NO_ACCESS');
  }
  const isSecond =
    !reason.allowMultipleCheckins &&
    checkinsOn(school, now, reason.id).some(({ personHash }) => personHash === person.hash);
  if (isSecond && !bypassMultiCheck) refusals.push('ALREADY_CHECKED_IN');
  return refusals;
}
