/*
 * Defines the hall pass reports and two counters for the statistics. Each report starts from the
 * passes that reportedPasses returns for its context, groups them by type, person or time slot
 * where needed, and describes a row twice: toInfo makes the message for the client, and the
 * columns make the cells of a table. The counters read all passes of the school instead, without a
 * caller or filters. Everything is registered while the module loads, so importing it is enough.
 */
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassReportColumn } from '#domain/hall-pass/hall-pass-reports.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { groupBy } from '../lists/group-by.ts';
import { defineReport } from '../reports/define-report.ts';
import { groupByTimeSlot } from '../reports/group-by-time-slot.ts';
import { type ReportColumnSpec, personColumns } from '../reports/report-columns.ts';
import { reportPerson } from '../reports/report-person.ts';
import type { Person, School } from '../school.ts';
import { defineCounter } from '../stats/counters.ts';
import { currentPass } from './pass-view.ts';
import {
  type ReportedPass,
  allPasses,
  reportedPasses,
  scopeOf,
  totalsOf,
} from './reported-passes.ts';

type Totals = ReturnType<typeof totalsOf>;
type PersonRow = Totals & { readonly person: Person };
type TypeRow = ReturnType<typeof byType>[number];

const family = {
  filtersField: 'hallPassFilters',
  // A caller for whom scopeOf finds no scope may not open these reports at all.
  permissions: (school: School, caller: Person) => !!scopeOf(school, caller),
} as const;

/**
 * The key serves both as the column's name and as the field to read, so each column passed here
 * must be named like a field of the totals.
 */
const total = (key: keyof Totals, header: string): ReportColumnSpec<Totals> => ({
  key,
  header,
  value: row => row[key],
});
const TOTALS = [
  total(HallPassReportColumn.TOTAL_PASSES, 'Passes'),
  total(HallPassReportColumn.TOTAL_TIME, 'Pass time (seconds)'),
  total(HallPassReportColumn.TOTAL_DENIED, 'Denied'),
];
const PERSON = personColumns<PersonRow>(({ person }) => person);
const TYPE: ReportColumnSpec<TypeRow> = {
  key: ReportColumn.TYPE,
  header: 'Hall pass type',
  value: ({ typeName }) => typeName,
};

const longestFirst = (a: Totals, b: Totals) => b.totalTime - a.totalTime;

/**
 * Adds up the passes of each person, with the longest total time first. Passes for which personOf
 * returns undefined form a group of their own, which is dropped, so callers also use personOf to
 * leave passes out.
 */
function byPerson(
  passes: readonly ReportedPass[],
  personOf: (pass: ReportedPass) => Person | undefined,
): PersonRow[] {
  return [...groupBy(passes, personOf)]
    .flatMap(([person, own]) => (person ? { person, ...totalsOf(own) } : []))
    .sort(longestFirst);
}

function byType(passes: readonly ReportedPass[]) {
  return [...groupBy(passes, ({ pass }) => pass.typeId)]
    .map(([typeId, own]) => {
      // All passes of a group share the type ID, so the first one can supply the name and colour.
      // A group has at least one pass, but its type may be unknown, and then both are empty.
      const { name: typeName = '', color: typeColor = '' } = own[0]!.type ?? {};
      return { typeId, typeName, typeColor, ...totalsOf(own) };
    })
    .sort(longestFirst);
}

defineReport({
  ...family,
  type: ReportType.HALL_PASS_HISTORY,
  rows: reportedPasses,
  // The status comes after the spread so that the report's own status replaces the one in the
  // pass. The Status column shows the same value.
  toInfo: ({ pass, status }, school) => ({
    case: 'editableHallPass',
    value: {
      hallPass: { ...currentPass(school, pass), status },
      manuallyUpdatedAt: pass.manuallyUpdatedAt,
    },
  }),
  columns: [
    ...personColumns<ReportedPass>(({ student }) => student),
    { key: ReportColumn.TYPE, header: 'Hall pass type', value: ({ type }) => type?.name },
    { key: ReportColumn.STATUS, header: 'Status', value: ({ status }) => status },
    { key: ReportDateColumn.START_DATE, header: 'Start time', value: ({ start }) => start },
    { key: ReportDateColumn.END_DATE, header: 'End time', value: ({ end }) => end },
    {
      key: HallPassReportColumn.PASS_TIME,
      header: 'Pass time (seconds)',
      // Without an end the cell stays empty, even if there is a pass time.
      value: ({ end, passTime }) => end && passTime,
    },
    {
      key: ReportColumn.ISSUED_BY,
      header: 'Approved by',
      value: ({ approvedBy }) => approvedBy,
    },
    { key: ReportColumn.PERIOD, header: 'Period', value: ({ period }) => period },
    {
      key: HallPassReportColumn.DENIAL_REASON,
      header: 'Denied by',
      value: ({ deniedBy }) => deniedBy,
    },
    { key: ReportColumn.NOTE, header: 'Note', value: ({ pass }) => pass.note },
    {
      key: ReportDateColumn.MANUALLY_UPDATED_AT,
      header: 'Edited',
      value: ({ pass }) => pass.manuallyUpdatedAt && fromDateTime(pass.manuallyUpdatedAt),
    },
  ],
});

