/*
 * Handles check-ins whose reason belongs to flex time, by registering a keeper for that reason
 * type on import. An attempt is traced from its reason to an instance and to the person's
 * registration, then either refused with codes or stored on that registration. Points and
 * behaviors carry a source made of the period and the person, which is how later corrections and
 * removals find them. Only the first check-in gives points and ends hall passes, while a change of
 * tardiness also updates the behavior.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { isSameDay } from 'date-fns/isSameDay';
import { CheckinReasonType, CheckinRights } from '#domain/checkin/checkin-rules.ts';
import { hasPeriodEnded, periodEnd, periodStart } from '#domain/flex-time/flex-period.ts';
import { isFlexTimeSelfManagerOrHigher } from '#domain/flex-time/flex-time-rights.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import type { RestrictionCode } from '#domain/restriction/restriction-error.ts';
import { Permission } from '#domain/role/permission.ts';
import { recordBehavior } from '../behaviors/record-behavior.ts';
import { type Attempt, defineReasonKeeper } from '../checkin/check-in.ts';
import { clock } from '../clock.ts';
import { endPass, runningPassesOf } from '../hall-pass/pass-lifecycle.ts';
import { replaceAward, revoke } from '../points/ledger.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { takenBack } from '../taken-back.ts';
import { type StoredRegistration, flexStore, registrationsIn } from './flex-store.ts';

/** How long before and after a period people can check in, if the school limits that. */
const GRACE_MINUTES = 10;

/** Identifies a person's attendance in a period, of which only the latest check-in counts. */
const sourceOf = ({ periodId, personHash }: StoredRegistration) => `flex:${periodId}:${personHash}`;

/** For a registration that is removed or replaced. */
export function takeBackCheckin(school: School, registration: StoredRegistration): void {
  // Without a check-in, the points are from an earlier activity in this period that was cancelled.
  if (!registration.checkin) return;
  // The points and whatever else hangs on the check-in are found by the same source, so both steps
  // have to use sourceOf.
  revoke(school, sourceOf(registration));
  takenBack.emit(school, { sources: new Set([sourceOf(registration)]) });
}

/**
 * Each instance has its own check-in reason, so the reason alone tells the activity and the
 * period.
 */
function findRegistration(school: School, { reason, person }: Attempt) {
  const instance = [...flexStore(school).instances.values()].find(
    ({ checkinReasonId }) => checkinReasonId === reason.id,
  );
  if (!instance) return undefined;
  const registration = registrationsIn(school, instance.periodId).get(person.hash);
  // A person has at most one place in a period. If it is in another activity, they count as not
  // registered for this one.
  return registration?.instanceId === instance.id ? registration : undefined;
}

function refusalsOf(school: School, registration: StoredRegistration, attempt: Attempt) {
  const period = flexStore(school).periods.get(registration.periodId)!;
  const now = clock.now();
  // Both ends are included. For a period from 10:00 to 10:45, check-ins count as in time from 9:50
  // to 10:55.
  const isInTime =
    addMinutes(periodStart(period), -GRACE_MINUTES) <= now &&
    now <= addMinutes(periodEnd(period), GRACE_MINUTES);
  const refusals: RestrictionCode[] = [];
  // Force lifts only the time limit. The two checks below still apply to a forced attempt.
  if (!attempt.force && !isInTime && getSetting(school, 'FTM_RESTRICT_CHECK_IN_TIMES')) {
    refusals.push('CHECKIN_TIME');
  }
  const mayBeTardy = getSetting(school, 'FTM_ENABLE_TARDY_CHECK_IN');
  if (attempt.isTardy && !mayBeTardy) refusals.push('NO_TARDY');
  // A repeated check-in passes only with bypassMultiCheck, and is then treated as a correction.
  if (registration.checkin && !attempt.bypassMultiCheck) refusals.push('ALREADY_CHECKED_IN');
  return refusals;
}

/** A second check-in corrects the first one, and gives no further points. */
function checkIn(school: School, attempt: Attempt): RestrictionCode[] {
  const { reason, person, by, note = '', isTardy = false, force } = attempt;
  // Throws instead of returning a code, because a missing right is not a refusal about the
  // student.
  if (force) requireRight(isFlexTimeSelfManagerOrHigher(actorOf(school, by)));
  const registration = findRegistration(school, attempt);
  if (!registration) return ['NOT_REGISTERED'];
  const refusals = refusalsOf(school, registration, attempt);
  if (refusals.length) return refusals;

  // Kept from the old registration, since the steps below depend on whether there was a check-in
  // and whether it was tardy.
  const { checkin: before } = registration;
  // A correction keeps the time of the first check-in, and its note unless a new one is sent. The
  // tardiness is always replaced, so leaving it out means on time.
  const checkin = {
    time: before?.time ?? clock.now(),
    isTardy,
    note: note || (before?.note ?? ''),
  };
  // The registration is replaced by a copy, not changed in place, so objects read earlier keep
  // their old state.
  registrationsIn(school, registration.periodId).set(person.hash, { ...registration, checkin });
  const source = sourceOf(registration);
  if (!before) {
    // Replaces instead of adding, because points from a cancelled activity of the same period may
    // exist under this source.
    replaceAward(school, {
      personHash: person.hash,
      type: PointsHistoryType.CHECKIN,
      points: reason.pointReward,
      reason: reason.name,
      issuedBy: by.hash,
      source,
    });
    if (getSetting(school, 'FTM_AUTO_END_HALL_PASS_ON_CHECK_IN')) {
      for (const pass of runningPassesOf(school, person.hash)) endPass(school, pass, by);
    }
  }
  // On a first check-in the old value is undefined, so this also holds for someone who is on time.
  // A correction that changes just the note skips the block.
  if (isTardy !== before?.isTardy) {
    // Sent before the new behavior is recorded. Both use the same source, so the reverse order
    // could take back the new one too.
    takenBack.emit(school, { sources: new Set([source]), correction: { source } });
    const typeId = getSetting(school, 'FTM_AUTO_ASSIGNED_BEHAVIOR');
    const behavior = { typeId, studentHash: person.hash, issuedBy: by.hash, source };
    if (isTardy) recordBehavior(school, behavior);
  }
  // An empty list means that the check-in was accepted.
  return [];
}

defineReasonKeeper(CheckinReasonType.FLEX_TIME, {
  checkIn,
  checkOut: () => ['CHECKOUT_NOT_ALLOWED'],

  // Without the general right, managing kiosks is enough, but only while the school has the flex
  // time kiosk turned on.
  mayCheckPeopleIn: (school, _reason, caller) =>
    hasPermission(school, caller, ...CheckinRights.CHECK_PEOPLE_IN) ||
    (hasPermission(school, caller, Permission.KIOSK_MANAGE) && getSetting(school, 'FTM_KIOSK')),

  /** Finds the scanned activity in the current period of today, or in the next one. */
  scannedReasonId(school, activityId) {
    const { instances, periods } = flexStore(school);
    const now = clock.now();
    // The earliest period of today that has not ended wins. At 10:20, with periods at 8:00, 10:00
    // and 13:00 of 45 minutes each, this is the one at 10:00. At 11:00 it is the one at 13:00.
    // Without a match the result is undefined.
    return [...instances.values()]
      .filter(instance => instance.activityId === activityId)
      .map(instance => ({ instance, period: periods.get(instance.periodId)! }))
      .filter(({ period }) => isSameDay(periodStart(period), now) && !hasPeriodEnded(period, now))
      .sort((a, b) => +periodStart(a.period) - +periodStart(b.period))[0]?.instance.checkinReasonId;
  },
});
