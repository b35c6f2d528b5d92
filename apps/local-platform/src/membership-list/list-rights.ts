import { Code, ConnectError } from '@connectrpc/connect';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { grantsOfList } from '../roles/grants.ts';
import { permissionsOf } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { type StoredMembershipList, membershipLists } from './membership-lists.ts';
import { type UserListRecord, userLists } from '../user-lists/user-lists.ts';
import { visiblePeople } from '../people/visible-people.ts';

/** Who may change the lists of these types. Lists of other types grant rights; see `mayGrant`. */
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

/** Lets further people change lists of this type. Call it at the top level of the topic that uses them. */
export function keptBy(listType: MembershipListType, mayKeep: KeeperRule): void {
  keeperRules.set(listType, mayKeep);
}

/** What people wear on their ID is no secret. */
const WORN: readonly unknown[] = ['STICKER', 'NO_ACCESS', 'SCHOOL_TEAM'];

export type ListRights = ReturnType<typeof listRights>;

/** What a person may do with the lists of a school, and whom they see on them. */
export function listRights(school: School, caller: Person) {
  const permissions = permissionsOf(school, caller);
  const may = (permission: Permission) => permissions.includes(permission);
  const visible = new Map(visiblePeople(school, caller).map(person => [person.hash, person]));

  const managersOf = ({ managerListId }: UserListRecord) =>
    membershipLists(school).get(managerListId)?.members ?? [];
  const isMine = (list: UserListRecord) =>
    list.creatorHash === caller.hash || managersOf(list).includes(caller.hash);
  const isOfOtherSchool = (hash: string) => school.people.has(hash) && !visible.has(hash);
  const mayChangeUserList = (list: UserListRecord) =>
    isMine(list) || (may(Permission.USER_LIST_ADMIN) && !isOfOtherSchool(list.creatorHash));

  /** Only owners hand out rights that they lack. Anybody else could promote themselves that way. */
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
    const managed = userLists(school).find(({ managerListId }) => managerListId === id);
    // Managers can be chosen before their list is saved.
    return managed
      ? mayChangeUserList(managed)
      : creatorHash === caller.hash && may(Permission.USER_LIST_VIEW);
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
    /** Those of them whom the caller sees. */
    peopleOf: (hashes: readonly string[]) => hashes.flatMap(hash => visible.get(hash) ?? []),
    mayAdd: (hash: string) => visible.get(hash)?.isArchived === false,
    /** Who stays on a list when these are taken off. */
    without: (members: readonly string[], removed: readonly string[]) =>
      members.filter(hash => !removed.includes(hash) || isOfOtherSchool(hash)),
  };
}

/** The list, if there is one and the caller may have it. */
export function allowed<T>(list: T | undefined, isAllowed: (list: T) => boolean): T {
  if (!list) throw new ConnectError('There is no such list', Code.NotFound);
  if (!isAllowed(list)) throw new ConnectError('You may not do this', Code.PermissionDenied);
  return list;
}
