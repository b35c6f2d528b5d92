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
import { compactPersonColumns, personColumns } from '#app/shared/reports/report-columns.ts';
import { bmReportUrl } from '../../bm-route-names.ts';
import { BmReportHeaders as Header } from '../bm-reports-messages.ts';

type Value = ReturnType<NonNullable<ColumnInfo<unknown>['accessorFn']>>;
type Look = Partial<
  Pick<
    ColumnInfo<unknown>,
    'type' | 'width' | 'customWidth' | 'priority' | 'sort' | 'tooltip' | 'isSummary'
  >
>;

const NAME: Look = { width: 'flex-large', tooltip: true, isSummary: true };
const TEXT: Look = { width: 'large', tooltip: true };
const DAY: Look = { type: 'date', customWidth: 116 };
const TIME: Look = { type: 'time', width: 'medium' };
/** Hidden first if the table has too little room. */
const DETAIL = { priority: 'low' } as const;

const timeOf = (dateTime: DateTime | undefined) => dateTime && fromDateTime(dateTime);

const LAST_MODIFIED: ColumnInfo<EditablePbisBehavior | EditableConsequence> = {
  ...DAY,
  ...DETAIL,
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
const recipient = personColumns<EditablePbisBehavior>(row => row.behavior!.recipient);

/** In a window of 1440 pixels, the columns up to "Points" fit without scrolling. */
// prettier-ignore
export const BEHAVIOR_HISTORY_COLUMNS: ColumnInfo<EditablePbisBehavior>[] = [
  recipient.name,
  { ...recipient.studentId, ...DETAIL },
  recipient.grade,
  behavior(ReportColumn.TYPE, Header.BEHAVIOR, { ...NAME, width: 'flex-medium', sort: true }, one => one.type?.name),
  behavior(Key.CATEGORY, Header.CATEGORY, { ...DETAIL, customWidth: 84 }, one => behaviorCategoryName(one.type?.categoryId)),
  behavior(ReportDateColumn.BEHAVIOR_DATE, Header.DATE, { ...DAY, customWidth: 104, sort: true, isSummary: true }, one => timeOf(one.createdAt)),
  behavior('behaviorTime', Header.TIME, { type: 'time', customWidth: 76, isSummary: true }, one => timeOf(one.createdAt)),
  behavior(ReportColumn.ISSUED_BY, Header.ASSIGNED_BY, { tooltip: true, customWidth: 116, sort: true }, one => one.imported ? Header.IMPORTED : one.creator?.displayName),
  behavior(Key.POINTS, Header.POINTS, { type: 'number', customWidth: 76, sort: true }, one => one.points),
  behavior(ReportColumn.NOTE, Header.NOTE, { ...TEXT, ...DETAIL }, one => one.message),
  behavior(ReportColumn.PERIOD, Header.PERIOD, { ...DETAIL, width: 'small' }, one => one.currentClasses[0]?.period),
  recipient.role,
  LAST_MODIFIED,
];

const consequence = columnsOf<EditableConsequence, Consequence>(row => row.consequence!);

/** Without separators, so that the filter finds what the table shows. */
const idText = (id: number) => (id ? String(id) : '');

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
  ...compactPersonColumns<EditableConsequence>(row => row.consequence!.issuedToPerson).map(column => ({ ...column, sort: false })),
  consequence(ReportColumn.TYPE, Header.CONSEQUENCE, NAME, one => one.type?.name),
  consequence(Key.CONSEQUENCE_ID, Header.CONSEQUENCE_ID, { ...DETAIL, type: 'number', width: 'large' }, one => idText(one.id)),
  consequence(Key.CATEGORY, Header.CATEGORY, { ...DETAIL, width: 'medium' }, one => one.type && behaviorCategoryName(one.type.categoryId)),
  consequence(Key.KIND, Header.KIND, { ...DETAIL, width: 'medium' }, one => consequenceKindLabel(one.type?.typeId)),
  consequence(ReportColumn.ISSUED_BY, Header.ASSIGNED_BY, { tooltip: true, width: 'medium' }, one => assignerLabel(one, one.issuedByPerson?.displayName)),
  { ...consequence(Key.SOURCE_ID, Header.SOURCE_ID, { ...DETAIL, type: 'number', width: 'medium' }, one => idText(one.sourceId)), linkableFn: sourceLink },
  consequence(Key.AUTOMATION_GROUP, Header.AUTOMATION_GROUP, { ...TEXT, ...DETAIL, width: 'flex-large' }, one => one.automationName),
  consequence(Key.AUTOMATION_STEP, Header.AUTOMATION, { ...TEXT, ...DETAIL }, one => one.actionName),
  consequence(ReportDateColumn.ISSUED_DATE, Header.ASSIGNED_DATE, { ...DAY, sort: true, isSummary: true }, one => timeOf(one.issuedAt)),
  consequence('issuedTime', Header.ASSIGNED_TIME, { ...TIME, ...DETAIL, isSummary: true }, one => timeOf(one.issuedAt)),
  consequence(ReportDateColumn.DUE_DATE, Header.DUE_DAY, { ...DAY, sort: true }, one => timeOf(one.completeBy)),
  consequence(ReportDateColumn.COMPLETE_DATE, Header.COMPLETED_DATE, { ...DAY, ...DETAIL, sort: true }, completionTimeOf),
  consequence('completeTime', Header.COMPLETED_TIME, { ...TIME, ...DETAIL }, completionTimeOf),
  consequence(Key.COMPLETED_BY, Header.COMPLETED_BY, { ...TEXT, ...DETAIL, width: 'flex-medium' }, completerOf),
  consequence(ReportColumn.NOTE, Header.NOTE, { ...TEXT, ...DETAIL }, one => one.notes),
  LAST_MODIFIED,
];
