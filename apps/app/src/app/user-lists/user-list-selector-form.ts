import { inject } from '@angular/core';
import { RolesService } from '../core/roles/index.ts';
import { createMembersForm } from '../membership-list/index.ts';
import type { PeopleSelectorForm } from '../people-selector/index.ts';
import { UserListService } from './service/index.ts';

/** Puts people on a user list and takes them off. */
export const UserListSelectorForm: PeopleSelectorForm<{ readonly listId: number }> = ({
  data: { listId },
}) => {
  const lists = inject(UserListService);
  const { roles } = inject(RolesService);
  return createMembersForm({
    list: async () =>
      (await lists.listMembers(listId)).map(({ hash, firstName, lastName, studentId, role }) => ({
        personHash: hash,
        displayName: `${firstName} ${lastName}`,
        studentId,
        role,
        badge: roles().find(({ roleType }) => roleType === role)?.name ?? '',
      })),
    add: people =>
      lists.addMembers(
        listId,
        people.map(({ personHash }) => personHash),
      ),
    remove: hashes => lists.removeMembers(listId, hashes),
  });
};
