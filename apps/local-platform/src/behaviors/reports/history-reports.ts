/*
 * Builds the reports that list single records, newest first: behaviors, tardies and consequences.
 * A report's rows function takes the records that pass the report filters, joins them with their
 * type and the school, and sorts them. Columns then compute their cells from such a row, while
 * toInfo turns the same row into the response message. The two behavior reports share columns and
 * toInfo and differ in which types they select. The defineReport calls run when the module is
 * loaded.
 */
import { BehaviorReportColumn as Column } from '#domain/behavior/behavior-report-column.ts';
import {
  assignerLabel,
  completerLabel,
  consequenceKindLabel,
} from '#domain/behavior/consequence-rules.ts';
import { behaviorCategoryName, isTardyType } from '#domain/behavior/behavior-category.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { clock } from '../../clock.ts';
import { displayNameOf } from '../../people/person-view.ts';
import { defineReport } from '../../reports/define-report.ts';
import { type ReportColumnSpec, personColumns } from '../../reports/report-columns.ts';
import { isSelected } from '../../reports/report-filter.ts';
import type { Person, School } from '../../school.ts';
import { SeededType, behaviorTypes, consequenceTypes } from '../behavior-types.ts';
import { behaviorView, consequenceView } from '../record-views.ts';
import { type StoredBehavior, type StoredRecord, originOf, statusOf } from '../stored-records.ts';
import {
  type Context,
  FAMILY,
  newestFirst,
  reportedBehaviors,
  reportedConsequences,
} from './reported-records.ts';

/**
 * Carries the school along because the column functions here get nothing but the row, and need the
 * school to look up people by hash.
 */
interface Row<Record extends StoredRecord, Type> {
  readonly record: Record;
  readonly type: Type;
  readonly school: School;
}
type AnyRow = Row<StoredRecord, PbisType | ConsequenceType>;
type BehaviorRow = Row<StoredBehavior, PbisType>;
/**
 * Inferred from consequenceRows, so a field added to the rows there, as status is, becomes
 * available to the columns without a second declaration.
 */
type ConsequenceRow = ReturnType<typeof consequenceRows>[number];

/**
 * Accepts a missing hash, as for a record that the system created. The result is undefined if the
 * school has nobody under the hash.
 */
const personOf = ({ school }: AnyRow, hash = ''): Person | undefined => school.people.get(hash);

/**
 * Falls back to empty text when the issuer can't be found, so the row still appears.
 */
function issuerName(row: AnyRow): string {
  const issuer = personOf(row, row.record.issuedBy);
  return issuer ? displayNameOf(issuer) : '';
}

/**
 * Without a type argument, R falls back to AnyRow in the lists below. Columns that read a field
 * which AnyRow lacks, such as points, have to pass their row type.
 */
const column = <R extends AnyRow>(
  key: string,
  header: string,
  value: ReportColumnSpec<R>['value'],
): ReportColumnSpec<R> => ({ key, header, value });

/**
 * Typed for AnyRow, so behavior and consequence rows both fit. The student is asserted to exist:
 * unlike the issuer, a missing student has no fallback here.
 */
const sharedColumns = (typeHeader: string) => [
  ...personColumns<AnyRow>(row => personOf(row, row.record.studentHash)!),
  column(ReportColumn.TYPE, typeHeader, ({ type }) => type.name),
  column(Column.CATEGORY, 'Category', ({ type }) => behaviorCategoryName(type.categoryId)),
  column(ReportColumn.NOTE, 'Note', ({ record }) => record.note),
];
const LAST_MODIFIED = column(
  ReportDateColumn.MANUALLY_UPDATED_AT,
  'Last Modified',
  ({ record }) => record.manuallyUpdatedAt,
);

/**
 * Leaving out typeIds makes reportedBehaviors use the types of the report filter, while a given
 * list replaces them. Sorting in place is possible because that function returns a new array.
 */
const behaviorRows = (context: Context, typeIds?: number[]): BehaviorRow[] => {
  const { school } = context;
  const types = behaviorTypes(school);
  return reportedBehaviors(context, typeIds)
    .sort(newestFirst)
    .map(record => ({ record, school, type: types.recorded(record.typeId) }));
};

/**
 * Has neither type nor rows, which the two definitions below add.
 */
