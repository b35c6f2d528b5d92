/*
 * Converts check-in reasons between the generated message and a plain record. Fields that both
 * sides share are copied as they are, while roles, groups, membership list and restriction go
 * through converters of their own. The way back accepts a partial record.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import type { CheckinReason, CheckinReasonSchema } from '#generated/checkin';
import {
  type MembershipListRecord,
  fromMembershipListProto,
  toMembershipListProto,
} from '../membership-list/membership-list-record.ts';
import {
  type RestrictionRecord,
  restrictionFromProto,
  restrictionToProto,
  toRoleTypes,
} from '../restriction/restriction-record.ts';
import type { SorlaRoleType } from '../role/sorla-role-type.ts';
import { type PlainMessage, plainMessage } from '../type/plain-message.ts';

/**
 * Fields that the record renames, retypes or drops. `type` has no counterpart in the record, so
 * the way back leaves it unset.
 */
type MappedFields = 'type' | 'roles' | 'sorlagrouphashes' | 'membershipList' | 'restriction';

/** What people check in for. */
export interface CheckinReasonRecord extends Omit<PlainMessage<CheckinReason>, MappedFields> {
  readonly roles: SorlaRoleType[];
  readonly groupHashes: string[];
  readonly membershipList?: MembershipListRecord | undefined;
  readonly restriction?: RestrictionRecord | undefined;
}

/** @public */
export function checkinReasonToProto({
  groupHashes,
  membershipList,
  restriction,
  ...fields
}: Partial<CheckinReasonRecord>): MessageInitShape<typeof CheckinReasonSchema> {
  // Absent parts are left out instead of being set to undefined. An empty `groupHashes` is still
  // passed on, since an empty array is truthy.
  return {
    ...fields,
    ...(groupHashes && { sorlagrouphashes: groupHashes }),
    ...(membershipList && { membershipList: toMembershipListProto(membershipList) }),
    ...(restriction && { restriction: restrictionToProto(restriction) }),
  };
}

/** @public */
export function checkinReasonFromProto(reason: CheckinReason): CheckinReasonRecord {
  const { type, sorlagrouphashes, membershipList, restriction, ...fields } = plainMessage(reason);
  // The spread comes first, because it still holds the unchecked `roles` and a type that may be
  // empty. The lines after it must win.
  return {
    ...fields,
    roles: toRoleTypes(reason.roles),
    groupHashes: sorlagrouphashes,
    checkinReasonType: reason.checkinReasonType || 'CHECKIN',
    membershipList: membershipList && fromMembershipListProto(membershipList),
    restriction: restriction && restrictionFromProto(restriction),
  };
}
