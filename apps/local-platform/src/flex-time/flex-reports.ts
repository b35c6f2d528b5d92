/*
 * Defines the flex time reports and the statistics counters that draw on the same registrations.
 * Each report reads its rows from the shared queries, or groups them by activity or person, and
 * then gives them out in two forms: toInfo builds the message for clients, and the columns
 * describe a table. The definitions run when the module is loaded, so it has to be imported for
 * the reports to exist. Archived students and other special cases of the registration reports are
 * left to the shared queries.
 */
import { format } from 'date-fns/format';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { FlexReportColumn as Column } from '#domain/flex-time/flex-report-column.ts';
import { isUpcomingPeriod, periodStart } from '#domain/flex-time/flex-period.ts';
import { registrationTypeOf } from '#domain/flex-time/flex-registration.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { formatTotalTime } from '#domain/report/format-total-time.ts';
import { clock } from '../clock.ts';
import { groupBy } from '../lists/group-by.ts';
import { displayNameOf, personFields } from '../people/person-view.ts';
import { defineReport } from '../reports/define-report.ts';
import { type ReportColumnSpec, personColumns } from '../reports/report-columns.ts';
import { reportPerson } from '../reports/report-person.ts';
import type { Person, School } from '../school.ts';
import { defineCounter, defineStudentCounter } from '../stats/counters.ts';
import { flexStore, registrationsIn } from './flex-store.ts';
import {
  type ReportedRegistration,
  mayReadReport,
  reportedRegistrations,
  totalsOf,
  unregisteredStudents,
} from './reported-registrations.ts';

/**
 * Derived from totalsOf, so a column for a total that no longer exists fails to compile.
 */
type Totals = ReturnType<typeof totalsOf>;
type PersonRow = Totals & { readonly person: Person; readonly activities: number };

/**
 * What all reports here have in common. The permissions depend on the type, because not everyone
 * may read each report.
 */
const family = (type: ReportType) =>
  ({ type, filtersField: 'flexFilters', permissions: mayReadReport(type) }) as const;

/**
 * The key of the column is also the name of the field it reads, so a column key has to match a
 * field of the totals.
 */
const total = (key: keyof Totals, header: string): ReportColumnSpec<Totals> => ({
  key,
  header,
  value: row => row[key],
});
/**
 * The total time is stored under seconds but has its own column key, which therefore has to come
 * after the spread. The table holds plain seconds, while clients get formatted text from toInfo.
 */
const TOTALS = [
  total(Column.ASSIGNED, 'Assigned'),
  total(Column.REGISTERED, 'Registered'),
  total(Column.CHECK_INS, 'Check ins'),
  total(Column.ATTENDANCE, 'Attendance (%)'),
  { ...total('seconds', 'Total time (seconds)'), key: Column.TOTAL_TIME },
];

const nameOf = (person: Person | undefined) => person && displayNameOf(person);

/**
 * Sums up the registrations of each person. Rows for which personOf finds nobody form a group of
 * their own, which is dropped. The result begins with the person who has the most check-ins.
 */
const byPerson = (
  rows: readonly ReportedRegistration[],
  personOf: (row: ReportedRegistration) => Person | undefined,
): PersonRow[] =>
  [...groupBy(rows, personOf)]
    .flatMap(([person, own]) => {
      // Counts different activities, not registrations: five registrations in two activities give
      // 2.
      const activities = new Set(own.map(({ activity }) => activity.id)).size;
      return person ? { person, activities, ...totalsOf(own) } : [];
    })
    .sort((a, b) => b.checkIns - a.checkIns);

/**
 * Replaces the seconds with text and the person with their report view. The count of activities
 * stays among the totals, so callers that do not report it have to take it out.
 */
const personStats = (school: School, { person, seconds, ...totals }: PersonRow) => ({
  ...totals,
  totalTime: formatTotalTime(seconds),
  person: reportPerson(school, person),
});

// prettier-ignore
defineReport({
  ...family(ReportType.FLEX_PERIOD_REGISTERED),
  rows: reportedRegistrations,
  // Teacher and registerer can be missing, and their names are then empty strings. The check-in
  // date stays undefined without a check-in. The period date is plain text without a time, as the
  // start and end times have their own fields.
  toInfo({ registration, student, activity, period, status, teacher, registerer }, school) {
    const person = reportPerson(school, student);
    return {
      case: 'flexReg',
      value: {
        id: registration.id,
        student: person,
        registrantName: student.firstName,
        registrantLastName: student.lastName,
        studentIdNum: student.studentId,
        grade: student.grade,
        role: person.role,
        badgeIconUrl: person.badgeIconUrl,
        activityId: activity.id,
        activityInstanceId: registration.instanceId,
        activityName: activity.name,
        activityLocation: activity.location,
        teacherId: activity.createdBy,
        teacherName: teacher?.firstName ?? '',
        teacherLastName: teacher?.lastName ?? '',
        periodName: period.title,
        periodDate: format(periodStart(period), 'yyyy-MM-dd'),
        periodStartTime: period.startTime,
        periodEndTime: period.endTime,
        registeredDate: toDateTime(registration.date),
        checkInDate: registration.checkin && toDateTime(registration.checkin.time),
        checkinStatus: status,
        type: registrationTypeOf(registration),
        registererFirstName: registerer?.firstName ?? '',
        registererLastName: registerer?.lastName ?? '',
        note: registration.checkin?.note ?? '',
      },
    };
  },
  columns: [
    ...personColumns<ReportedRegistration>(({ student }) => student),
    { key: Column.ACTIVITY, header: 'Activity', value: ({ activity }) => activity.name },
    { key: Column.TEACHER, header: 'Teacher', value: ({ teacher }) => nameOf(teacher) },
    { key: Column.LOCATION, header: 'Location', value: ({ activity }) => activity.location },
    { key: ReportColumn.PERIOD, header: 'Period', value: ({ period }) => period.title },
    { key: Column.PERIOD_DATE, header: 'Period start', value: ({ period }) => periodStart(period) },
    { key: ReportColumn.STATUS, header: 'Status', value: ({ status }) => status },
    { key: ReportDateColumn.CHECKIN_DATE, header: 'Checked in', value: ({ registration }) => registration.checkin?.time },
    { key: ReportColumn.TYPE, header: 'Type', value: ({ registration }) => registrationTypeOf(registration) },
    { key: Column.REGISTERED_BY, header: 'Registered by', value: ({ registerer }) => nameOf(registerer) },
    { key: Column.REGISTERED_DATE, header: 'Registered on', value: ({ registration }) => registration.date },
    { key: ReportColumn.NOTE, header: 'Note', value: ({ registration }) => registration.checkin?.note },
  ],
});

