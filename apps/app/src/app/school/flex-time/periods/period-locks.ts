/*
 * Turns the switches and deadlines of a period into an icon, a state and a text for each lock. Two
 * of the locks are open only while their switch is on and their deadline has not passed, whereas
 * activity management depends on its switch alone. The time is an argument, so a caller has to
 * call again with a later one to see a deadline pass.
 */
import { isPastDeadline } from '#domain/flex-time/flex-period.ts';
import type { FlexTimePeriod } from '#generated/flex_time';
import { FtmPeriodsEditMessages as Messages } from './edit/ftm-periods-edit-messages.ts';

export interface PeriodLock {
  readonly icon: string;
  readonly isOpen: boolean;
  readonly label: string;
}

/**
 * Returns three locks. They show whether a period currently allows adding activities, registering
 * students, and registering oneself.
 */
export function periodLocks(period: FlexTimePeriod, now: Date): PeriodLock[] {
  const lock = (icon: string, isOpen: boolean, open: string, locked: string) => ({
    icon,
    isOpen,
    label: isOpen ? open : locked,
  });
  // Is asked only after the switch turned out to be on, so a deadline can close a lock but never
  // open one.
  const isBefore = (deadline: FlexTimePeriod['date']) => !isPastDeadline(deadline, now);
  return [
    lock(
      'sl-flextime-menu-o',
      period.enableActivityManagement,
      Messages.FIELD_LABEL_ACTIVITY_MANAGE_ENABLED,
      Messages.FIELD_LABEL_ACTIVITY_MANAGE_DISABLED,
    ),
    lock(
      'sl-people-menu-o',
      period.enableStudentManagement && isBefore(period.teacherRegistrationDeadline),
      Messages.FIELD_LABEL_STUDENT_MANAGE_ENABLED,
      Messages.FIELD_LABEL_STUDENT_MANAGE_DISABLED,
    ),
    lock(
      'sl-student',
      period.enableStudentSelfManagement && isBefore(period.studentRegistrationDeadline),
      Messages.FIELD_LABEL_STUDENT_SELF_MANAGE_ENABLED,
      Messages.FIELD_LABEL_STUDENT_SELF_MANAGE_DISABLED,
    ),
  ];
}
