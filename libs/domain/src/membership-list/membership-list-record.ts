/*
 * Converts membership lists between the generated message and the record that the rest of the code
 * uses, mostly by renaming fields such as listId to id. Reading takes a complete message, while
 * writing accepts a partial record and fills the gaps. A field that is added to the record has to
 * be added to both directions, or it gets lost on one of the ways.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import type { ImageInfo } from '#generated/common';
import type { MembershipList, MembershipListSchema } from '#generated/membership_list';
import { toEnumValue } from '../type/enum-value.ts';
import { MembershipListType } from './membership-list-type.ts';

/** A named list of people: a sticker, a no-party group, the managers of a module and the like. */
export interface MembershipListRecord {
  readonly id: number;
  readonly name: string;
  readonly assetPath: string;
  readonly memberCount: number;
  readonly active: boolean;
  readonly priority: number;
  readonly bannerHash: string;
  readonly bannerImage?: ImageInfo | undefined;
  readonly listType?: MembershipListType | undefined;
  /** The hashes of the people on the list. */
  readonly members: string[];
  readonly contextHash: string;
  readonly color: string;
  readonly deniedPasses: number;
  readonly location: string;
  /**
   * Plain texts, which are not checked against MembershipListFlag when a message is read.
   */
  readonly flags: string[];
}

/**
 * Each default replaces only an undefined field, so { name: 'Team' } becomes a message with listId
 * 0, listActive false and no members. An update therefore needs the whole record, as a field left
 * out is written as empty. The banner image and the type have no empty value here and are left out
 * instead.
 */
export function toMembershipListProto({
  id: listId = 0,
  name: listName = '',
  assetPath: listAsset = '',
  memberCount = 0,
  active: listActive = false,
  priority: listPriority = 0,
  bannerHash: listBanner = '',
  bannerImage,
  listType,
  members = [],
  contextHash = '',
  color = '',
  deniedPasses: deniedPassCount = 0,
  location = '',
  flags = [],
}: Partial<MembershipListRecord>): MessageInitShape<typeof MembershipListSchema> {
  return {
    listId,
    listName,
    listAsset,
    memberCount,
    listActive,
    listPriority,
    listBanner,
    ...(bannerImage && { bannerImage }),
    ...(listType && { listType }),
    members,
    contextHash,
    color,
    deniedPassCount,
    location,
    flags,
  };
}

/**
 * The members and flags are the message's own arrays, not copies.
 */
export function fromMembershipListProto(list: MembershipList): MembershipListRecord {
  return {
    id: list.listId,
    name: list.listName,
    assetPath: list.listAsset,
    memberCount: list.memberCount,
    active: list.listActive,
    priority: list.listPriority,
    bannerHash: list.listBanner,
    bannerImage: list.bannerImage,
    listType: toListType(list.listType),
    members: list.members,
    contextHash: list.contextHash,
    color: list.color,
    deniedPasses: list.deniedPassCount,
    location: list.location,
    flags: list.flags,
  };
}

/**
 * The message has an empty text where a list has no type, which becomes undefined before
 * toEnumValue sees it.
 */
function toListType(type: string): MembershipListType | undefined {
  return type ? toEnumValue(MembershipListType, type) : undefined;
}
