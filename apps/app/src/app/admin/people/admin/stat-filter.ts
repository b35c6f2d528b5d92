import { StatCategories } from '#domain/people-info/stat-categories.ts';
import type { SorlaPeopleInfo_StatFilter } from '#generated/people';
import { formatCount } from '#ui/text/format-count.ts';
import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';

/** The number of people of one kind. Selecting it filters the list. */
export interface StatFilterEntry {
  readonly title: string;
  readonly countText: string;
  readonly total: number;
  /** True for registration statistics, false for roles. */
  readonly primary: boolean;
  readonly daily: number;
  readonly weekly: number;
  readonly monthly: number;
  readonly registered: number;
  readonly unregistered: number;
  readonly statColor: string;
  /** Undefined if the entry doesn't filter the list, like the total. */
  readonly searchFilter: FilterObject | undefined;
}

export function toStatFilterEntry(
  stat: SorlaPeopleInfo_StatFilter,
  primary: boolean,
): StatFilterEntry {
  const { statNumber, statSearchFilter, statTotal, registered } = stat;
  const total = statTotal || (statNumber.case === 'statCount' ? statNumber.value : 0);
  const filters = Object.entries(statSearchFilter?.keyValues ?? {}).flatMap(([key, { values }]) =>
    values.case ? [[key, values.value] as const] : [],
  );
  return {
    title: stat.statTitle,
    countText: toCountText(statNumber),
    total,
    primary,
    daily: stat.daily,
    weekly: stat.weekly,
    monthly: stat.monthly,
    registered,
    unregistered: total - registered,
    statColor: stat.statColor || '#1DCE4D',
    searchFilter: filters.length ? Object.fromEntries(filters) : undefined,
  };
}

function toCountText({ case: kind, value }: SorlaPeopleInfo_StatFilter['statNumber']): string {
  if (kind === 'statPercent') return `${Math.round(value * 100)}%`;
  return kind === 'statCount' ? formatCount(value) : '--';
}

/** Moves the total to the end, below the roles. */
export function totalLast(entries: readonly StatFilterEntry[]): StatFilterEntry[] {
  const isTotal = ({ title }: StatFilterEntry) => title === StatCategories.TOTAL;
  return [...entries.filter(one => !isTotal(one)), ...entries.filter(isTotal)];
}

/**
 * Returns the selected entries after a press on one. If no role is left, all of them count again.
 */
export function toggleFilter(
  active: readonly StatFilterEntry[],
  pressed: StatFilterEntry,
): StatFilterEntry[] {
  if (!pressed.searchFilter && !pressed.primary) return active.filter(({ primary }) => primary);
  return active.includes(pressed) ? active.filter(one => one !== pressed) : [...active, pressed];
}

/** Selecting both kinds of registration is the same as no filter. */
const registrationOf = (active: readonly StatFilterEntry[]): FilterObject => {
  const chosen = active.filter(({ primary, searchFilter }) => primary && searchFilter);
  return chosen.length === 1 ? chosen[0]!.searchFilter! : {};
};

const ROLE_TYPE = 'searchData.roleType';
const roleTypesOf = (active: readonly StatFilterEntry[]): string[] =>
  active.flatMap(({ searchFilter }) => (searchFilter?.[ROLE_TYPE] as string | undefined) ?? []);

const oneOf = (texts: readonly string[]) => ({
  op: { case: 'includes' as const, value: { value: texts.map(stringValue => ({ stringValue })) } },
});

/** Returns the filter for the list of people. */
export function toListFilter(
  active: readonly StatFilterEntry[],
  query: string,
  school?: string | null,
): FilterObject {
  const roleTypes = roleTypesOf(active);
  const others = active.flatMap(({ primary, searchFilter = {} }) =>
    primary || ROLE_TYPE in searchFilter ? [] : Object.entries(searchFilter),
  );
  return {
    query,
    'searchData.archived': false,
    ...registrationOf(active),
    ...Object.fromEntries(others),
    ...(roleTypes.length && { [ROLE_TYPE]: oneOf(roleTypes) }),
    ...(school && { 'searchData.parentGroupHashes': oneOf([school]) }),
  };
}

/** Returns the filter for the export. It covers the same people, but ignores the search. */
export function toExportFilter(active: readonly StatFilterEntry[]) {
  const registered = registrationOf(active)['searchData.registered'] as boolean | undefined;
  return { registered, roleTypes: roleTypesOf(active) };
}

/** Returns the slices of the chart for roles that have people. */
export function toSlices(roles: readonly StatFilterEntry[], active: readonly StatFilterEntry[]) {
  const registered = registrationOf(active)['searchData.registered'];
  const hasRole = active.some(({ primary }) => !primary);
  return roles
    .filter(role => role.searchFilter && (!hasRole || active.includes(role)))
    .map(role => ({
      title: role.title,
      color: role.statColor,
      value:
        registered === undefined ? role.total : registered ? role.registered : role.unregistered,
    }))
    .filter(({ value }) => value);
}
