import { format } from 'date-fns/format';
import { hasPeriodEnded, periodStart } from '#domain/flex-time/flex-period.ts';
import { isFlexTimeAdmin } from '#domain/flex-time/flex-time-rights.ts';
import type { NotificationType } from '#domain/notification/notification-type.ts';
import { isStaffRole } from '#domain/role/staff-roles.ts';
import { clock } from '../clock.ts';
import { escapeHtml } from '../escape-html.ts';
import { notify } from '../notifications/notify.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { takeBackCheckin } from './flex-checkins.ts';
import {
  type StoredInstance,
  type StoredRegistration,
  flexStore,
  registrationsFor,
  registrationsIn,
} from './flex-store.ts';

const TITLES = {
  FLEX_TIME_ACTIVITY_ASSIGNED: 'You were assigned to an activity',
  FLEX_TIME_ACTIVITY_REGISTERED: 'You were registered for an activity',
  FLEX_TIME_ACTIVITY_UNASSIGNED: 'You were taken off an activity',
  FLEX_TIME_ACTIVITY_REMOVED: 'An activity was cancelled',
  FLEX_TIME_ACTIVITY_CAPACITY_EXCEEDED: 'An activity has more students than seats',
} satisfies Partial<Record<NotificationType, string>>;

/**
 * The last registration when each activity had too many students. Only the latest notification about
 * it is listed.
 */
const lastOverfull = schoolData(() => new Map<number, number>());

function isOverfull(school: School, { id }: StoredInstance): boolean {
  const { activities, instances } = flexStore(school);
  const instance = instances.get(id);
  const limit = instance && activities.get(instance.activityId)!.registrationLimit;
  return !!limit && registrationsFor(school, instance).length > limit;
}

/**
 * Notifies people of their registration, unless the period is over or they have registered
 * themselves.
 */
function announce(
  school: School,
  notificationType: keyof typeof TITLES,
  instance: StoredInstance,
  hashes: readonly string[],
  byHash: string,
): void {
  const { activities, instances, periods, lastId } = flexStore(school);
  let period = periods.get(instance.periodId)!;
  if (hasPeriodEnded(period, clock.now())) return;
  /** With the activity, time and names as they are now, or as they last were. */
  const describe = () => {
    const { activityId } = instances.get(instance.id) ?? instance;
    period = periods.get(instance.periodId) ?? period;
    const time = format(periodStart(period), 'EEEE, MMM d, h:mm a');
    return {
      notificationType,
      title: TITLES[notificationType],
      body: escapeHtml(`${activities.get(activityId)!.name}: ${period.title}, ${time}`),
      iconUrl: 'sl-flextime-menu',
    };
  };
  const isTrue = () =>
    notificationType !== 'FLEX_TIME_ACTIVITY_CAPACITY_EXCEEDED' ||
    (isOverfull(school, instance) && lastOverfull(school).get(instance.id) === lastId);
  for (const hash of hashes.filter(one => one !== byHash)) {
    const registrationId = () => registrationsIn(school, instance.periodId).get(hash)?.id;
    const announced = registrationId();
    // It is no longer true once the person is somewhere else in this period.
    notify(school, [hash], () =>
      registrationId() === announced && isTrue() ? describe() : undefined,
    );
  }
}

/**
 * Registers people, and removes their other registration in this period with its check-in. The
 * caller has checked them. Throws while FlexTime is off.
 */
export function placePeople(
  school: School,
  instance: StoredInstance,
  people: readonly Person[],
  by: SchoolActor,
  asAssignment: boolean,
): StoredRegistration[] {
  requireRight(sorlaSettings(school).featureToggle.flexTimeEnabled);
  const store = flexStore(school);
  const inPeriod = registrationsIn(school, instance.periodId);
  const placed = people.map(({ hash }) => {
    const current = inPeriod.get(hash);
    const isHere = current?.instanceId === instance.id;
    if (current && !isHere) takeBackCheckin(school, current);
    // Registering somebody who is assigned here must not allow them to leave.
    const staysAssigned = isHere && current.cannotUnregister && !isFlexTimeAdmin(by);
    const registration: StoredRegistration = {
      ...(isHere ? current : { id: ++store.lastId }),
      periodId: instance.periodId,
      instanceId: instance.id,
      personHash: hash,
      byHash: by.person.hash,
      date: clock.now(),
      cannotUnregister: asAssignment || staysAssigned,
    };
    inPeriod.set(hash, registration);
    return { registration, isNew: !isHere };
  });

  const added = placed.flatMap(({ registration, isNew }) => (isNew ? registration : []));
  announcePlaced(school, instance, added, by.person.hash);
  return placed.map(({ registration }) => registration);
}

/** Notifies students of new registrations, and the teacher if there are more than seats. */
export function announcePlaced(
  school: School,
  instance: StoredInstance,
  added: readonly StoredRegistration[],
  byHash: string,
): void {
  const hashes = (isAssigned: boolean) =>
    added.flatMap(one => (one.cannotUnregister === isAssigned ? one.personHash : []));
  announce(school, 'FLEX_TIME_ACTIVITY_ASSIGNED', instance, hashes(true), byHash);
  announce(school, 'FLEX_TIME_ACTIVITY_REGISTERED', instance, hashes(false), byHash);
  if (added.length && isOverfull(school, instance)) {
    const { activities, lastId } = flexStore(school);
    lastOverfull(school).set(instance.id, lastId);
    const { createdByPerson } = activities.get(instance.activityId)!;
    const teacher = school.people.get(createdByPerson?.hash ?? '');
    const teachers = teacher && isStaffRole(teacher.role) ? [teacher.hash] : [];
    announce(school, 'FLEX_TIME_ACTIVITY_CAPACITY_EXCEEDED', instance, teachers, byHash);
  }
}

/** Also takes back their check-ins. Ignores people who aren't registered for the activity. */
export function removePeople(
  school: School,
  instance: StoredInstance,
  hashes: readonly string[],
  byHash: string,
): void {
  const inPeriod = registrationsIn(school, instance.periodId);
  const registered = [...new Set(hashes)].flatMap(hash => {
    const registration = inPeriod.get(hash);
    return registration?.instanceId === instance.id ? registration : [];
  });
  for (const registration of registered) {
    inPeriod.delete(registration.personHash);
    takeBackCheckin(school, registration);
  }
  const removed = registered.map(({ personHash }) => personHash);
  announce(school, 'FLEX_TIME_ACTIVITY_UNASSIGNED', instance, removed, byHash);
}

/** Removes everybody from an activity that is cancelled. Those who attended it keep their points. */
export function dismissPeople(school: School, instance: StoredInstance, byHash: string): void {
  const inPeriod = registrationsIn(school, instance.periodId);
  const hashes = registrationsFor(school, instance).map(({ personHash }) => personHash);
  for (const hash of hashes) inPeriod.delete(hash);
  announce(school, 'FLEX_TIME_ACTIVITY_REMOVED', instance, hashes, byHash);
}
