/*
 * Decides which lists are shown and in what order, without changing the arrays it is given. A list
 * must pass every filter, but within a filter with several values one match is enough.
 */
import type { Sort } from '#ui/sort/sl-sort-header-component.ts';
import { sortRows } from '#ui/sort/sort-rows.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';

/** The filters of the page. An empty list has no effect. */
export interface UserListFilters {
  readonly title: string;
  readonly listManagerHashes: readonly string[];
  readonly showMine: boolean;
  readonly termSourceIds: readonly string[];
  readonly periodSourceIds: readonly string[];
}

/**
 * Trimming avoids a stray space when one of the names is empty.
 */
export const ownerOf = ({ creator }: UserListRecord): string =>
  `${creator.firstName} ${creator.lastName}`.trim();

/** The owner of a list counts as one of its managers. */
export const isManagedBy = ({ creator, managers }: UserListRecord, hash: string): boolean =>
  [creator, ...managers].some(manager => manager.hash === hash);

export function filterLists(
  lists: readonly UserListRecord[],
  filters: UserListFilters,
  ownHash: string,
): UserListRecord[] {
  // An empty text is contained in every title, so a blank filter lets all lists through.
  const text = filters.title.trim().toLowerCase();
  // With the terms A and B wanted, a list that has only B passes.
  const anyOf = (wanted: readonly string[], has: (one: string) => boolean) =>
    !wanted.length || wanted.some(has);
  return lists.filter(
    list =>
      [list.title, list.uuid].some(name => name.toLowerCase().includes(text)) &&
      (!filters.showMine || isManagedBy(list, ownHash)) &&
      anyOf(filters.listManagerHashes, hash => isManagedBy(list, hash)) &&
      anyOf(filters.termSourceIds, id => list.termSourceIds.includes(id)) &&
      anyOf(filters.periodSourceIds, id => list.periodSourceIds.includes(id)),
  );
}

const BY_TITLE: Sort = { active: 'title', direction: 'asc' };

/**
 * The owner is not a field of that name but is built from the creator. Any other sortable column
 * is read straight from the record, so its key must be a field.
 */
export const sortLists = (lists: readonly UserListRecord[], sort: Sort = BY_TITLE) =>
  sortRows(lists, sort, (list, column) =>
    column === 'owner' ? ownerOf(list) : list[column as 'title' | 'updateTime'],
  );
