import { StatCategories } from '#domain/people-info/stat-categories.ts';
import type { SorlaPeopleInfo_StatFilter } from '#generated/people';
import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';

/** How many people there are of a kind; choosing it filters the list by them. */
export interface StatFilterEntry {
  readonly title: string;
  readonly countText: string;
  readonly total: number;
  /** Of the people's registration, not of their roles. */
  readonly primary: boolean;
  readonly daily: number;
  readonly weekly: number;
  readonly monthly: number;
  readonly registered: number;
  readonly unregistered: number;
  readonly statColor: string;
  /** Without one the entry filters nothing, as that of the total. */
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
  return kind === 'statCount' ? String(value) : '--';
}

/** The total stands below the roles. */
export function totalLast(entries: readonly StatFilterEntry[]): StatFilterEntry[] {
  const isTotal = ({ title }: StatFilterEntry) => title === StatCategories.TOTAL;
  return [...entries.filter(one => !isTotal(one)), ...entries.filter(isTotal)];
}

/** The chosen entries after a press on one. Without a role, all count again. */
export function toggleFilter(
  active: readonly StatFilterEntry[],
  pressed: StatFilterEntry,
): StatFilterEntry[] {
  if (!pressed.searchFilter && !pressed.primary) return active.filter(({ primary }) => primary);
  return active.includes(pressed) ? active.filter(one => one !== pressed) : [...active, pressed];
}

/** Both kinds of registration together filter nothing. */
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

/** What the list of people is asked for. */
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

/** What is exported: the same people, whatever was searched for. */
export function toExportFilter(active: readonly StatFilterEntry[]) {
  const registered = registrationOf(active)['searchData.registered'] as boolean | undefined;
  return { registered, roleTypes: roleTypesOf(active) };
}

/** The slices of the chart, as far as they have people. */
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
