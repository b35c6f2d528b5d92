import type { FlexTimeActivity, FlexTimePeriod } from '#generated/flex_time';
import type { Actor } from '../role/actor.ts';
import { Permission } from '../role/permission.ts';
import type { SorlaRoleType } from '../role/sorla-role-type.ts';
import { hasPeriodEnded, isPastDeadline } from './flex-period.ts';

export interface FlexTimeActor extends Actor {
  readonly hash: string;
}

type Teachers = Pick<FlexTimeActivity, 'createdByPerson' | 'teacherList'>;
type Period = Pick<
  FlexTimePeriod,
  | 'date'
  | 'startTime'
  | 'endTime'
  | 'enableActivityManagement'
  | 'enableStudentManagement'
  | 'teacherRegistrationDeadline'
>;

/** The fields of an activity in a period on which the rules depend. */
export interface OfferedActivity {
  readonly activity?: Teachers | undefined;
  readonly period?: Period | undefined;
}

export const isFlexTimeAdmin = (actor: Actor): boolean => actor.has(Permission.FLEX_TIME_MANAGE);

export const isFlexReporter = (actor: Actor): boolean =>
  actor.has(Permission.FLEX_TIME_VIEW_REPORTS) || isFlexTimeAdmin(actor);

export const isFlexTimeSelfManager = (actor: Actor): boolean =>
  actor.has(Permission.FLEXTIME_MANAGE_OWN_ACTIVITY);

export const isFlexTimeRegistrant = (actor: Actor): boolean =>
  actor.has(Permission.FLEX_TIME_REGISTER_FOR_ACTIVITY);

export const isFlexTimeSelfManagerOrHigher = (actor: Actor): boolean =>
  isFlexTimeAdmin(actor) || isFlexTimeSelfManager(actor);

const isMainTeacher = ({ hash }: FlexTimeActor, activity: Teachers | undefined): boolean =>
  !!hash && activity?.createdByPerson?.hash === hash;

/** The roles of people who can't teach an activity. */
export const NO_TEACHERS: readonly string[] = [
  'STUDENT',
  'STUDENT_LEADER',
  'READ_ONLY',
  'PARENT',
] satisfies SorlaRoleType[];

/** Somebody who has left the staff may still be on the list. */
export const isAdditionalTeacher = (
  { hash, role }: FlexTimeActor,
  { activity }: OfferedActivity,
): boolean =>
  !NO_TEACHERS.includes(role ?? '') &&
  !!activity?.teacherList?.members.some(member => member.hash === hash);

/** Whether the actor may change the reusable activity itself. */
export const canEditActivity = (actor: FlexTimeActor, activity: Teachers): boolean =>
  isFlexTimeAdmin(actor) || (isFlexTimeSelfManager(actor) && isMainTeacher(actor, activity));

export const canEditActivityInstance = (
  actor: FlexTimeActor,
  { activity }: OfferedActivity,
): boolean => isFlexTimeAdmin(actor) || isMainTeacher(actor, activity);

/** Whether the actor may add an activity to a period, exchange it or remove it. */
export const canOfferActivity = (
  actor: FlexTimeActor,
  { activity, period }: OfferedActivity,
): boolean =>
  isFlexTimeAdmin(actor) ||
  (!!activity && !!period?.enableActivityManagement && canEditActivity(actor, activity));

const isManagedByTeachers = (period: Period | undefined, now: Date): boolean =>
  !!period?.enableStudentManagement && !hasPeriodEnded(period, now);

/** Whether teachers can change the registrations of a period right now. */
export const isOpenToTeachers = (period: Period | undefined, now = new Date()): boolean =>
  isManagedByTeachers(period, now) && !isPastDeadline(period?.teacherRegistrationDeadline, now);

export function canManageActivityRegistration(
  actor: FlexTimeActor,
  instance: OfferedActivity,
  now = new Date(),
): boolean {
  if (isFlexTimeAdmin(actor)) return true;
  const isTeacher =
    (isFlexTimeSelfManager(actor) && canEditActivityInstance(actor, instance)) ||
    isAdditionalTeacher(actor, instance);
  return isTeacher && isManagedByTeachers(instance.period, now);
}

/** Whether registrations can be changed right now. The teachers' deadline doesn't bind administrators. */
export const canOverrideRegistration = (
  actor: FlexTimeActor,
  instance: OfferedActivity,
  now = new Date(),
): boolean =>
  isFlexTimeAdmin(actor) ||
  (canManageActivityRegistration(actor, instance, now) && isOpenToTeachers(instance.period, now));