defineReport({
  ...family,
  type: ReportType.HALL_PASS_SUMMARY,
  // Groups by the slot in which a pass starts and then by type, so a type gets one row per slot.
  // Restroom and Library passes in one slot and Restroom passes in the next make three rows. The
  // start is added for the date column.
  rows: context =>
    groupByTimeSlot(reportedPasses(context), ({ start }) => start, context.filters).flatMap(
      ({ start, slot, records }) => byType(records).map(row => ({ ...row, ...slot, start })),
    ),
  toInfo: row => ({ case: 'hpSummary', value: row }),
  columns: [
    { key: ReportDateColumn.DATE, header: 'From', value: ({ start }) => start },
    TYPE,
    ...TOTALS,
  ],
});

defineReport({
  ...family,
  type: ReportType.HALL_PASS_TYPES,
  rows: context => byType(reportedPasses(context)),
  toInfo: row => ({ case: 'hpSummary', value: row }),
  columns: [TYPE, ...TOTALS],
});

const personStats = {
  // Taking the person out leaves just the totals for the stats field.
  toInfo: ({ person, ...stats }: PersonRow, school: School) =>
    ({ case: 'hpPerson', value: { info: reportPerson(school, person), stats } }) as const,
  columns: [...PERSON, ...TOTALS, total(HallPassReportColumn.TOTAL_OVERRIDDEN, 'Overridden')],
};

defineReport({
  ...family,
  ...personStats,
  type: ReportType.HALL_PASS_STUDENT,
  rows: context => byPerson(reportedPasses(context), ({ student }) => student),
});

defineReport({
  ...family,
  ...personStats,
  type: ReportType.HALL_PASS_STAFF,
  rows: context =>
    byPerson(reportedPasses(context), ({ pass, student }) => {
      const authorHash = pass.authorPersonView?.personHash ?? '';
      // A pass whose author is its own student belongs to no staff member and is left out, as is
      // one whose author the school does not know. The sum over staff can therefore be lower than
      // the sum over students.
      return authorHash === student.hash ? undefined : context.school.people.get(authorHash);
    }),
});

defineReport({
  ...family,
  type: ReportType.HALL_PASS_OVERDUE,
  // Only passes with late time count here: of two passes with 0 and 120 seconds, just the second
  // enters the totals. The second sort replaces the order by total time, which then decides only
  // between equal late times.
  rows: context =>
    byPerson(reportedPasses(context), ({ student, lateTime }) =>
      lateTime ? student : undefined,
    ).sort((a, b) => b.totalLateTime - a.totalLateTime),
  toInfo: ({ person, ...expiredStats }, school) => ({
    case: 'hpPersonExpired',
    value: { info: reportPerson(school, person), expiredStats },
  }),
  columns: [
    ...PERSON,
    total(HallPassReportColumn.LATE_PASSES, 'Overdue passes'),
    total(HallPassReportColumn.LATE_TIME, 'Overdue time (seconds)'),
  ],
});

// Counts each approved pass for its recipient at the time it starts, not when it was approved.
defineCounter('hallPassCount', school =>
  allPasses(school)
    .filter(({ approvalDate }) => approvalDate)
    .map(pass => ({
      time: fromDateTime(pass.startDateTime!),
      personHash: pass.recipientPersonView!.personHash,
    })),
);

// Counts a refusal at the time of the denial. A pass for Tuesday that is denied on Monday counts
// for Monday.
defineCounter('hallPassDeniedCount', school =>
  allPasses(school)
    .filter(({ deniedTime }) => deniedTime)
    .map(pass => ({
      time: fromDateTime(pass.deniedTime!),
      personHash: pass.recipientPersonView!.personHash,
    })),
);
