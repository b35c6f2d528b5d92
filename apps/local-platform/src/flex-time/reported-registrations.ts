/*
 * Collects the rows, the students and the totals for the FlexTime reports. `flexFilter` turns the
 * report's filters into the people and periods to look at. `reportedRegistrations` joins each
 * registration in those periods with its activity, people and attendance, and `totalsOf` sums up
 * such rows. `unregisteredStudents` uses the same filter, but looks for students whom the
 * registrations of a period lack. `mayReadReport` gives the access check for a type of report.
 */
import { differenceInSeconds } from 'date-fns/differenceInSeconds';
import {
  isFlexReporter,
  isFlexTimeSelfManagerOrHigher,
} from '#domain/flex-time/flex-time-rights.ts';
import { periodEnd, periodStart } from '#domain/flex-time/flex-period.ts';
import { FlexCheckinStatus } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { FlexTimeActivity, FlexTimePeriod } from '#generated/flex_time';
import type { FlexReportFilters } from '#generated/stats_report';
import { isStudent } from '../checkin/checkins.ts';
import { clock } from '../clock.ts';
import { isThereOn } from '../people/people-at-start.ts';
import type { ReportContext } from '../reports/define-report.ts';
import { isSelected, reportFilter } from '../reports/report-filter.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { attendanceOf } from './attendance.ts';
import { type StoredRegistration, flexStore, registrationsIn } from './flex-store.ts';

type Context = ReportContext<FlexReportFilters>;

/**
 * One row of a report. `teacher` is the person who created the activity and `registerer` the one
 * who placed the student. Either is undefined if the school's people don't include them.
 */
export interface ReportedRegistration {
  readonly registration: StoredRegistration;
  readonly student: Person;
  readonly activity: FlexTimeActivity;
  readonly period: FlexTimePeriod;
  /**
   * `totalsOf` takes a row with an empty status as one whose period hasn't begun.
   */
  readonly status: ReturnType<typeof attendanceOf>;
  readonly teacher: Person | undefined;
  readonly registerer: Person | undefined;
}

/**
 * Teachers who manage only their own activities can read only the report of unregistered students.
 */
export const mayReadReport = (type: ReportType) => (school: School, caller: Person) => {
  const actor = actorOf(school, caller);
  return (
    isFlexReporter(actor) ||
    (type === ReportType.FLEX_PERIOD_UNREGISTERED && isFlexTimeSelfManagerOrHigher(actor))
  );
};

function flexFilter(context: Context) {
  const { school, filters } = context;
  const { registrantHash: issuedTo, registererHash: issuedBy } = filters;
  // `reportFilter` gets the registrant and the registerer as `issuedTo` and `issuedBy`, so both
  // are passed under these names as well.
  const shared = reportFilter({ ...context, filters: { ...filters, issuedTo, issuedBy } });
  // Sorted by start with the latest first, which gives `reportedRegistrations` its order.
  const periods = [...flexStore(school).periods.values()]
    .filter(period => isSelected(filters.periodId, period.id))
    .filter(period => shared.isInRange(periodStart(period)))
    .sort((a, b) => +periodStart(b) - +periodStart(a));
  return { ...shared, periods };
}

/** Returns the registrations of the latest period first. */
export function reportedRegistrations(context: Context): ReportedRegistration[] {
  const { school, filters } = context;
  const { activities, instances } = flexStore(school);
  const { people, periods } = flexFilter(context);
  const now = clock.now();
  const single = filters.checkinStatus ? [filters.checkinStatus] : [];
  // The list wins over the single status, which counts only if the list is empty. With TARDY as
  // the single status and an empty list, `statuses` holds just TARDY.
  const statuses = filters.checkinStatuses.length ? filters.checkinStatuses : single;

  return periods.flatMap(period =>
    [...registrationsIn(school, period.id).values()].flatMap(registration => {
      // `people` has only those who passed the filter, so a student who isn't found here was
      // filtered out and the row is dropped below.
      const student = people.get(registration.personHash);
      const activity = activities.get(instances.get(registration.instanceId)!.activityId)!;
      const status = attendanceOf(registration, period, now);
      const isWanted =
        isSelected(filters.activityId, activity.id) &&
        isSelected(filters.registererHash, registration.byHash) &&
        isSelected<string>(statuses, status);
      if (!student || !isWanted) return [];
      // These two are looked up among everybody in the school, because the filter for students may
      // leave them out of `people`.
      const teacher = school.people.get(activity.createdByPerson?.hash ?? '');
      const registerer = school.people.get(registration.byHash);
      return { registration, student, activity, period, status, teacher, registerer };
    }),
  );
}

/**
 * Returns the students without a registration in the period, or in at least one of several periods.
 * Those who joined the school later had nothing to register for.
 */
export function unregisteredStudents(context: Context): Person[] {
  const { people, periods } = flexFilter(context);
  // Prepared once for each period, so that going through the students needs only lookups by hash.
  const inPeriods = periods.map(period => ({
    registered: registrationsIn(context.school, period.id),
    isThere: isThereOn(context.school, periodStart(period)),
  }));
  // A student who lacks a registration in one of three periods is listed once. If the filter
  // leaves no periods, nobody is listed.
  return [...people.values()].filter(
    person =>
      isStudent(person) &&
      !person.isArchived &&
      inPeriods.some(one => one.isThere(person.hash) && !one.registered.has(person.hash)),
  );
}

export function totalsOf(rows: readonly ReportedRegistration[]) {
  const attended = rows.filter(({ registration }) => registration.checkin);
  // Rows of later periods don't lower the attendance. With 10 rows, 8 of them begun and 6 checked
  // in, it is 100 * 6 / 8 = 75.
  const begun = rows.filter(({ status }) => status);
  const assigned = rows.filter(({ registration }) => registration.cannotUnregister).length;
  // `registered` leaves out the assigned, so 10 rows with 3 assignments give 7. `seconds` adds the
  // full length of the period for each check-in, even a late one.
  return {
    assigned,
    registered: rows.length - assigned,
    checkIns: attended.length,
    tardyCheckIns: attended.filter(({ status }) => status === FlexCheckinStatus.TARDY).length,
    /** The percentage of the registrations in periods that have begun. */
    attendance: begun.length ? Math.round((100 * attended.length) / begun.length) : 0,
    seconds: attended
      .map(({ period }) => differenceInSeconds(periodEnd(period), periodStart(period)))
      .reduce((sum, seconds) => sum + seconds, 0),
  };
}