const behaviorHistory = {
  ...FAMILY,
  // This object is built outside defineReport, so the case needs "as const" to keep its literal
  // type.
  toInfo: ({ record }: BehaviorRow, school: School) =>
    ({ case: 'editableBehaviors', value: behaviorView(school, record) }) as const,
  columns: [
    ...sharedColumns('Behavior'),
    column<BehaviorRow>(Column.POINTS, 'Points', ({ record }) => record.points),
    column(ReportColumn.ISSUED_BY, 'Assigned by', row =>
      row.record.imported ? 'Imported' : issuerName(row),
    ),
    column(ReportDateColumn.BEHAVIOR_DATE, 'Date', ({ record }) => record.issuedAt),
    column<BehaviorRow>(ReportColumn.PERIOD, 'Period', ({ record }) => record.currentClass?.period),
    LAST_MODIFIED,
  ],
};

defineReport({
  ...behaviorHistory,
  type: ReportType.PBIS_HISTORY,
  // Passes the context alone, so the behavior types chosen in the filter apply.
  rows: context => behaviorRows(context),
});

defineReport({
  ...behaviorHistory,
  type: ReportType.PBIS_TARDY,
  rows(context) {
    const { behaviorType } = context.filters;
    // The type may have got another name.
    const tardy = behaviorTypes(context.school).all().find(isTardyType)?.id ?? SeededType.TARDY;
    // Types chosen in the filter win, even if none of them is the tardy type. With [] the report
    // uses [tardy], with [4, 9] it uses those two.
    return behaviorRows(context, behaviorType.length ? behaviorType : [tardy]);
  },
});

/**
 * Filters in two stages: by id and automation group while only the record is needed, then by type
 * and status, which exist only after the join. Status is derived from the dates, not stored.
 */
function consequenceRows(context: Context) {
  const { school, filters } = context;
  // A consequenceId or automationGroupId of 0 doesn't filter. The category comes wrapped in an
  // object, so that a category with the number 0 can still be chosen.
  const { consequenceId, automationGroupId, consequenceCategory } = filters;
  const types = consequenceTypes(school);
  // Read once, so that all rows are judged against the same moment.
  const now = clock.now();
  return reportedConsequences(context)
    .filter(({ id }) => !consequenceId || id === consequenceId)
    .filter(({ automation }) => !automationGroupId || automation?.id === automationGroupId)
    .sort(newestFirst)
    .map(record => ({
      record,
      school,
      type: types.recorded(record.typeId),
      status: statusOf(record, now),
    }))
    .filter(
      ({ type, status }) =>
        isSelected(filters.consequenceCatType, type.typeId) &&
        isSelected(filters.consequenceStatus, status) &&
        (!consequenceCategory || type.categoryId === consequenceCategory.value),
    );
}

/**
 * Fixes the row type once, so that the value functions below can read status and the fields of
 * consequences.
 */
const of = column<ConsequenceRow>;

defineReport({
  ...FAMILY,
  type: ReportType.PBIS_CONS_HISTORY,
  rows: consequenceRows,
  toInfo: ({ record }, school) => ({
    case: 'editableConsequences',
    value: consequenceView(school, record),
  }),
  columns: [
    of(ReportColumn.STATUS, 'Status', ({ status }) => status),
    ...sharedColumns('Consequence'),
    of(Column.CONSEQUENCE_ID, 'Consequence ID', ({ record }) => record.id),
    of(Column.KIND, 'Type', ({ type }) => consequenceKindLabel(type.typeId)),
    of(ReportColumn.ISSUED_BY, 'Assigned by', row =>
      assignerLabel(originOf(row.record), issuerName(row)),
    ),
    of(Column.SOURCE_ID, 'Source ID', ({ record }) => record.source?.id),
    of(Column.AUTOMATION_GROUP, 'Automation Group', ({ record }) => record.automation?.name),
    of(Column.AUTOMATION_STEP, 'Automation', ({ record }) => record.automation?.stepName),
    of(ReportDateColumn.ISSUED_DATE, 'Assigned Date', ({ record }) => record.issuedAt),
    of(ReportDateColumn.DUE_DATE, 'Due Day', ({ record }) => record.completeBy),
    of(ReportDateColumn.COMPLETE_DATE, 'Completed Date', ({ record }) => record.completedAt),
    of(Column.COMPLETED_BY, 'Completed by', row => {
      // The default keeps the label's argument a string for consequences without an overdue
      // action.
      const { completedAt, completedBy, overdueActionType = '' } = row.record;
      const person = personOf(row, completedBy);
      // Stays undefined while the consequence is open. A completed one without a completer still
      // gets a label, made from its type and overdue action.
      return completedAt && completerLabel(row.type.typeId, overdueActionType, person);
    }),
    LAST_MODIFIED,
  ],
});
