/*
 * Defines the filters of the dashboard and turns them into the state that the people search takes.
 * Each option in `STATUSES` names, in `counted`, a field of the counts that the dashboard service
 * computes, so the two have to change together.
 */
import type { PeopleFilterState } from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import { PeopleDashboardMessages } from './people-dashboard-messages.ts';

/** The options for the registration, each with the name of its count. */
export const STATUSES = [
  {
    value: 'all',
    label: PeopleDashboardMessages.FILTER_STATUS_ALL_LABEL,
    id: 'people-dashboard-click-filter-all-people',
    counted: 'total',
  },
  {
    value: 'registered',
    label: PeopleDashboardMessages.FILTER_STATUS_REGISTERED_LABEL,
    id: 'people-dashboard-click-filter-registered',
    counted: 'registered',
  },
  {
    value: 'unregistered',
    label: PeopleDashboardMessages.FILTER_STATUS_UNREGISTERED_LABEL,
    id: 'people-dashboard-click-filter-unregistered',
    counted: 'unregistered',
  },
] as const;

/** The filters of the people page. */
export interface PeopleFilters {
  /**
   * Derived from `STATUSES`, so a new option there extends this type as well.
   */
  readonly status: (typeof STATUSES)[number]['value'];
  readonly keywords: string;
  readonly role: string | null;
  readonly grade: string | null;
  readonly userList: readonly (number | string)[] | null;
}

export const NO_FILTERS: PeopleFilters = {
  status: 'all',
  keywords: '',
  role: null,
  grade: null,
  userList: null,
};

/**
 * An empty list means that nothing was chosen, and "all" leaves `registered` out entirely, because
 * `false` would ask for unregistered people. Status "unregistered", grade "7" and list 12 become
 * `registered: false`, `grades: ['7']` and `lists: ['12']`.
 */
export function toFilterState(filters: PeopleFilters): PeopleFilterState {
  const { status, keywords, role, grade, userList } = filters;
  return {
    keywords,
    grades: grade ? [grade] : [],
    roles: role ? [role] : [],
    lists: (userList ?? []).map(String),
    groups: [],
    schools: [],
    fileUploadedPeople: [],
    ...(status !== 'all' && { registered: status === 'registered' }),
  };
}
