/*
 * Defines the reports that sum up records by type, person or automation group, and registers
 * counters for the statistics. Rows come from grouping the filtered records and turning each group
 * into totals. The same row feeds both outputs: columns read it by key, and toInfo passes it on or
 * renames its totals to the field names of the response. A column made with field() therefore
 * works only if the row has a property named like the column's key.
 */
import { BehaviorReportColumn as Column } from '#domain/behavior/behavior-report-column.ts';
import { behaviorCategoryName } from '#domain/behavior/behavior-category.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { groupBy } from '../../lists/group-by.ts';
import { defineReport } from '../../reports/define-report.ts';
import { groupByTimeSlot } from '../../reports/group-by-time-slot.ts';
import { type ReportColumnSpec, personColumns } from '../../reports/report-columns.ts';
import { isSelected, reportFilter } from '../../reports/report-filter.ts';
import { reportPerson } from '../../reports/report-person.ts';
import type { Person, School } from '../../school.ts';
import { defineCounter, defineStudentCounter } from '../../stats/counters.ts';
import { automationGroups, countersOf } from '../automations.ts';
import { behaviorRecords } from '../behavior-records.ts';
import { behaviorTypes, consequenceTypes } from '../behavior-types.ts';
import type { StoredRecord } from '../stored-records.ts';
import {
  type Context,
  FAMILY,
  behaviorTotals,
  consequenceTotals,
  field,
  reportedBehaviors,
  reportedConsequences,
} from './reported-records.ts';

const PERSON = personColumns<{ person: Person }>(({ person }) => person);
/**
 * These keys are field names in the result of consequenceTotals, so rows shown with these columns
 * have to spread that result.
 */
const CONSEQUENCE_TOTALS = [
  field(Column.CONSEQUENCES, 'Consequences'),
  field(Column.ACTIVE, 'Not completed'),
  field(Column.OVERDUE, 'Overdue'),
  field(Column.COMPLETE, 'Completed'),
];
const typeColumns = (
  header: string,
): ReportColumnSpec<{ typeName: string; typeCategory: number }>[] => [
  { key: ReportColumn.TYPE, header, value: ({ typeName }) => typeName },
  {
    key: Column.CATEGORY,
    header: 'Category',
    // The row keeps the category's number because toInfo returns the row itself. Only the column
    // needs the name.
    value: row => behaviorCategoryName(row.typeCategory),
  },
];

/**
 * Asks of the types only what it reads, so behavior and consequence types both fit. The records of
 * each group stay in the row as own, from which a caller can compute further totals. Types with
 * equal totals keep the order of their groups.
 */
function byType<T extends StoredRecord>(
  records: readonly T[],
  types: { recorded(id: number): { name: string; categoryId: number } },
) {
  return [...groupBy(records, ({ typeId }) => typeId)]
    .map(([typeId, own]) => {
      const { name: typeName, categoryId: typeCategory } = types.recorded(typeId);
      return { typeId, typeName, typeCategory, own, total: own.length };
    })
    .sort((a, b) => b.total - a.total);
}

defineReport({
  ...FAMILY,
  type: ReportType.PBIS_SUMMARY,
  // Groups by time slot first and by type within the slot. The order by total therefore holds
  // inside a slot only: a type with 9 in a later slot still comes after one with 3 in an earlier
  // slot.
  rows: (context: Context) =>
    groupByTimeSlot(reportedBehaviors(context), one => one.issuedAt, context.filters, 0).flatMap(
      ({ start, slot, records }) =>
        byType(records, behaviorTypes(context.school)).map(row => ({ ...row, ...slot, start })),
    ),
  toInfo: row => ({ case: 'pbisSummary', value: row }),
  columns: [
    { key: ReportDateColumn.DATE, header: 'From', value: ({ start }) => start },
    ...typeColumns('Behavior'),
    field(Column.TOTAL, 'Total'),
  ],
});

