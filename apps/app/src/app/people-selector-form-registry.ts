import { Permission } from '#domain/role';
import type { PeopleSelectorForms } from '#app/shared/people-selector';

/** What can be done with people chosen in the people selector, by the name that `open` is given. */
export const PeopleSelectorFormRegistry: PeopleSelectorForms = {
  Archive: {
    path: 'archive',
    accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE] } },
    load: async () =>
      (await import('./admin/people/archive/archive-selector-form.ts')).ArchiveSelectorForm,
  },
  'List Membership': {
    path: 'list-membership',
    accessRestrictions: {
      permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE, Permission.USER_LIST_VIEW] },
    },
    load: async () =>
      (await import('./shared/membership-list/list-membership-selector-form.ts'))
        .ListMembershipSelectorForm,
  },
  'User List': {
    path: 'user-list',
    accessRestrictions: { permissions: { atLeastOne: [Permission.USER_LIST_VIEW] } },
    load: async () =>
      (await import('./admin/user-lists/user-list-selector-form.ts')).UserListSelectorForm,
  },
  Standalone: {
    path: 'standalone',
    accessRestrictions: {
      permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE, Permission.USER_LIST_VIEW] },
    },
    load: async () =>
      (await import('./shared/people-selector/standalone-selector-form.ts')).StandaloneSelectorForm,
  },
};
