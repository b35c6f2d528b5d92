import { Service } from '@angular/core';
import {
  type MembershipListRecord,
  fromMembershipListProto,
  toMembershipListProto,
} from '#domain/membership-list/membership-list-record.ts';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { MembershipListTypeConfigs } from '#domain/membership-list/membership-list-type-configs.ts';
import type { MembershipList } from '#generated/membership_list';
import type { PersonViewMinimal } from '#generated/person';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** The initial values of a list of this type. */
export const newMembershipList = (listType: MembershipListType, contextHash = '') => ({
  listType,
  active: true,
  memberCount: 0,
  contextHash,
  ...MembershipListTypeConfigs[listType].defaultConfig,
});

/** Reads and changes the Sorla's membership lists. It caches nothing. */
@Service()
export class MembershipListService {
  private readonly client = grpcClient(MembershipListManager);

  async getMembershipListByType(
    types: readonly MembershipListType[],
    activeOnly = false,
  ): Promise<MembershipListRecord[]> {
    const request = { listType: [...types], activeOnly };
    return (await this.client.getMembershipLists(request)).membership.map(fromMembershipListProto);
  }

  /** Returns at least one list of each type. */
  async getOrCreateMembershipLists(
    types: readonly MembershipListType[],
  ): Promise<MembershipListRecord[]> {
    const found = await this.getMembershipListByType(types);
    const created = types
      .filter(type => !found.some(({ listType }) => listType === type))
      .map(type => this.updateMembershipList(newMembershipList(type)));
    return [...found, ...(await Promise.all(created))];
  }

  async getMembershipList(listId: number, includeMembers = false): Promise<MembershipListRecord> {
    const { membershipList } = await this.client.getMembershipList({ listId, includeMembers });
    return fromMembershipListProto(membershipList!);
  }

  /** Resolves to undefined if the item has no list. */
  async getMembershipListByContextHash(
    contextHash: string,
  ): Promise<MembershipListRecord | undefined> {
    const { membershipList } = await this.client.getMembershipList({ contextHash });
    // A list that doesn't exist yet may have the ID 0.
    return membershipList?.listId ? fromMembershipListProto(membershipList) : undefined;
  }

  /** Creates the list if it has no `id`. */
  async updateMembershipList(list: Partial<MembershipListRecord>): Promise<MembershipListRecord> {
    const request = { membershipList: toMembershipListProto(list) };
    const { membershipList } = await this.client.updateMembershipList(request);
    return fromMembershipListProto(membershipList!);
  }

  /** Resolves to the copy with its members, in the form that restrictions contain. */
  async copyMembershipList(listId: number): Promise<MembershipList> {
    const { id, contextHash, ...source } = await this.getMembershipList(listId, true);
    const request = { membershipList: toMembershipListProto(source) };
    const { membershipList } = await this.client.updateMembershipList(request);
    return { ...membershipList!, members: source.members };
  }

  async deleteMembershipList(listId: number): Promise<void> {
    await this.client.deleteMembershipList({ listId });
  }

  async getListsByPerson(query: {
    readonly personHash: string;
    readonly types: readonly MembershipListType[];
  }): Promise<MembershipListRecord[]> {
    const request = { personHash: query.personHash, listTypes: [...query.types] };
    const { membership } = await this.client.getMembershipsForPerson(request);
    return membership.map(fromMembershipListProto);
  }

  async getMembersOfList(listId: number): Promise<PersonViewMinimal[]> {
    return (await this.client.getMembershipListMembers({ listId })).persons;
  }

  /** Resolves to the hashes of the people who were added. */
  async addMembers(listId: number, hashes: readonly string[]): Promise<string[]> {
    const request = { listId, personHash: [...hashes] };
    return (await this.client.addMembersToMembershipList(request)).validHashes;
  }

  async removeMembers(listId: number, hashes: readonly string[]): Promise<void> {
    await this.client.removeMembersFromMembershipList({ listId, personHash: [...hashes] });
  }

  async removeAllMembersFromList(listId: number): Promise<void> {
    await this.client.removeAllMembersFromList({ listId });
  }

  /** Streams a file with the list's members, for `saveExport`. */
  downloadStickerMembershipList(listId: number) {
    return this.client.exportMembershipList({ listId });
  }
}
