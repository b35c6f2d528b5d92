import { Service, inject } from '@angular/core';
import { type GroupRecord, memberCount } from '#domain/group';
import { GroupsFacade } from '#app/shared/group-data';
import { PeopleSelectorService } from '#app/shared/people-selector';
import { GroupSelector } from './group-selector.ts';

/** Opens the people selector for the members of a group. */
@Service()
export class GroupMembersService {
  private readonly groups = inject(GroupsFacade);
  private readonly peopleSelector = inject(PeopleSelectorService);

  manageMembers({ hash: groupHash, name: title }: GroupRecord): Promise<unknown> {
    const hasMembers = memberCount(this.groups.getGroupDetails(groupHash)) > 0;
    const page = hasMembers ? 'remove' : 'add';
    return this.peopleSelector.open(GroupSelector, page, { title, data: { groupHash } });
  }
}
