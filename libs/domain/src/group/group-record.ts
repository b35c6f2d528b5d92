import type { Banner } from '#generated/banner';
import type { ImageInfo } from '#generated/common';
import type { Group, GroupMemberInfo_Rank } from '#generated/group';
import type { GroupDetails } from '#generated/group_manager';
import type { PlainMessage } from '../type/plain-message.ts';
import type { ValueOf } from '../type/value-of.ts';

/** A person's standing in a group. `LOADING` lasts while a join or leave is in flight. */
export const GroupMembershipRank = {
  PENDING: 'PENDING',
  OWNER: 'OWNER',
  MEMBER: 'MEMBER',
  LOADING: 'LOADING',
} as const;
export type GroupMembershipRank = ValueOf<typeof GroupMembershipRank>;

/** The ranks in the order of their numbers in messages. PENDING is 0, so it counts as false. */
const WIRE_RANKS: readonly GroupMembershipRank[] = ['PENDING', 'MEMBER', 'OWNER'];

export function resolveMyGroupStatusRank(rank: number): GroupMembershipRank | undefined {
  if (!WIRE_RANKS[rank]) console.warn(`'resolveMyGroupStatusRank' unhandled rank ${rank}`);
  return WIRE_RANKS[rank];
}

export function resolveGroupMemberInfoRank(
  rank: GroupMembershipRank | undefined,
): GroupMemberInfo_Rank | undefined {
  // eslint-disable-next-line @typescript-eslint/no-unsafe-enum-assignment -- the index is the wire value
  return rank && WIRE_RANKS.includes(rank) ? WIRE_RANKS.indexOf(rank) : undefined;
}

/** Whether a rank from a message counts as belonging to the group. */
export const isGroupMemberOrOwner = (rank: number): boolean => isMember({ rank: WIRE_RANKS[rank] });

/** A group as the app holds it. */
export interface GroupRecord extends Omit<
  PlainMessage<Group>,
  'private' | 'categoryName' | 'banner' | 'bannerImageInfo'
> {
  readonly isPrivate: boolean;
  /** The category's display name. */
  readonly category: string;
  readonly banner?: ImageInfo | undefined;
  /** Set for a library banner, also when it came as `bannerObject`. */
  readonly bannerHash?: string | undefined;
  readonly bannerObject?: Banner | undefined;
  /** Set for an uploaded banner. */
  readonly bannerAsset?: string | undefined;
  /** The signed-in user's rank. */
  readonly rank?: GroupMembershipRank | undefined;
}

export function toGroupRecord(group: Group, rank?: GroupMembershipRank): GroupRecord {
  const { $typeName, $unknown, ...message } = group;
  const { private: isPrivate, categoryName, banner, bannerImageInfo, ...fields } = message;
  return {
    ...fields,
    isPrivate,
    category: categoryName,
    banner: bannerImageInfo,
    // An uploaded banner may come only as its picture.
    ...(banner.case
      ? { [banner.case]: banner.value }
      : { bannerAsset: bannerImageInfo?.size['raw']?.path }),
    ...(banner.case === 'bannerObject' && { bannerHash: banner.value.bannerHash }),
    rank,
  };
}

type Ranked = Pick<GroupRecord, 'rank'> | null | undefined;

export const isOwner = (group: Ranked): boolean => group?.rank === GroupMembershipRank.OWNER;

/** The owner counts as a member. */
export const isMember = (group: Ranked): boolean =>
  group?.rank === GroupMembershipRank.MEMBER || isOwner(group);

/** @public */
export const isPending = (group: Ranked): boolean => group?.rank === GroupMembershipRank.PENDING;

export const rankAfterJoin = ({ isPrivate }: Pick<GroupRecord, 'isPrivate'>) =>
  isPrivate ? GroupMembershipRank.PENDING : GroupMembershipRank.MEMBER;

/** Everybody with a standing in a group, pending people included. */
export interface GroupDetailsRecord {
  readonly hash: string;
  readonly members: GroupDetails['member'];
}

export function rankIn(
  details: GroupDetailsRecord | undefined,
  personHash: string,
): GroupMembershipRank | undefined {
  const entry = details?.members.find(({ person }) => person?.personHash === personHash);
  return entry && resolveMyGroupStatusRank(entry.rank);
}

export const ownerOf = (details: GroupDetailsRecord | undefined) =>
  details?.members.find(({ rank }) => WIRE_RANKS[rank] === 'OWNER')?.person;

export function memberCount(
  details: GroupDetailsRecord | undefined,
  includePending = false,
): number {
  const members = details?.members ?? [];
  return members.filter(({ rank }) => includePending || isGroupMemberOrOwner(rank)).length;
}
