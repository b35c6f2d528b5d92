/*
 * A plain string at run time, typed with its pages and data.
 */
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

export const GroupSelector = 'Group' as PeopleSelectorHandle<
  'Group',
  'add' | 'remove',
  { readonly groupHash: string }
>;
