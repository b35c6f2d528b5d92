export {
  type GroupDetailsRecord,
  GroupMembershipRank,
  type GroupRecord,
  isGroupMemberOrOwner,
  isMember,
  isOwner,
  isPending,
  memberCount,
  ownerOf,
  rankAfterJoin,
  rankIn,
  resolveGroupMemberInfoRank,
  resolveMyGroupStatusRank,
  toGroupRecord,
} from './group-record.ts';
export {
  GROUP_RIGHTS,
  type GroupRight,
  type GroupStanding,
  mayPostTypeToGroup,
} from './group-rights.ts';
export {
  GROUPS_CHANGED,
  GROUP_CATEGORY_TYPE,
  GroupNotificationAction,
  GroupRoleConstants,
} from './group-constants.ts';
export { GroupsRoute, groupViewRoute } from './groups-route.ts';
