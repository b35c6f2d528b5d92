/*
 * Defines the selector's typed key: its two pages and its list ID.
 */
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

export const UserListSelector = 'User List' as PeopleSelectorHandle<
  'User List',
  'add' | 'remove',
  { readonly listId: number }
>;
