/*
 * Supplies the people selector with the functions that search, list, add and remove members of one
 * membership list. `createMembersForm` turns them into the two pages. All of them share `id`,
 * which may start undefined and is set by the first successful creation, so that later calls use
 * the same list.
 */
import { inject } from '@angular/core';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { createMembersForm } from './create-members-form.ts';
import type { ListMembershipData } from './list-membership-selector.ts';
import { MembersFormMessages } from './membership-list-messages.ts';
import { MembershipListService, newMembershipList } from './membership-list-service.ts';
import { TemporaryListReferenceService } from './temporary-list-reference-service.ts';

/**
 * Adds people to a membership list and removes them. A new list is created with its first members.
 */
export const ListMembershipSelectorForm: PeopleSelectorForm<ListMembershipData> = ({
  data: { listId, tempId, listType, contextHash, name, excludedRoles, metadata },
  collectionSearch,
}) => {
  const lists = inject(MembershipListService);
  const peopleFacade = inject(PeopleFacade);
  const references = inject(TemporaryListReferenceService);
  const isAllowed = ({ role = '' }: PeopleSelectorPerson) => !excludedRoles.includes(role);
  // The metadata is spread last and so overrides the person's own properties.
  const withMetadata = <Person extends Pick<PeopleSelectorPerson, 'personHash'>>(
    person: Person,
  ) => ({
    ...person,
    ...metadata?.[person.personHash],
  });
  let id = listId;

  async function listMembers() {
    const members = id ? await lists.getMembersOfList(id) : [];
    // People who have metadata but aren't on the list are appended once: with members A and B and
    // metadata for B and C, only C's details are fetched here.
    const others = Object.keys(metadata ?? {}).filter(
      hash => !members.some(({ personHash }) => personHash === hash),
    );
    const isOfTeachers = listType === MembershipListType.FLEX_TIME_TEACHER_LIST;
    return [...members, ...(await peopleFacade.getPeopleDetails(others))].map(person =>
      withMetadata({
        ...person,
        ...(isOfTeachers && { teacherType: MembersFormMessages.ADDITIONAL_TEACHER }),
      }),
    );
  }

  async function create(): Promise<number> {
    // An empty name is left out, so that it doesn't overwrite what the new draft contains.
    const draft = { ...newMembershipList(listType, contextHash ?? ''), ...(name && { name }) };
    const list = await lists.updateMembershipList(draft);
    if (tempId) references.createTemporyReference(tempId, list);
    return list.id;
  }

  return createMembersForm({
    search: async (kind, filters) =>
      (await collectionSearch(kind, filters)).filter(isAllowed).map(withMetadata),
    list: listMembers,
    async add(people) {
      const hashes = people.filter(isAllowed).map(({ personHash }) => personHash);
      // The list is created only when there is someone to add, so a selection of excluded people
      // leaves no empty list behind. Those filtered out are missing from the result, which makes
      // `createMembersForm` report them as refused.
      return hashes.length ? lists.addMembers((id ??= await create()), hashes) : [];
    },
    remove: hashes => lists.removeMembers(id!, hashes),
  });
};
