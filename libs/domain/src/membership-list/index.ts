export {
  type MembershipListRecord,
  fromMembershipListProto,
  toMembershipListProto,
} from './membership-list-record.ts';
export { MembershipListType } from './membership-list-type.ts';
