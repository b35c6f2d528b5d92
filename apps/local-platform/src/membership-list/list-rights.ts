import { Code, ConnectError } from '@connectrpc/connect';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { grantsOfList } from '../roles/grants.ts';
import { permissionsOf } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { type StoredMembershipList, membershipLists, presentMembers } from './membership-lists.ts';
import { type UserListRecord, userLists } from '../user-lists/user-lists.ts';
import { visiblePeople } from '../people/visible-people.ts';

/**
 * The permission for changing lists of these types. Lists of other types grant rights; see
 * `mayGrant`.
 */
const KEPT_BY: Partial<Record<MembershipListType, Permission>> = {
  STICKER: Permission.ADMINISTER_STUDENT_ID,
  NO_ACCESS: Permission.ADMINISTER_STUDENT_ID,
  NO_PARTY: Permission.HALL_PASS_TYPE_MANAGE,
  NO_PASS: Permission.HALL_PASS_TYPE_MANAGE,
  NO_GRANT: Permission.HALL_PASS_TYPE_MANAGE,
  ONE_PASS: Permission.HALL_PASS_TYPE_MANAGE,
  TWO_PASS: Permission.HALL_PASS_TYPE_MANAGE,
  PASS_TYPE: Permission.HALL_PASS_TYPE_MANAGE,
  HALL_PASS_TYPE: Permission.HALL_PASS_TYPE_MANAGE,
  TRACK: Permission.PBIS_TYPE_MANAGE,
  NO_TRACK: Permission.PBIS_TYPE_MANAGE,
  BEHAVIOR_TYPE: Permission.PBIS_TYPE_MANAGE,
  CHECKIN_RESTRICTION_LIST: Permission.CHECKIN_TYPE_MANAGE,
  FLEX_RESTRICTION_LIST: Permission.FLEX_TIME_MANAGE,
  FLEX_NO_REGISTRATION: Permission.FLEX_TIME_MANAGE,
  FLEX_TIME_TEACHER_LIST: Permission.FLEX_TIME_MANAGE,
  SCHOOL_TEAM: Permission.POINTS_MANAGE,
  CONTENT_MANAGER: Permission.EVENTS_MANAGE,
  USER_LIST: Permission.USER_LIST_ADMIN,
};

type KeeperRule = (school: School, caller: Person, list: StoredMembershipList) => boolean;

const keeperRules = new Map<MembershipListType, KeeperRule>();

/**
 * Allows further people to change lists of this type. Call it at the top level of a file in the
 * topic that uses the lists.
 */
export function keptBy(listType: MembershipListType, mayKeep: KeeperRule): void {
  keeperRules.set(listType, mayKeep);
}

/** Lists that appear on people's IDs, which everybody may see. */
const WORN: readonly unknown[] = ['STICKER', 'NO_ACCESS', 'SCHOOL_TEAM'];

export type ListRights = ReturnType<typeof listRights>;

/**
 * Returns what a person may do with the lists of a school, and which people on them they may see.
 */
export function listRights(school: School, caller: Person) {
  const permissions = permissionsOf(school, caller);
  const may = (permission: Permission) => permissions.includes(permission);
  const visible = new Map(visiblePeople(school, caller).map(person => [person.hash, person]));

  const managersOf = ({ managerListId }: UserListRecord) =>
    presentMembers(school, membershipLists(school).get(managerListId));
  const isMine = (list: UserListRecord) =>
    list.creatorHash === caller.hash || managersOf(list).includes(caller.hash);
  const isOfOtherSchool = (hash: string) => school.people.has(hash) && !visible.has(hash);
  const mayChangeUserList = (list: UserListRecord) =>
    isMine(list) || (may(Permission.USER_LIST_ADMIN) && !isOfOtherSchool(list.creatorHash));

  /**
   * Only owners can grant rights that they don't have. Otherwise people could promote themselves.
   */
  const mayGrant = (type: MembershipListType) =>
    may(Permission.SORLA_PEOPLE_MANAGE) &&
    (may(Permission.SORLA_ACCOUNT_MANAGE) || grantsOfList(type).every(may));

  function mayChange(list: StoredMembershipList): boolean {
    const { id, listType, creatorHash } = list;
    if (keeperRules.get(listType!)?.(school, caller, list)) return true;
    if (listType !== 'USER_LIST_MANAGER') {
      const keeper = KEPT_BY[listType!];
      return keeper ? may(keeper) : mayGrant(listType!);
    }
    if (!may(Permission.USER_LIST_VIEW)) return false;
    const managed = userLists(school).find(({ managerListId }) => managerListId === id);
    // The managers can be chosen before the list is saved.
    return managed ? mayChangeUserList(managed) : creatorHash === caller.hash;
  }
  const maySeeMembers = (list: StoredMembershipList) =>
    may(Permission.VIEW_PROFILE) || mayChange(list);

  return {
    managersOf,
    isMine,
    mayChangeUserList,
    maySeeUserList: (list: UserListRecord) => list.public || mayChangeUserList(list),
    mayChange,
    maySeeMembers,
    maySee: (list: StoredMembershipList) => WORN.includes(list.listType) || maySeeMembers(list),
    /** Returns the people whom the caller may see, without those who have left. */
    peopleOf: (hashes: readonly string[]) =>
      hashes.flatMap(hash => visible.get(hash) ?? []).filter(({ isArchived }) => !isArchived),
    mayAdd: (hash: string) => visible.get(hash)?.isArchived === false,
    /** Returns the people who remain on a list when these are removed. */
    without: (members: readonly string[], removed: readonly string[]) =>
      members.filter(hash => !removed.includes(hash) || isOfOtherSchool(hash)),
  };
}

/** Returns the list. Throws if there is none or the caller may not access it. */
export function allowed<T>(list: T | undefined, isAllowed: (list: T) => boolean): T {
  if (!list) throw new ConnectError('There is no such list', Code.NotFound);
  if (!isAllowed(list)) throw new ConnectError('You may not do this', Code.PermissionDenied);
  return list;
}
