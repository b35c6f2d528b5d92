import { Service, inject } from '@angular/core';
import type { UserListMinimal } from '#generated/user_list';
import type { ValueOf } from '#domain/type/value-of.ts';
import type {
  GroupedSelectCategory,
  GroupedSelectOption,
} from '../grouped-select/grouped-select-option.ts';
import { USER_LISTS } from '../source/user-lists.ts';

/** The categories of lists. The feature for flex time provides those of today's activities. */
export const UserListFilterCategory = {
  MY_LISTS: 'myLists',
  MY_LISTS_CURRENT_TERM: 'myListsCurrentTerm',
  ALL: 'all',
  ALL_CURRENT_TERM: 'allCurrentTerm',
  TODAYS_FLEX_ACTIVITIES: 'todaysFlexActivities',
  TODAYS_FLEX_ACTIVITIES_MINE: 'todaysFlexActivitiesMine',
  HOMEROOM: 'homeroom',
  HOMEROOM_MINE: 'homeroomMine',
} as const;
export type UserListFilterCategory = ValueOf<typeof UserListFilterCategory>;

export const UserListFilterLabels: Readonly<Record<UserListFilterCategory, string>> = {
  all: 'All lists',
  myLists: 'My lists',
  myListsCurrentTerm: 'My lists (current term)',
  allCurrentTerm: 'All lists (current term)',
  todaysFlexActivities: 'All activities (today)',
  todaysFlexActivitiesMine: 'My activities (today)',
  homeroom: 'All homerooms',
  homeroomMine: 'My homeroom',
};

/** Replaces the name of a selected list that is not offered, or not to this user. */
export const DELETED_LIST = 'Deleted, inactive or private list';
const FETCH_ERROR = 'Failed to fetch user lists';

type ListCategory = Exclude<UserListFilterCategory, `todays${string}`>;

const isInCategory: Readonly<Record<ListCategory, (list: UserListMinimal) => boolean>> = {
  all: () => true,
  myLists: () => true,
  myListsCurrentTerm: ({ currentTerm }) => currentTerm,
  allCurrentTerm: ({ currentTerm }) => currentTerm,
  homeroom: ({ isHomeroom }) => isHomeroom,
  homeroomMine: ({ isHomeroom }) => isHomeroom,
};
const MINE: readonly ListCategory[] = ['myLists', 'myListsCurrentTerm', 'homeroomMine'];

/** Provides the user lists as options for a select. */
@Service()
export class UserListFilterService {
  private readonly fetchAllMinimal = inject(USER_LISTS);

  async getLists(category: ListCategory): Promise<GroupedSelectOption<number>[]> {
    const lists = await this.fetchAllMinimal({ onlyMyLists: MINE.includes(category) });
    return lists.filter(isInCategory[category]).map(userListToOption);
  }

  /** Returns a category for a grouped select. Its lists are fetched when they are needed. */
  getCategory(value: ListCategory): GroupedSelectCategory {
    return {
      value,
      label: UserListFilterLabels[value],
      fetch: () => this.getLists(value),
      failedText: FETCH_ERROR,
    };
  }
}

const ALL = { value: UserListFilterCategory.ALL, label: UserListFilterLabels.all };

/** A list that belongs to several categories is the same option in all of them. */
function userListToOption(list: UserListMinimal): GroupedSelectOption<number> {
  return { value: list.id, label: list.title, data: list, category: ALL };
}
