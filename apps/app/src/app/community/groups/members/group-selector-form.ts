/*
 * Connects the general members form to one group. Loading and adding both yield group details,
 * which `membersOf` reduces to people before the form gets them, while removing only passes the
 * hashes on.
 */
import { inject } from '@angular/core';
import {
  type GroupDetailsRecord,
  isGroupMemberOrOwner,
  ownerOf,
} from '#domain/group/group-record.ts';
import { GroupChangesService } from '#app/shared/group-data/group-changes-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { createMembersForm } from '#app/shared/membership-list/create-members-form.ts';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import type { GroupSelector } from './group-selector.ts';

/**
 * Skips entries without a person and those whose rank is neither member nor owner.
 */
const membersOf = ({ members }: GroupDetailsRecord) =>
  members.flatMap(({ person, rank }) => (person && isGroupMemberOrOwner(rank) ? person : []));

/** Adds people to a group and removes them. The owner can't be removed. */
export const GroupSelectorForm: PeopleSelectorForm<DataOf<typeof GroupSelector>> = ({
  data: { groupHash },
}) => {
  const changes = inject(GroupChangesService);
  const groups = inject(GroupsFacade);
  return createMembersForm({
    list: async () => {
      const details = await groups.dispatchLoadGroupDetails(groupHash);
      // The comparison is by reference, so the owner has to come from the same details as the
      // list.
      return membersOf(details).filter(person => person !== ownerOf(details));
    },
    add: async people => {
      const hashes = people.map(({ personHash }) => personHash);
      // Reports who is a member according to the returned details, not simply the hashes that were
      // asked for.
      return membersOf(await changes.addMembers(groupHash, hashes)).map(one => one.personHash);
    },
    remove: hashes => changes.removeMembers(groupHash, [...hashes]),
  });
};
