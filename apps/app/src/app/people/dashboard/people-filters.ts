/*
 * Turns the page's filters, with a single role and grade, into the list-based state of the people
 * search.
 */
import type { PeopleFilterState } from '../search/index.ts';

export type RegistrationStatus = 'all' | 'registered' | 'unregistered';

/** What the page filters by. */
export interface PeopleFilters {
  readonly status: RegistrationStatus;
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
 * For 'all', spreading false adds nothing, so registered is absent; 'unregistered' sets it to
 * false. A list id 7 becomes '7', and null becomes an empty list.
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
