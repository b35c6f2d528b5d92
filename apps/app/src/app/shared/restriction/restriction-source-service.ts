/*
 * Answers the restriction input's questions by delegating to the services for roles, groups,
 * stickers, grades and lists. Choices are reduced to pairs of label and value, while people are
 * exchanged as membership lists, which `people` reads by id and `editPeople` returns after a
 * change.
 */
import { Service, inject } from '@angular/core';
import { create } from '@bufbuild/protobuf';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { toMembershipListProto } from '#domain/membership-list/membership-list-record.ts';
import { type MembershipList, MembershipListSchema } from '#generated/membership_list';
import { CheckinManager } from '#generated/services/checkin_manager';
import type { RestrictionSource } from '#ui/source/restriction-source.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { MembershipListRowsService } from '#app/shared/membership-list/membership-list-rows-service.ts';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import { StickersService } from '#app/shared/membership-list/stickers-service.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';

/** The groups, lists and other data of the current Sorla that restrictions can refer to. */
@Service()
export class RestrictionSourceService implements RestrictionSource {
  private readonly checkin = grpcClient(CheckinManager);
  private readonly groups = inject(GroupsFacade);
  private readonly lists = inject(MembershipListRowsService);
  private readonly memberships = inject(MembershipListService);
  private readonly roles = inject(RolesService);
  private readonly sorla = inject(SorlaService);
  private readonly stickers = inject(StickersService);

  /**
   * Each case picks the field that becomes the value, so a group named "Choir" with the hash "a1"
   * turns into the label "Choir" and the value "a1". A new kind needs its own case, or the result
   * is undefined.
   */
  async options(kind: Parameters<RestrictionSource['options']>[0]) {
    switch (kind) {
      case 'roles':
        return toOptions(await this.roles.getRoles(), 'roleType');
      case 'stickerIds':
        return toOptions(await this.stickers.getStickersList(), 'id');
      case 'sorlaGroupHashes':
        return toOptions(await this.groups.whenLoaded(), 'hash');
      case 'grades':
        // Grades are plain values without a name, so each serves as both label and value.
        return (await this.sorla.readSorlaGradeOptions()).map(value => ({ label: value, value }));
      case 'restrictedCheckinReasonId':
        return toOptions((await this.checkin.getSorlaCheckinReasons({})).checkinReasons, 'id');
    }
  }

  people(listId: number) {
    return this.memberships.getMembershipList(listId);
  }

  /**
   * Without a list, the id is undefined. The cast doesn't check `listType` at runtime, so the
   * caller must pass a valid one.
   */
  async editPeople(listType: string, list: Partial<MembershipList> | undefined) {
    const edited = await this.lists.changeMembersOf({
      id: list?.listId,
      type: listType as MembershipListType,
    });
    // An undefined result is passed on as it is. Otherwise the edited record is converted back
    // into a protobuf message, the form in which `people` lists are exchanged.
    return edited && create(MembershipListSchema, toMembershipListProto(edited));
  }
}

/**
 * Keeps the order of the items, and an empty list gives no options.
 */
const toOptions = <T extends { readonly name: string }>(items: readonly T[], key: keyof T) =>
  items.map(item => ({ label: item.name, value: item[key] }));
