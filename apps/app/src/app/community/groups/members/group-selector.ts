import type { PeopleSelectorHandle } from '#app/shared/people-selector';

export const GroupSelector = 'Group' as PeopleSelectorHandle<
  'Group',
  'add' | 'remove',
  { readonly groupHash: string }
>;
