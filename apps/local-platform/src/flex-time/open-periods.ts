/*
 * Counts a student's open periods from the store without changing anything.
 */
import { hasPeriodEnded, isPastDeadline } from '#domain/flex-time';
import { clock } from '../clock.ts';
import type { Person, School } from '../school.ts';
import { flexStore, registrationsIn } from './flex-store.ts';

/** How many periods the student can still register for and has not. */
export function countOpenPeriods(school: School, { hash }: Person): number {
  // Read once, so that all periods are compared with the same moment.
  const now = clock.now();
  // One registration takes the whole period out of the count, whichever activity it is for.
  return [...flexStore(school).periods.values()].filter(
    period =>
      period.enableStudentSelfManagement &&
      !hasPeriodEnded(period, now) &&
      !isPastDeadline(period.studentRegistrationDeadline, now) &&
      !registrationsIn(school, period.id).has(hash),
  ).length;
}
