/*
 * Connects the members form to one user list, whose ID comes from the data given when the selector
 * is opened. Reading, adding and removing each go to the service at once by person hash.
 */
import { inject } from '@angular/core';
import { createMembersForm } from '#app/shared/membership-list/create-members-form.ts';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { UserListService } from '#app/shared/user-list-data/user-list-service.ts';
import type { UserListSelector } from './user-list-selector.ts';

/** Adds people to a user list and removes them. */
export const UserListSelectorForm: PeopleSelectorForm<DataOf<typeof UserListSelector>> = ({
  data: { listId },
}) => {
  // Both services are injected before the callbacks are made, because those run later, outside the
  // injection context.
  const lists = inject(UserListService);
  const peopleFacade = inject(PeopleFacade);
  return createMembersForm({
    // The service returns members, but the form needs details of people, so their hashes are
    // looked up in a second request.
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
