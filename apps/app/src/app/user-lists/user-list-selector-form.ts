import { inject } from '@angular/core';
import { createMembersForm } from '../membership-list/index.ts';
import type { PeopleSelectorForm } from '../people-selector/index.ts';
import { PeopleFacade } from '../people/index.ts';
import { UserListService } from './service/index.ts';

/** Puts people on a user list and takes them off. */
export const UserListSelectorForm: PeopleSelectorForm<{ readonly listId: number }> = ({
  data: { listId },
}) => {
  const lists = inject(UserListService);
  const peopleFacade = inject(PeopleFacade);
  return createMembersForm({
    list: async () =>
      peopleFacade.getPeopleDetails((await lists.listMembers(listId)).map(({ hash }) => hash)),
    add: people =>
      lists.addMembers(
        listId,
        people.map(({ personHash }) => personHash),
      ),
    remove: hashes => lists.removeMembers(listId, hashes),
  });
};