defineReport({
  ...FAMILY,
  type: ReportType.PBIS_TYPES,
  rows: (context: Context) => byType(reportedBehaviors(context), behaviorTypes(context.school)),
  toInfo: row => ({ case: 'pbisSummary', value: row }),
  columns: [...typeColumns('Behavior'), field(Column.TOTAL, 'Total')],
});

defineReport({
  ...FAMILY,
  type: ReportType.PBIS_CONS_TYPES,
  // Adds the totals by status to the plain count, computed from the records that byType kept for
  // the type.
  rows: (context: Context) =>
    byType(reportedConsequences(context), consequenceTypes(context.school)).map(row => ({
      ...row,
      ...consequenceTotals(row.own),
    })),
  toInfo: row => ({ case: 'consequenceSummary', value: row }),
  columns: [...typeColumns('Consequence'), ...CONSEQUENCE_TOTALS],
});

/**
 * The key decides whose records are summed: those a student received or those a staff member
 * issued. Rows are ordered by the number of behaviors, not by points, so people with only
 * consequences come last.
 */
function byPerson(context: Context, key: 'studentHash' | 'issuedBy') {
  const { school } = context;
  const behaviors = groupBy(reportedBehaviors(context), record => record[key]);
  // The empty list replaces the consequence types of the filter, so a selection of those doesn't
  // narrow these totals.
  const consequences = groupBy(reportedConsequences(context, []), record => record[key]);
  // If the filter contains behavior types, people with only consequences are left out.
  const others = context.filters.behaviorType.length ? [] : consequences.keys();
  // The Set keeps somebody with both behaviors and consequences from appearing twice. Hashes under
  // which the school has nobody yield an empty array, which flatMap drops.
  return [...new Set([...behaviors.keys(), ...others])]
    .flatMap(hash => school.people.get(hash ?? '') ?? [])
    .map(person => ({
      person,
      ...behaviorTotals(school, behaviors.get(person.hash)),
      ...consequenceTotals(consequences.get(person.hash)),
    }))
    .sort((a, b) => b.totalPraise + b.totalGuidance - (a.totalPraise + a.totalGuidance));
}

// Both reports have the same rows and columns and differ in the key. The const assertion keeps the
// keys literal, as byPerson requires.
for (const [type, key] of [
  [ReportType.PBIS_STUDENT, 'studentHash'],
  [ReportType.PBIS_STAFF, 'issuedBy'],
] as const) {
  defineReport({
    ...FAMILY,
    type,
    rows: (context: Context) => byPerson(context, key),
    toInfo({ person, ...totals }, school) {
      const info = reportPerson(school, person);
      // Contains the totals under their own names and again under the longer names of the
      // response. The person's id goes into a field that depends on the report: id 12 becomes
      // issuedby "12" for staff and issuedto "12" for students.
      const stats = {
        ...totals,
        [key === 'issuedBy' ? 'issuedby' : 'issuedto']: String(info.id),
        totalPoints: totals.points,
        totalActiveConsequence: totals.totalActive,
        totalOverdueConsequence: totals.totalOverdue,
        totalCompleteConsequence: totals.totalComplete,
        totalEscalatedConsequence: totals.totalEscalated,
      };
      return { case: 'pbisPerson', value: { info, stats } };
    },
    columns: [
      ...PERSON,
      field(Column.PRAISE, 'Praise'),
      field(Column.GUIDANCE, 'Guidance'),
      field(Column.POINTS, 'Points'),
      ...CONSEQUENCE_TOTALS,
      field(Column.ESCALATED, 'Escalated'),
    ],
  });
}

