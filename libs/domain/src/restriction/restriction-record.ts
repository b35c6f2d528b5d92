/*
 * Converts restrictions between the protobuf message and the app's own record. The two directions
 * differ: reading fills a whole record and checks its roles, while writing accepts any subset of
 * fields and passes the roles on unchecked.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import type { Restriction, RestrictionSchema } from '#generated/membership_list';
import {
  type MembershipListRecord,
  fromMembershipListProto,
  toMembershipListProto,
} from '../membership-list/membership-list-record.ts';
import { SorlaRoleType } from '../role/sorla-role-type.ts';
import { toEnumValue } from '../type/enum-value.ts';

/** Who may receive a hall pass, a behavior, a check-in or a place in an activity. */
export interface RestrictionRecord {
  readonly id: number;
  readonly roles: SorlaRoleType[];
  readonly userLists: number[];
  readonly grades: string[];
  readonly groupHashes: string[];
  readonly stickerIds: number[];
  readonly restrictedCheckinReasonId: number;
  readonly membershipList?: MembershipListRecord | undefined;
  /**
   * Separate from membershipList: both conversions carry the id even when the list itself is
   * absent.
   */
  readonly membershipListId: number;
}

export function restrictionToProto({
  groupHashes,
  membershipList,
  ...fields
}: Partial<RestrictionRecord>): MessageInitShape<typeof RestrictionSchema> {
  // Fields the caller left out stay out of the message instead of being set to undefined. An empty
  // groupHashes array is truthy, so it is still written.
  return {
    ...fields,
    ...(groupHashes && { sorlaGroupHashes: groupHashes }),
    ...(membershipList && { membershipList: toMembershipListProto(membershipList) }),
  };
}

export function restrictionFromProto(restriction: Restriction): RestrictionRecord {
  const { membershipList } = restriction;
  return {
    id: restriction.id,
    roles: toRoleTypes(restriction.roles),
    userLists: restriction.userLists,
    grades: restriction.grades,
    groupHashes: restriction.sorlaGroupHashes,
    stickerIds: restriction.stickerIds,
    restrictedCheckinReasonId: restriction.restrictedCheckinReasonId,
    membershipList: membershipList && fromMembershipListProto(membershipList),
    membershipListId: restriction.membershipListId,
  };
}

/** Throws for an unknown role: ignoring it would let more people pass than intended. */
export function toRoleTypes(roles: readonly string[]): SorlaRoleType[] {
  // Blank entries are dropped first, so they don't count as unknown roles: ['', 'STUDENT'] gives
  // just STUDENT.
  return roles.filter(Boolean).map(role => toEnumValue(SorlaRoleType, role));
}
