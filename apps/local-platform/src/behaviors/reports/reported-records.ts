/*
 * Selects the records that a behavior report covers and sums them up. Both selections pass through
 * one function that applies a list of types and the general report filter to the stored records of
 * the school. The report definitions then sort or group the result and hand groups to the totals
 * functions, which work on whatever records they are given.
 */
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { ConsequenceStatus, OverdueActionType } from '#domain/behavior/consequence-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import type { PbisReportFilters } from '#generated/stats_report';
import { clock } from '../../clock.ts';
import type { ReportContext } from '../../reports/define-report.ts';
import type { ReportColumnSpec } from '../../reports/report-columns.ts';
import { isSelected, reportFilter } from '../../reports/report-filter.ts';
import type { School } from '../../school.ts';
import { behaviorRecords } from '../behavior-records.ts';
import { behaviorTypes } from '../behavior-types.ts';
import {
  type StoredBehavior,
  type StoredConsequence,
  type StoredRecord,
  statusOf,
} from '../stored-records.ts';

export type Context = ReportContext<PbisReportFilters>;

export const FAMILY = {
  filtersField: 'pbisFilters',
  permissions: [Permission.PBIS_VIEW_REPORTS],
} as const;

/**
 * Returns a new array, so callers may sort it without changing the store. Its elements are still
 * the stored records themselves.
 */
function reported<T extends StoredRecord>(context: Context, byId: Map<number, T>, types: number[]) {
  const { matches } = reportFilter(context);
  return [...byId.values()].filter(
    ({ typeId, issuedAt, studentHash, issuedBy }) =>
      isSelected(types, typeId) && matches(issuedAt, studentHash, issuedBy),
  );
}

/**
 * The default applies only if the argument is left out. An empty array replaces the selection of
 * the filter.
 */
export const reportedBehaviors = (context: Context, types = context.filters.behaviorType) =>
  reported(context, behaviorRecords(context.school).behaviors.byId, types);

export const reportedConsequences = (context: Context, types = context.filters.consequenceType) =>
  reported(context, behaviorRecords(context.school).consequences.byId, types);

/**
 * The id decides between records of the same time: of ids 4 and 7, both issued at 9:00, 7 comes
 * first.
 */
export const newestFirst = (a: StoredRecord, b: StoredRecord) =>
  b.issuedAt.getTime() - a.issuedAt.getTime() || b.id - a.id;

/**
 * Whatever isn't guidance counts as praise: 5 behaviors with 2 of guidance give a praise of 3.
 * Points come from the records, so later changes to a type don't alter them. Without behaviors,
 * all totals are 0.
 */
export function behaviorTotals(school: School, behaviors: readonly StoredBehavior[] = []) {
  const types = behaviorTypes(school);
  const totalGuidance = behaviors.filter(
    ({ typeId }) => types.recorded(typeId).categoryId === BehaviorCategory.GUIDANCE,
  ).length;
  return {
    totalGuidance,
    totalPraise: behaviors.length - totalGuidance,
    points: behaviors.reduce((sum, { points }) => sum + points, 0),
  };
}

/**
 * Active, complete and overdue add up to the total, since statusOf gives one status per record.
 * Escalated is counted separately and overlaps with them: an escalated consequence that is
 * completed counts in both.
 */
export function consequenceTotals(consequences: readonly StoredConsequence[] = []) {
  const now = clock.now();
  const count = (status: ConsequenceStatus) =>
    consequences.filter(one => statusOf(one, now) === status).length;
  return {
    totalConsequence: consequences.length,
    totalActive: count(ConsequenceStatus.NOT_COMPLETED),
    totalComplete: count(ConsequenceStatus.COMPLETE),
    totalOverdue: count(ConsequenceStatus.OVERDUE),
    totalEscalated: consequences.filter(
      ({ overdueActionType }) => overdueActionType === OverdueActionType.ESCALATE,
    ).length,
  };
}

/** A column that shows the row's field of the same name. */
export const field = <Key extends string>(
  key: Key,
  header: string,
): ReportColumnSpec<Record<Key, string | number>> => ({ key, header, value: row => row[key] });
