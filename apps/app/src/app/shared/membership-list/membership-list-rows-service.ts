import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import type { PeopleSelectorPageData } from '#app/shared/people-selector/people-selector-page-data.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { type ListMembershipData, ListMembershipSelector } from './list-membership-selector.ts';
import {
  MembershipListEditMessages,
  MembershipListTableMessages as messages,
} from './membership-list-messages.ts';
import { MembershipListService, newMembershipList } from './membership-list-service.ts';
import { TemporaryListReferenceService } from './temporary-list-reference-service.ts';
import { type MembershipListEntry, type MembershipListRow, nameOf } from './membership-list-row.ts';

type Changed = Promise<MembershipListRecord | undefined>;

/**
 * Loads and changes the rows of a table. Changes show their result, and resolve to the list if it
 * is new.
 */
@Service()
export class MembershipListRowsService {
  private readonly lists = inject(MembershipListService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly references = inject(TemporaryListReferenceService);
  private readonly selector = inject(PeopleSelectorService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly failures = inject(FailureService);

  async findByTypes(types: readonly MembershipListType[], autoCreate: boolean) {
    const found = await (autoCreate
      ? this.lists.getOrCreateMembershipLists(types)
      : this.lists.getMembershipListByType(types));
    return types.flatMap(type => found.filter(({ listType }) => listType === type));
  }

  async findByEntries(entries: readonly MembershipListEntry[]): Promise<MembershipListRow[]> {
    const rows = await Promise.all(entries.map(entry => this.find(entry)));
    if (entries.some(({ contextHash }) => contextHash)) return rows;
    return [...rows.filter(({ id }) => !id), ...rows.filter(({ id }) => id)];
  }

  async changeMembers(
    row: MembershipListRow,
    data: Pick<ListMembershipData, 'excludedRoles' | 'metadata'>,
    options: Pick<PeopleSelectorPageData, 'dontCloseModal' | 'defaultSort'>,
  ): Changed {
    const { id: listId, tempId = null, contextHash = '', name = '' } = row;
    const list = {
      listId,
      tempId,
      listType: row.listType!,
      contextHash: contextHash || null,
      name,
    };
    const isOpen = await this.selector.open(
      ListMembershipSelector,
      row.memberCount ? 'remove' : 'add',
      {
        ...options,
        title: nameOf(row),
        data: { ...list, ...data },
      },
    );
    if (!isOpen) return undefined;
    await firstValueFrom(this.selector.eventWhen('after-closed'));
    if (!tempId) return this.fetchAgain(row);

    const created = this.references.getListFromReference(tempId);
    this.references.deleteTemporyReference(tempId);
    // The members were added after the list had been created. If it can't be fetched again, show it
    // without their number.
    return created && ((await this.fetchAgain(created)) ?? created);
  }

  /** Changes the members of a list that isn't in a table. */
  async changeMembersOf(entry: MembershipListEntry): Changed {
    try {
      return await this.changeMembers(await this.find(entry), { excludedRoles: [] }, {});
    } catch (error) {
      this.failures.show(MembershipListEditMessages.LOAD_ERROR, error);
      return undefined;
    }
  }

  /**
   * Fetches the list before changing it, since the table may be out of date. The caller shows
   * failures.
   */
  async saveStatus(
    row: MembershipListRow,
    change: (list: MembershipListRow) => MembershipListRow,
  ): Promise<MembershipListRecord> {
    const current = row.id ? await this.lists.getMembershipList(row.id) : row;
    return this.lists.updateMembershipList(change(current));
  }

  async removeAllMembers(row: MembershipListRow): Changed {
    const isConfirmed = await this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: messages.REMOVE_ALL_HEADING,
      message: messages.REMOVE_ALL_QUESTION(nameOf(row)),
      confirmActionBtn: messages.REMOVE_ALL_CONFIRM,
    });
    if (!isConfirmed) return undefined;
    try {
      await this.lists.removeAllMembersFromList(row.id!);
    } catch (error) {
      this.failures.show(messages.REMOVE_ALL_ERROR, error);
      return undefined;
    }
    this.snackBar.success(messages.REMOVE_ALL_SUCCESS);
    return this.fetchAgain(row);
  }

  private async find({ id, type, contextHash }: MembershipListEntry): Promise<MembershipListRow> {
    if (id && !contextHash) return this.lists.getMembershipList(id);
    const found = contextHash
      ? await this.lists.getMembershipListByContextHash(contextHash)
      : undefined;
    const tempId = Math.random().toString(36).slice(2, 10);
    return found ?? { ...newMembershipList(type!, contextHash), tempId };
  }

  private async fetchAgain(row: MembershipListRow): Changed {
    try {
      return await this.lists.getMembershipList(row.id!);
    } catch (error) {
      this.failures.show(messages.UPDATE_ERROR(nameOf(row)), error);
      return undefined;
    }
  }
}