defineReport({
  ...FAMILY,
  type: ReportType.PBIS_CONS_OVERDUE,
  // Passes no types, so here the consequence types of the filter do apply. The student of a group
  // with overdue consequences must exist, because the filter below reads isArchived from it.
  rows: (context: Context) =>
    [...groupBy(reportedConsequences(context), ({ studentHash }) => studentHash)]
      .map(([hash, own]) => ({
        person: context.school.people.get(hash)!,
        ...consequenceTotals(own),
      }))
      // Somebody who has left won't complete anything, and would stay in the daily mail for good.
      .filter(({ person, totalOverdue }) => totalOverdue > 0 && !person.isArchived)
      .sort((a, b) => b.totalOverdue - a.totalOverdue),
  toInfo({ person, totalConsequence, totalComplete, totalActive, totalOverdue }, school) {
    const info = reportPerson(school, person);
    // Outstanding leaves out what is overdue: of 6 consequences with 3 completed and 2 overdue, it
    // is 1.
    const stats = {
      issuedTo: String(info.id),
      totalConsequence,
      totalServedConsequence: totalComplete,
      totalOutstandingConsequence: totalActive,
      totalOverdueConsequence: totalOverdue,
    };
    return { case: 'consequencePerson', value: { info, stats } };
  },
  columns: [...PERSON, ...CONSEQUENCE_TOTALS],
});

/**
 * Gives one row per automation group and person, so somebody may appear once for each group. The
 * counter is read without regard to the report's filters, whereas the consequences beside it are
 * filtered.
 */
function counterRows(context: Context) {
  const { school, filters } = context;
  const { people } = reportFilter(context);
  // Consequences that no automation gave end up under undefined, which is never looked up below.
  const byGroup = groupBy(reportedConsequences(context, []), ({ automation }) => automation?.id);
  return automationGroups(school)
    .all()
    .filter(({ id }) => isSelected(filters.automationType, id))
    .flatMap(({ id, name }) => {
      const counts = countersOf(school, id);
      const given = groupBy(byGroup.get(id) ?? [], ({ studentHash }) => studentHash);
      // Consequences from the group are enough for a row, even for somebody archived. A counter
      // alone brings in only people who aren't archived, and only if it isn't 0. Starting from the
      // filter's people leaves out everybody else.
      return [...people.values()]
        .filter(
          ({ hash, isArchived }) => given.has(hash) || (!isArchived && !!counts.get(hash)?.count),
        )
        .map(person => ({
          person,
          automationGroupId: id,
          automationGroup: name,
          counter: counts.get(person.hash)?.count ?? 0,
          ...consequenceTotals(given.get(person.hash)),
        }));
    })
    .sort((a, b) => b.counter - a.counter);
}

defineReport({
  ...FAMILY,
  type: ReportType.PBIS_AUTOMATION_COUNT,
  rows: counterRows,
  // The person has to follow the spread, since it replaces the row's person with the form used in
  // reports.
  toInfo: (row, school) => ({
    case: 'pbisAutomationStats',
    value: {
      ...row,
      person: reportPerson(school, row.person),
      consequence: row.totalConsequence,
      overdue: row.totalOverdue,
      incomplete: row.totalActive,
      complete: row.totalComplete,
    },
  }),
  columns: [
    ...PERSON,
    field(Column.AUTOMATION_GROUP, 'Automation Group'),
    field(Column.COUNTER, 'Counter'),
    ...CONSEQUENCE_TOTALS,
  ],
});

// Counts a behavior for the student who received it, at the time it was issued.
defineCounter('behaviorCount', school =>
  [...behaviorRecords(school).behaviors.byId.values()].map(({ issuedAt, studentHash }) => ({
    time: issuedAt,
    personHash: studentHash,
  })),
);

// Consequences that staff gave by hand have no automation and are left out.
defineCounter('automatedConsequenceCount', school =>
  [...behaviorRecords(school).consequences.byId.values()]
    .filter(({ automation }) => automation)
    .map(({ issuedAt, studentHash }) => ({ time: issuedAt, personHash: studentHash })),
);

/**
 * Goes through all consequences of the school on each call, with no filter by date or type.
 */
const totalsOfStudent = (school: School, { hash }: Person) =>
  consequenceTotals(
    [...behaviorRecords(school).consequences.byId.values()].filter(one => one.studentHash === hash),
  );
// Doesn't include overdue consequences, which have their own counter below.
defineStudentCounter('activeConsequenceCount', (...of) => totalsOfStudent(...of).totalActive);
defineStudentCounter('overdueConsequenceCount', (...of) => totalsOfStudent(...of).totalOverdue);
