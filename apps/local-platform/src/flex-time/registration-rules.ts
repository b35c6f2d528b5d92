/*
 * Holds the rules that are checked before a registration changes, and the view of a registration
 * that is sent to clients. `requireOpen` is for people who manage registrations and throws.
 * `selfServiceRefusal` is for students and returns a text, so that the caller can either send it
 * as an answer or throw it.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import {
  canManageActivityRegistration,
  canOverrideRegistration,
} from '#domain/flex-time/flex-time-rights.ts';
import { hasPeriodEnded, isPastDeadline } from '#domain/flex-time/flex-period.ts';
import { RESTRICTION_ERROR_MESSAGES } from '#domain/restriction/restriction-error.ts';
import { clock } from '../clock.ts';
import { requireRight } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import {
  type StoredInstance,
  type StoredRegistration,
  flexStore,
  registrationsIn,
  require,
} from './flex-store.ts';
import { flexActorOf, flexViews, offerOf } from './flex-views.ts';

/**
 * A call without an id is looked up as 0, which no seeded instance has, as their ids start at
 * 2001.
 */
export const findInstance = (school: School, id: number | undefined): StoredInstance =>
  require(flexStore(school).instances, id ?? 0, 'activity');

/**
 * Throws if the caller may not change the activity's registrations, or if the deadline has passed.
 */
export function requireOpen(school: School, caller: Person, instance: StoredInstance): void {
  const [actor, offer, now] = [flexActorOf(school, caller), offerOf(school, instance), clock.now()];
  if (canOverrideRegistration(actor, offer, now)) return;
  // From here on the method always throws. This line only decides which error it is: a lack of
  // rights, or a deadline that stops somebody who could otherwise manage the activity.
  requireRight(canManageActivityRegistration(actor, offer, now));
  throw new ConnectError('The registration deadline has passed', Code.FailedPrecondition);
}

/** Returns the reason why a student can't register for this activity, or leave it, now. */
export function selfServiceRefusal(
  school: School,
  instance: StoredInstance,
  { hash }: Person,
): string | undefined {
  const { activity, period } = offerOf(school, instance);
  const now = clock.now();
  // Leaving takes back the check-in, and with it the behavior for being late.
  if (registrationsIn(school, instance.periodId).get(hash)?.checkin?.isTardy) {
    // The check-in is looked up by period, so being late for one activity also blocks registering
    // for another one in the same period.
    return 'You have checked in late. Ask a teacher to change your activity.';
  }
  // Both the period and the activity must allow it; either one can refuse.
  if (!period.enableStudentSelfManagement || !activity.allowStudentToRegister) {
    return 'Students cannot register for this activity.';
  }
  // A period that is over is closed whatever its registration deadline says.
  const isOver = hasPeriodEnded(period, now);
  const isClosed = isOver || isPastDeadline(period.studentRegistrationDeadline, now);
  return isClosed ? RESTRICTION_ERROR_MESSAGES['REGISTRATION_CLOSED']!.message : undefined;
}

/** The `Registration` message. */
export const registrationView = (
  { id, cannotUnregister, personHash, instanceId }: StoredRegistration,
  school: School,
  views = flexViews(school),
) => ({
  id,
  cannotUnregister,
  personHash,
  registration: {
    case: 'flex' as const,
    value: views.instanceView(findInstance(school, instanceId)),
  },
});
