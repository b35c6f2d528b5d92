/*
 * Opens the people selector for one group and chooses its first page by whether the group already
 * has members.
 */
import { Service, inject } from '@angular/core';
import { type GroupRecord, memberCount } from '#domain/group/group-record.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { GroupSelector } from './group-selector.ts';

/** Opens the people selector for the members of a group. */
@Service()
export class GroupMembersService {
  private readonly groups = inject(GroupsFacade);
  private readonly peopleSelector = inject(PeopleSelectorService);

  manageMembers({ hash: groupHash, name: title }: GroupRecord): Promise<unknown> {
    // The details are read synchronously, without waiting for a load. A count of 0 opens 'add', as
    // there is nobody to remove; a count of 3 opens 'remove'.
    const hasMembers = memberCount(this.groups.getGroupDetails(groupHash)) > 0;
    const page = hasMembers ? 'remove' : 'add';
    return this.peopleSelector.open(GroupSelector, page, { title, data: { groupHash } });
  }
}
