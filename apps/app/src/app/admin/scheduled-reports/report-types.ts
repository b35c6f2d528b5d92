/*
 * Defines the label, the offered filters and the optional initial filter of each scheduled report
 * type, and reduces a given filter to what a type offers. In the lists, `PEOPLE_FILTER` is one
 * entry that represents two keys. `offeredFilter` replaces it with the pair that `peopleKeysOf`
 * returns for the type, then converts the people to hashes and drops empty values.
 */
import { PEOPLE_FILTER } from '#app/shared/reports/report-page-config.ts';
import { HallPassCreatedBy, toPersonHash } from '#domain/report/report-filters.ts';
import { ReportCategory, reportTypeToCategory } from '#domain/report/report-category.ts';
import type { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';

interface ReportTypeInfo {
  readonly label: string;
  /** The filters that the type offers, in their order. */
  readonly filters: readonly string[];
  /** The initial filter. */
  readonly initial?: ReportFilter;
}

/**
 * Overdue consequences use this list as it is, and the consequence history adds two filters to its
 * end. A change here reaches both.
 */
const CONSEQUENCE = [PEOPLE_FILTER, 'grades', 'userList', 'consTypes'];
/**
 * This is spread into the five hall pass types, which therefore share the same filters and start
 * with the same `createdBy`.
 */
const HALL_PASS = {
  filters: [PEOPLE_FILTER, 'userList', 'hallpassType', 'createdBy'],
  initial: { createdBy: HallPassCreatedBy.ALL },
};
const FLEX = [PEOPLE_FILTER, 'activities', 'userList'];

// prettier-ignore
export const REPORT_TYPES: Readonly<Record<ScheduledReportType, ReportTypeInfo>> = {
  pbis_history: { label: 'Behavior history', filters: [PEOPLE_FILTER, 'types', 'userList', 'grades'] },
  pbis_cons_history: { label: 'Consequence history', filters: [...CONSEQUENCE, 'consCatTypes', 'consStatus'] },
  pbis_tardy: { label: 'Tardy behaviors', filters: ['types', 'userList'] },
  checkin_history: { label: 'Check in history', filters: [PEOPLE_FILTER, 'reason', 'role', 'grade', 'userList'] },
  checkin_tardy: { label: 'Tardy check ins', filters: ['reason', 'userList'] },
  hall_pass_history: { label: 'Hall pass history', ...HALL_PASS },
  hall_pass_overdue: { label: 'Overdue hall passes', ...HALL_PASS },
  hall_pass_staff: { label: 'Hall passes by staff', ...HALL_PASS },
  hall_pass_student: { label: 'Hall passes by student', ...HALL_PASS },
  hall_pass_types: { label: 'Hall passes by type', ...HALL_PASS },
  pbis_cons_overdue: { label: 'Overdue consequences', filters: CONSEQUENCE },
  flex_period_unregistered: { label: 'FlexTime unregistered students', filters: FLEX },
  flex_period_registered: { label: 'FlexTime history', filters: [PEOPLE_FILTER, 'checkinStatuses', 'activities', 'userList'] },
  flex_activities: { label: 'FlexTime activities', filters: ['activities'] },
  flex_students: { label: 'FlexTime by student', filters: FLEX },
  'flex-staff': { label: 'FlexTime by staff', filters: FLEX },
};

/**
 * The two filters that the people search fills: the people in the records, and those who created
 * them.
 */
export const peopleKeysOf = (type: ScheduledReportType) =>
  reportTypeToCategory(type) === ReportCategory.FLEX
    ? (['registrant', 'registerer'] as const)
    : (['issuedTo', 'issuedBy'] as const);

export type ReportFilter = Readonly<Record<string, unknown>>;

/**
 * Only null, undefined and an empty array count as empty. The values false, 0 and an empty string
 * are kept.
 */
const isEmpty = (value: unknown) => (Array.isArray(value) ? !value.length : value == null);

/**
 * Returns the part of a filter that the type offers, without empty values. People are represented
 * by their hashes.
 */
export function offeredFilter(type: ScheduledReportType, filter: ReportFilter): ReportFilter {
  const people: readonly string[] = peopleKeysOf(type);
  // The people entry expands in place, so the order of the list is kept. Keys that the type
  // doesn't list are never read: for `pbis_tardy`, which has no people entry, an `issuedTo` in the
  // filter is dropped.
  const keys = REPORT_TYPES[type].filters.flatMap(key => (key === PEOPLE_FILTER ? people : key));
  const entries = keys.flatMap(key => {
    // A missing people key is treated as an empty list, so `map` can run, and the empty result is
    // then left out below. Other values are passed on unchanged.
    const value = people.includes(key)
      ? ((filter[key] ?? []) as Parameters<typeof toPersonHash>[0][]).map(toPersonHash)
      : filter[key];
    // `flatMap` removes one level of nesting. The outer array is used up by that, and the inner
    // pair remains for `Object.fromEntries`.
    return isEmpty(value) ? [] : [[key, value] as const];
  });
  return Object.fromEntries(entries);
}
