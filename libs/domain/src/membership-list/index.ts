export {
  type MembershipListRecord,
  fromMembershipListProto,
  toMembershipListProto,
} from './membership-list-record.ts';
export { MembershipListType } from './membership-list-type.ts';
export { MembershipListFlag } from './membership-list-flag.ts';
export { MembershipListTypeConfigs } from './membership-list-type-configs.ts';
