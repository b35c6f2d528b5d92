/*
 * Sends the requests about groups through one gRPC client and turns most answers into records of
 * the domain. Calls that read or change members go through the module function `details`, which
 * takes the group's hash from the request and the member list from the answer. The file calls
 * unwrap their answer to a plain array. Nothing is kept here between calls and no failure is
 * caught, so a rejected request reaches the caller.
 */
import { Service } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import {
  type GroupDetailsRecord,
  type GroupMembershipRank,
  type GroupRecord,
  resolveMyGroupStatusRank,
  toGroupRecord,
} from '#domain/group/group-record.ts';
import type { GetSorlaGroupsResponse, GroupInputsSchema } from '#generated/group';
import type {
  CreateSorlaGroupResponse,
  FileDetails,
  GroupDetails,
  NewFileAssetSchema,
  UpdateSorlaGroupMembersRequestSchema,
} from '#generated/group_manager';
import { SorlaGroup } from '#generated/services/sorla_group';
import { grpcClient } from '#wire/client/grpc-client.ts';

export type GroupFormInputs = MessageInitShape<typeof GroupInputsSchema>;
/**
 * Leaves out `sorlaGroupHash`, so that by type the changes can't replace the hash when
 * `updateMembers` spreads them into its request.
 */
export type MemberChanges = Pick<
  MessageInitShape<typeof UpdateSorlaGroupMembersRequestSchema>,
  'newMemberRank' | 'membersToRemove' | 'newMembers'
>;

/**
 * An answer without details gives an empty member list, which looks the same as a group that has
 * no members.
 */
export const toDetailsRecord = (hash: string, details?: GroupDetails): GroupDetailsRecord => ({
  hash,
  members: details?.member ?? [],
});

/** The calls of `SorlaGroup`. Screens use `GroupsFacade` and `GroupChangesService`, which keep the store current. */
@Service()
export class GroupsService {
  private readonly client = grpcClient(SorlaGroup);

  async getSorlaGroups(): Promise<GroupRecord[]> {
    return mapAllGroupResponse(await this.client.getSorlaGroups({}));
  }

  /** `currentMemberRank` is that person's rank. */
  async getPersonGroups(personHash: string): Promise<GroupRecord[]> {
    const { group } = await this.client.getPersonGroups({ personHash });
    // The arrow passes one argument on purpose. With `map(toGroupRecord)`, the index would arrive
    // as the second parameter, which is the rank.
    return group.map(one => toGroupRecord(one));
  }

  createGroup(inputs: GroupFormInputs): Promise<SavedGroup> {
    return this.client.create({ inputs });
  }

  updateGroup(sorlaGroupHash: string, inputs: GroupFormInputs): Promise<SavedGroup> {
    return this.client.update({ sorlaGroupHash, inputs });
  }

  async deleteGroup(sorlaGroupHash: string): Promise<void> {
    await this.client.deleteGroup({ sorlaGroupHash });
  }

  /**
   * The answer carries the rank and the members together, so joining needs no second request for
   * the details.
   */
  async join(
    sorlaGroupHash: string,
  ): Promise<{ rank: GroupMembershipRank | undefined; details: GroupDetailsRecord }> {
    const { myGroupsRank, groupDetails } = await this.client.join({ sorlaGroupHash });
    const details = toDetailsRecord(sorlaGroupHash, groupDetails);
    return { rank: resolveMyGroupStatusRank(myGroupsRank), details };
  }

  async cancelJoin(sorlaGroupHash: string): Promise<void> {
    await this.client.cancelJoin({ sorlaGroupHash });
  }

  getDetails(sorlaGroupHash: string): Promise<GroupDetailsRecord> {
    // The client method is passed without its object, here and in the calls below, so it must not
    // depend on `this`.
    return details(this.client.getDetails, { sorlaGroupHash });
  }

  acceptMember(sorlaGroupHash: string, personMemberHash: string): Promise<GroupDetailsRecord> {
    return details(this.client.acceptMember, { sorlaGroupHash, personMemberHash });
  }

  declineMember(sorlaGroupHash: string, personMemberHash: string): Promise<GroupDetailsRecord> {
    return details(this.client.declineMember, { sorlaGroupHash, personMemberHash });
  }

  addMembers(sorlaGroupHash: string, personMemberHash: string[]): Promise<GroupDetailsRecord> {
    return details(this.client.addMembers, { sorlaGroupHash, personMemberHash });
  }

  /** Leaving a group removes the user from its members. */
  removeMembers(sorlaGroupHash: string, memberHash: string[]): Promise<GroupDetailsRecord> {
    // One hash is sent as `personMemberHash`, several as `memberHash`: ['a'] gives {
    // personMemberHash: 'a' }, and ['a', 'b'] gives { memberHash: ['a', 'b'] }. An empty list also
    // takes the single form, and the request is still sent.
    const [personMemberHash = '', ...others] = memberHash;
    const who = others.length ? { memberHash } : { personMemberHash };
    return details(this.client.removeMember, { sorlaGroupHash, ...who });
  }

  updateMembers(sorlaGroupHash: string, changes: MemberChanges): Promise<GroupDetailsRecord> {
    return details(this.client.updateMembers, { sorlaGroupHash, ...changes });
  }

  // Each of the following calls resolves to all files of the group.

  async getGroupFiles(sorlaGroupHash: string): Promise<FileDetails[]> {
    // Both the outer and the inner `files` can be absent, and either case gives an empty array.
    return (await this.client.getFiles({ sorlaGroupHash })).files?.files ?? [];
  }

  async addGroupFiles(
    sorlaGroupHash: string,
    asset: MessageInitShape<typeof NewFileAssetSchema>[],
  ): Promise<FileDetails[]> {
    return (await this.client.addFileAssets({ sorlaGroupHash, asset })).files?.files ?? [];
  }

  async removeGroupFile(sorlaGroupHash: string, fileHash: string): Promise<FileDetails[]> {
    return (await this.client.removeFileAsset({ sorlaGroupHash, fileHash })).files?.files ?? [];
  }
}

export type SavedGroup = Omit<CreateSorlaGroupResponse, '$typeName'>;

/**
 * The ranks arrive apart from the groups, in a map keyed by group hash, and are joined to them
 * here.
 */
export function mapAllGroupResponse({
  group,
  myGroupsRank,
}: GetSorlaGroupsResponse): GroupRecord[] {
  return group.map(one => {
    const rank = myGroupsRank[one.hash];
    // A group without an entry in the map gets no rank. The comparison with undefined matters,
    // because a test for truthiness would also skip a rank of 0.
    return toGroupRecord(one, rank === undefined ? undefined : resolveMyGroupStatusRank(rank));
  });
}

async function details<Request extends { sorlaGroupHash: string }>(
  call: (request: Request) => Promise<{ groupDetails?: GroupDetails | undefined }>,
  request: Request,
): Promise<GroupDetailsRecord> {
  return toDetailsRecord(request.sorlaGroupHash, (await call(request)).groupDetails);
}
