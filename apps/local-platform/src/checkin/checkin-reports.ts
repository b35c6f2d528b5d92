/*
 * Registers the check-in reports and the counter of check-ins as soon as the module is loaded.
 * Three reports list stored check-ins through checkinRows and differ only in their type and in the
 * filter for tardy ones. The report of absentees has no records to start from, so it works out for
 * each reason who is missing. Both kinds share the person and reason columns as well as the
 * filters field and permission in family.
 */
import { CheckinReportColumn as Column } from '#domain/checkin/checkin-rules.ts';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { CheckInReportFilters, CheckinReason } from '#generated/checkin';
import { clock } from '../clock.ts';
import { displayNameOf } from '../people/person-view.ts';
import { type ReportContext, defineReport } from '../reports/define-report.ts';
import { type ReportColumnSpec, personColumns } from '../reports/report-columns.ts';
import { isSelected, reportFilter } from '../reports/report-filter.ts';
import type { Person, School } from '../school.ts';
import { defineCounter } from '../stats/counters.ts';
import { absenteesOf } from './admission.ts';
import { checkinPerson, editableCheckin, noteOf, reasonOf } from './checkin-view.ts';
import { type StoredCheckin, checkins } from './checkins.ts';
import { isSchoolReason, reasons, schoolReasons } from './reasons.ts';

/**
 * A person paired with the reason they missed. Row extends it, which is why the absentee columns
 * also work for check-ins.
 */
interface Absentee {
  readonly person: Person;
  readonly reason: CheckinReason;
}

interface Row extends Absentee {
  readonly school: School;
  readonly record: StoredCheckin;
}

const family = {
  filtersField: 'checkInFilters',
  permissions: [Permission.CHECKIN_VIEW_REPORTS],
} as const;

/**
 * A missing or unknown hash gives undefined instead of an error, so an open check-in simply has no
 * name under "Checked out by".
 */
function nameOf(school: School, hash = ''): string | undefined {
  const person = school.people.get(hash);
  return person && displayNameOf(person);
}

/**
 * COLUMNS starts with these, so a column added here appears in every report of this module.
 */
const ABSENTEE_COLUMNS: ReportColumnSpec<Absentee>[] = [
  ...personColumns<Absentee>(({ person }) => person),
  { key: Column.REASON, header: 'Reason', value: ({ reason }) => reason.name },
];

// prettier-ignore
const COLUMNS: ReportColumnSpec<Row>[] = [
  ...ABSENTEE_COLUMNS,
  { key: ReportDateColumn.CHECKIN_DATE, header: 'Checked in', value: ({ record }) => record.time },
  { key: ReportColumn.ISSUED_BY, header: 'Checked in by', value: row => nameOf(row.school, row.record.byHash) },
  { key: Column.CHECKOUT_DATE, header: 'Checked out', value: ({ record }) => record.checkout?.time },
  { key: Column.CHECKOUT_BY, header: 'Checked out by', value: row => nameOf(row.school, row.record.checkout?.byHash) },
  { key: Column.KIOSK, header: 'Kiosk', value: ({ record }) => (record.isKiosk ? 'Yes' : 'No') },
  { key: ReportColumn.NOTE, header: 'Note', value: ({ record }) => noteOf(record) },
  { key: ReportDateColumn.MANUALLY_UPDATED_AT, header: 'Edited', value: ({ record }) => record.manuallyUpdatedAt },
];

/** Check-ins to events and flex time have their own reports. */
const schoolCheckins = (school: School) =>
  [...checkins(school).byId.values()].filter(record => isSchoolReason(reasonOf(school, record)));

/** True if staff marked the check-in as tardy, or if its reason is for late arrivals. */
const isTardy = ({ school, record }: Row) =>
  record.isTardy || reasons(school).lateIds.has(record.reasonId);

/**
 * Lists the newest check-ins first. At equal times the higher ID wins: of check-ins 4 and 7, both
 * at 10:00, 7 comes first, which keeps the order stable between calls.
 */
function checkinRows(context: ReportContext<CheckInReportFilters>): Row[] {
  const { school, filters } = context;
  const { people, matches } = reportFilter(context);
  // Filtering has to come before mapping: the `!` on the person relies on `matches` letting
  // through only check-ins of people in the `people` map.
  return schoolCheckins(school)
    .filter(({ reasonId }) => isSelected(filters.checkinReasonIds, reasonId))
    .filter(({ time, personHash, byHash }) => matches(time, personHash, byHash))
    .sort((a, b) => +b.time - +a.time || b.id - a.id)
    .map(record => ({
      school,
      record,
      person: people.get(record.personHash)!,
      reason: reasonOf(school, record),
    }));
}

for (const type of [ReportType.CHECKIN, ReportType.CHECKIN_HISTORY, ReportType.CHECKIN_TARDY]) {
  defineReport<'checkInFilters', Row>({
    ...family,
    type,
    // The other two types take the rows unfiltered. Tardy ones qualify by their own mark or by
    // their reason.
    rows: context =>
      checkinRows(context).filter(row => type !== ReportType.CHECKIN_TARDY || isTardy(row)),
    toInfo: ({ record }, school) => ({
      case: 'editableCheckin',
      value: editableCheckin(school, record),
    }),
    columns: COLUMNS,
  });
}

defineReport<'checkInFilters', Absentee>({
  ...family,
  type: ReportType.CHECKIN_ABSENTEES,
  rows(context) {
    const { school, filters } = context;
    const people = [...reportFilter(context).people.values()];
    // Absence is judged for a single day: the start date of the filter, or today if there is none.
    const day = filters.startDate ? fromDate(filters.startDate) : clock.now();
    // A student who missed two of the selected reasons gets two rows. Reasons that don't track
    // absentees are skipped even if the filter names them.
    return schoolReasons(school)
      .filter(one => one.showAbsentees && isSelected(filters.checkinReasonIds, one.id))
      .flatMap(reason =>
        absenteesOf(school, reason, day, people).map(person => ({ person, reason })),
      );
  },
  // Nothing was stored for an absentee, so this reply carries only the reason and the person,
  // without an ID or times to edit.
  toInfo: ({ person, reason }, school) => ({
    case: 'checkin',
    value: {
      reason,
      reasonId: reason.id,
      reasonName: reason.name,
      person: checkinPerson(school, person),
    },
  }),
  columns: ABSENTEE_COLUMNS,
});

// Counts the same selection as the reports, so check-ins to events and flex time are left out here
// as well.
defineCounter('checkinCount', schoolCheckins);