// Its rows are people and not registrations, so it has person columns only and no totals.
defineReport({
  ...family(ReportType.FLEX_PERIOD_UNREGISTERED),
  rows: unregisteredStudents,
  toInfo(person) {
    // The fields are renamed here to the names that the message uses, which lets the value below
    // be built in shorthand.
    const { badgeRoleName: role, badgeIconUrl: iconUrl, displayName: name } = personFields(person);
    const { hash, firstName, lastName, studentId: studentIdNum, grade } = person;
    const value = { hash, firstName, lastName, name, studentIdNum, grade, role, iconUrl };
    return { case: 'flexUnreg', value };
  },
  columns: personColumns<Person>(person => person),
});

defineReport({
  ...family(ReportType.FLEX_ACTIVITIES),
  // One row for each activity with at least one reported registration. Activities without any do
  // not appear.
  rows: context =>
    [...groupBy(reportedRegistrations(context), ({ activity }) => activity)]
      .map(([activity, own]) => ({ activity, ...totalsOf(own) }))
      .sort((a, b) => b.checkIns - a.checkIns),
  // The tardy check-ins are taken out so that they do not end up in the value through the rest of
  // the totals. The same is done for seconds, which is sent as text.
  toInfo: ({ activity: { id: activityId, name }, seconds, tardyCheckIns, ...totals }) => ({
    case: 'flexActivityStats',
    value: { ...totals, activityId, name, totalTime: formatTotalTime(seconds) },
  }),
  columns: [
    { key: Column.ACTIVITY, header: 'Activity', value: ({ activity }) => activity.name },
    ...TOTALS,
  ],
});

// Groups by the student who holds the place, whoever registered them. This is the only one of the
// three summaries that also shows tardy check-ins.
defineReport({
  ...family(ReportType.FLEX_STUDENTS),
  rows: context => byPerson(reportedRegistrations(context), ({ student }) => student),
  toInfo(row, school) {
    // Takes out the count of activities, which only the staff report gives.
    const { person: student, activities, ...value } = personStats(school, row);
    return { case: 'flexStudentsStats', value: { ...value, student } };
  },
  columns: [
    ...personColumns<PersonRow>(({ person }) => person),
    ...TOTALS,
    total(Column.TARDY_CHECK_INS, 'Tardy check ins'),
  ],
});

/** Counts the registrations that each staff member has made, like their history. */
defineReport({
  ...family(ReportType.FLEX_STAFF),
  // Students who registered themselves are mapped to undefined, and byPerson drops them. Of ten
  // registrations, four of them made by the students, six are left for the staff. The comparison
  // is by identity, so both values have to be the same Person object.
  rows: context =>
    byPerson(reportedRegistrations(context), ({ registerer, student }) =>
      registerer === student ? undefined : registerer,
    ),
  toInfo(row, school) {
    // The reverse of the student report: here the activities are kept and the tardy check-ins are
    // taken out.
    const { person: staff, tardyCheckIns, ...value } = personStats(school, row);
    return { case: 'flexStaffStats', value: { ...value, staff } };
  },
  columns: [
    ...personColumns<PersonRow>(({ person }) => person),
    { key: Column.ACTIVITIES, header: 'Activities', value: ({ activities }) => activities },
    ...TOTALS,
  ],
});

/**
 * Covers all periods, past and coming. The inner maps have one entry per person, so nobody counts
 * twice in a period.
 */
const allRegistrations = (school: School) =>
  [...flexStore(school).registrations.values()].flatMap(inPeriod => [...inPeriod.values()]);

// Counts by the time at which the registration was made, not by the date of the period.
defineCounter('flexRegistrationCount', school =>
  allRegistrations(school).map(({ date: time, personHash }) => ({ time, personHash })),
);

// Counts by the time of the check-in. A correction keeps the first time and replaces the entry, so
// it neither adds to the count nor moves it.
defineCounter('flexCheckinCount', school =>
  allRegistrations(school).flatMap(({ checkin, personHash }) =>
    checkin ? { time: checkin.time, personHash } : [],
  ),
);

// Counts the upcoming periods in which the student has no place yet. With four upcoming periods
// and a place in one of them, the result is 3.
defineStudentCounter('unregisteredPeriodCount', (school, { hash, isArchived }) => {
  // Archived students no longer need a place, so they must not show up with open periods.
  if (isArchived) return 0;
  const now = clock.now();
  return [...flexStore(school).periods.values()].filter(
    period => isUpcomingPeriod(period, now) && !registrationsIn(school, period.id).has(hash),
  ).length;
});
