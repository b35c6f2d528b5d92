import { addMinutes } from 'date-fns/addMinutes';
import { isSameDay } from 'date-fns/isSameDay';
import {
  hasPeriodEnded,
  isFlexTimeSelfManagerOrHigher,
  periodEnd,
  periodStart,
} from '#domain/flex-time';
import type { RestrictionCode } from '#domain/restriction';
import { recordBehavior } from '../behaviors/record-behavior.ts';
import { pointsSourceOf } from '../checkin/check-in.ts';
import { checkins } from '../checkin/checkins.ts';
import { defineReasonRules } from '../checkin/reason-rules.ts';
import { clock } from '../clock.ts';
import { endPass, runningPassesOf } from '../hall-pass/pass-lifecycle.ts';
import { revoke } from '../points/ledger.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { flexStore, registrationsIn } from './flex-store.ts';

/** How long before and after a period people can check in, if the school restricts it. */
const GRACE_MINUTES = 10;

function findRegistration(school: School, reasonId: number, personHash: string) {
  const instance = [...flexStore(school).instances.values()].find(
    ({ checkinReasonId }) => checkinReasonId === reasonId,
  );
  if (!instance) return undefined;
  const registration = registrationsIn(school, instance.periodId).get(personHash);
  return registration?.instanceId === instance.id ? registration : undefined;
}

defineReasonRules('FLEX_TIME', {
  refusalsOf(school, { reason, person, by, isTardy, force, bypassMultiCheck }) {
    if (force) requireRight(isFlexTimeSelfManagerOrHigher(actorOf(school, by)));
    const registration = findRegistration(school, reason.id, person.hash);
    if (!registration) return ['NOT_REGISTERED'];

    const refusals: RestrictionCode[] = [];
    const period = flexStore(school).periods.get(registration.periodId)!;
    const now = clock.now();
    const isInTime =
      addMinutes(periodStart(period), -GRACE_MINUTES) <= now &&
      now <= addMinutes(periodEnd(period), GRACE_MINUTES);
    if (!force && !isInTime && getSetting(school, 'FTM_RESTRICT_CHECK_IN_TIMES')) {
      refusals.push('CHECKIN_TIME');
    }
    if (isTardy && !getSetting(school, 'FTM_ENABLE_TARDY_CHECK_IN')) refusals.push('NO_TARDY');
    if (registration.checkin && !bypassMultiCheck) refusals.push('ALREADY_CHECKED_IN');
    return refusals;
  },

  checkedIn(school, record, { reason, person: { hash }, by, isTardy }) {
    const registration = findRegistration(school, reason.id, hash)!;
    // A second check-in corrects the first, and earns nothing more.
    const earlier = checkins(school).byId.get(registration.checkin?.id ?? 0);
    if (earlier) {
      revoke(school, pointsSourceOf(earlier));
      checkins(school).byId.delete(earlier.id);
    }
    registrationsIn(school, registration.periodId).set(hash, { ...registration, checkin: record });

    if (getSetting(school, 'FTM_AUTO_END_HALL_PASS_ON_CHECK_IN')) {
      for (const pass of runningPassesOf(school, hash)) endPass(school, pass, by);
    }
    if (isTardy) {
      const typeId = getSetting(school, 'FTM_AUTO_ASSIGNED_BEHAVIOR');
      recordBehavior(school, { typeId, studentHash: hash, issuedBy: by.hash });
    }
  },

  /** The scanned activity's place in the present period of today, else in the next. */
  scannedReasonId(school, activityId) {
    const { instances, periods } = flexStore(school);
    const now = clock.now();
    return [...instances.values()]
      .filter(instance => instance.activityId === activityId)
      .map(instance => ({ instance, period: periods.get(instance.periodId)! }))
      .filter(({ period }) => isSameDay(periodStart(period), now) && !hasPeriodEnded(period, now))
      .sort((a, b) => +periodStart(a.period) - +periodStart(b.period))[0]?.instance.checkinReasonId;
  },
});
