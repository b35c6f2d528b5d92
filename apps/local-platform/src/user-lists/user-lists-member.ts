/*
 * Serves the calls that read, add and remove the members of a user list. Both changes go through
 * `changeMembers`, which checks the rights, applies the given function to the stored hashes and
 * answers with the updated list and its members.
 */
import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { UserListsMember } from '#generated/services/user_lists_member';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { platformService } from '../platform-service.ts';
import { type ListRights, allowed, listRights } from '../membership-list/list-rights.ts';
import { membersOfUserList, userListView } from './user-list-view.ts';
import { userLists } from './user-lists.ts';

const viewers = [Permission.USER_LIST_VIEW] as const;
const access = {
  listUserListMembers: viewers,
  addUserListMember: viewers,
  removeUserListMember: viewers,
} as const;

export const userListsMember = platformService(UserListsMember, access, school => {
  const find = (wanted: number) => userLists(school).find(({ id }) => id === wanted);

  function changeMembers(
    id: number,
    context: HandlerContext,
    change: (members: readonly string[], rights: ListRights) => readonly string[],
  ) {
    // The same rights serve the check, the change and the answer, so all three follow one view of
    // the caller.
    const rights = listRights(school, callerOf(context));
    const list = allowed(find(id), rights.mayChangeUserList);
    // Comes after the check of rights, so only those who may change the list learn that the SIS
    // keeps it.
    if (list.sourcedId) throw new ConnectError('The SIS keeps this list', Code.FailedPrecondition);
    // Replaces the array instead of adding to it, because new lists share the empty default and
    // seeded classes share the array of their students.
    list.memberHashes = change(list.memberHashes, rights);
    list.updated = clock.now();
    return {
      userList: userListView(school, rights, list),
      member: membersOfUserList(rights, list),
    };
  }

  return {
    listUserListMembers({ userListId }, context) {
      const rights = listRights(school, callerOf(context));
      const list = allowed(find(userListId), rights.maySeeUserList);
      return { members: membersOfUserList(rights, list) };
    },

    /** A person who can't be added is missing from the members in the answer. */
    addUserListMember: ({ userListId, hash }, context) =>
      changeMembers(userListId, context, (members, { mayAdd }) => [
        ...new Set([...members, ...hash.filter(mayAdd)]),
      ]),

    removeUserListMember: ({ userListId, hash }, context) =>
      changeMembers(userListId, context, (members, { without }) => without(members, hash)),
  };
});
