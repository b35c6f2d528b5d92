import { BehaviorReportColumn as Key } from '#domain/behavior/behavior-report-column.ts';
import {
  assignerLabel,
  completerLabel,
  completionTimeOf,
  consequenceKindLabel,
} from '#domain/behavior/consequence-rules.ts';
import { behaviorCategoryName } from '#domain/behavior/behavior-category.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { DateTime } from '#generated/common';
import type {
  Consequence,
  EditableConsequence,
  EditablePbisBehavior,
  PbisBehavior,
} from '#generated/pbis';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { personColumns } from '#app/shared/reports/report-columns.ts';
import { bmReportUrl } from '../../bm-route-names.ts';
import { BmReportHeaders as Header } from '../bm-reports-messages.ts';

type Value = ReturnType<NonNullable<ColumnInfo<unknown>['accessorFn']>>;
type Look = Partial<Pick<ColumnInfo<unknown>, 'type' | 'width' | 'sort' | 'tooltip' | 'isSummary'>>;

const NAME: Look = { width: 'flex-large', tooltip: true, isSummary: true };
const TEXT: Look = { width: 'large', tooltip: true };
const DAY: Look = { type: 'date', width: 'medium' };
const TIME: Look = { type: 'time', width: 'medium' };

const timeOf = (dateTime: DateTime | undefined) => dateTime && fromDateTime(dateTime);

const LAST_MODIFIED: ColumnInfo<EditablePbisBehavior | EditableConsequence> = {
  ...DAY,
  key: ReportDateColumn.MANUALLY_UPDATED_AT,
  header: Header.LAST_MODIFIED,
  accessorFn: row => timeOf(row.manuallyUpdatedAt),
};

/** Converts columns for a record to columns for the editable row that contains it. */
const columnsOf =
  <Row, Record>(recordOf: (row: Row) => Record) =>
  (key: string, header: string, look: Look, read: (record: Record) => Value): ColumnInfo<Row> => ({
    ...look,
    key,
    header,
    accessorFn: row => read(recordOf(row)),
  });

const behavior = columnsOf<EditablePbisBehavior, PbisBehavior>(row => row.behavior!);

// prettier-ignore
export const BEHAVIOR_HISTORY_COLUMNS: ColumnInfo<EditablePbisBehavior>[] = [
  ...Object.values(personColumns<EditablePbisBehavior>(row => row.behavior!.recipient)),
  behavior(ReportColumn.TYPE, Header.BEHAVIOR, { ...NAME, width: 'flex-medium', sort: true }, one => one.type?.name),
  behavior(Key.CATEGORY, Header.CATEGORY, { width: 'small' }, one => behaviorCategoryName(one.type?.categoryId)),
  behavior(ReportDateColumn.BEHAVIOR_DATE, Header.DATE, { ...DAY, sort: true, isSummary: true }, one => timeOf(one.createdAt)),
  behavior('behaviorTime', Header.TIME, { ...TIME, width: 'small' }, one => timeOf(one.createdAt)),
  behavior(ReportColumn.ISSUED_BY, Header.ASSIGNED_BY, { ...TEXT, sort: true }, one => one.imported ? Header.IMPORTED : one.creator?.displayName),
  behavior(Key.POINTS, Header.POINTS, { type: 'number', width: 'small', sort: true }, one => one.points),
  behavior(ReportColumn.NOTE, Header.NOTE, TEXT, one => one.message),
  behavior(ReportColumn.PERIOD, Header.PERIOD, { width: 'small' }, one => one.currentClasses[0]?.period),
  LAST_MODIFIED,
];

const consequence = columnsOf<EditableConsequence, Consequence>(row => row.consequence!);

const completerOf = (one: Consequence) =>
  completionTimeOf(one) &&
  completerLabel(one.type?.typeId, one.overdueActionType, one.completedByPerson);

function sourceLink({ consequence: one }: EditableConsequence) {
  if (!one?.sourceOverdueActionType) return undefined;
  const href = `${bmReportUrl(ReportType.PBIS_CONS_HISTORY)}?consequenceId=${one.sourceId}`;
  return { href, target: '_blank' };
}

// prettier-ignore
export const CONSEQUENCE_HISTORY_COLUMNS: ColumnInfo<EditableConsequence>[] = [
  { ...consequence(ReportColumn.STATUS, Header.STATUS, { type: 'tag', isSummary: true }, one => one.status), customWidth: 136 },
  ...Object.values(personColumns<EditableConsequence>(row => row.consequence!.issuedToPerson)).map(column => ({ ...column, sort: false })),
  consequence(ReportColumn.TYPE, Header.CONSEQUENCE, NAME, one => one.type?.name),
  consequence(Key.CONSEQUENCE_ID, Header.CONSEQUENCE_ID, { type: 'number', width: 'large' }, one => one.id),
  consequence(Key.CATEGORY, Header.CATEGORY, { width: 'medium' }, one => one.type && behaviorCategoryName(one.type.categoryId)),
  consequence(Key.KIND, Header.KIND, { width: 'medium' }, one => consequenceKindLabel(one.type?.typeId)),
  consequence(ReportColumn.ISSUED_BY, Header.ASSIGNED_BY, TEXT, one => assignerLabel(one, one.issuedByPerson?.displayName)),
  { ...consequence(Key.SOURCE_ID, Header.SOURCE_ID, { type: 'number', width: 'medium' }, one => one.sourceId), linkableFn: sourceLink },
  consequence(Key.AUTOMATION_GROUP, Header.AUTOMATION_GROUP, { ...TEXT, width: 'flex-large' }, one => one.automationName),
  consequence(Key.AUTOMATION_STEP, Header.AUTOMATION, TEXT, one => one.actionName),
  consequence(ReportDateColumn.ISSUED_DATE, Header.ASSIGNED_DATE, { ...DAY, sort: true, isSummary: true }, one => timeOf(one.issuedAt)),
  consequence('issuedTime', Header.ASSIGNED_TIME, TIME, one => timeOf(one.issuedAt)),
  consequence(ReportDateColumn.DUE_DATE, Header.DUE_DAY, { ...DAY, sort: true }, one => timeOf(one.completeBy)),
  consequence(ReportDateColumn.COMPLETE_DATE, Header.COMPLETED_DATE, { ...DAY, sort: true }, completionTimeOf),
  consequence('completeTime', Header.COMPLETED_TIME, TIME, completionTimeOf),
  consequence(Key.COMPLETED_BY, Header.COMPLETED_BY, { ...TEXT, width: 'flex-medium' }, completerOf),
  consequence(ReportColumn.NOTE, Header.NOTE, TEXT, one => one.notes),
  LAST_MODIFIED,
];
